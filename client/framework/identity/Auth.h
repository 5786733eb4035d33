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
    std::string getToken() { return read("token"); }
    void saveToken(const std::string& token) { write("token", token); }
    std::string getName() { return read("name"); }
    void saveName(const std::string& name) { write("name", name); }
    std::string getEmail() { return read("email"); }
    void saveEmail(const std::string& email) { write("email", email); }
    double getDateCreated();  // seconds since 1970
    void saveDateCreated(double seconds);
    std::string getFbId() { return read("fbId"); }
    void saveFbId(const std::string& id) { write("fbId", id); }
    std::string getGoogleId() { return read("googleId"); }
    void saveGoogleId(const std::string& id) { write("googleId", id); }
    std::string getSteamId() { return read("steamId"); }
    void saveSteamId(const std::string& id) { write("steamId", id); }
    bool getHasAuthPw() { return read("hasAuthPw") == "1"; }
    void saveHasAuthPw(bool has) { write("hasAuthPw", has ? "1" : "0"); }
    std::string getAttributionCode() { return read("attributionCode"); }
    void saveAttributionCode(const std::string& code) { write("attributionCode", code); }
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
