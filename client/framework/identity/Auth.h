#pragma once

#include <functional>
#include <map>
#include <optional>
#include <string>
#include <string_view>

#include "base/Inject.h"

namespace quill {

class ILocalStorage;
class ISafeLocalStorage;

/// The stored credentials of the account. Texts that aren't there are empty.
class Auth {
public:
    static constexpr const char* REPO = "auth";
    static constexpr const char* AUTOMATIC = "automatic";
    static constexpr const char* PASSWORD = "password";
    static constexpr const char* STEAM = "steam";
    static constexpr const char* UPDATE_PASSWORD = "update_password";

    Auth();
    ~Auth();

    /// The account's id, else that of the device's own account.
    std::string getId();
    void saveId(const std::string& id);
    std::string getToken();
    void saveToken(const std::string& token);
    std::string getName();
    void saveName(const std::string& name);
    std::string getEmail();
    void saveEmail(const std::string& email);
    double getDateCreated();  // seconds since 1970
    void saveDateCreated(double seconds);
    std::string getFbId();
    void saveFbId(const std::string& id);
    std::string getGoogleId();
    void saveGoogleId(const std::string& id);
    std::string getSteamId();
    void saveSteamId(const std::string& id);
    bool getHasAuthPw();
    void saveHasAuthPw(bool has);
    std::string getAttributionCode();
    void saveAttributionCode(const std::string& code);
    std::string getLoginMethod();
    void saveLoginMethod(const std::string& method);

    std::string getDeviceAccountId();
    /// Always true: the callback hears later whether the id is on disk.
    bool setDeviceAccountId(const std::string& id, std::function<void(bool)> onWritten = {});
    void deleteDeviceAccount();
    /// Made on the first need.
    std::string getDevicePassword();

    std::string getPassword();
    /// False when it could not be kept; an empty password is removed.
    bool savePassword(const std::string& password);

private:
    std::string read(std::string_view key);
    void write(std::string_view key, const std::string& value,
               std::function<void(bool)> onWritten = {});

    Inject<ILocalStorage> storage_;
    Inject<ISafeLocalStorage> safeStorage_;
    std::map<std::string, std::string, std::less<>> cache_;
    std::string password_;
};

}  // namespace quill
