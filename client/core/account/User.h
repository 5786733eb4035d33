#pragma once

#include <string>

#include "base/BusListener.h"

namespace platform {
class Clock;
}

namespace wire {
struct AccountReply;
}

namespace quill {

class Auth;

/// The logged-in account, as the rest of the client sees it.
class User : public BusListener {
public:
    void postConstruct();

    std::string userId();  // empty without an account
    bool hasId();
    std::string userName();
    void setName(const std::string& name);
    /// Whether the player can get the account back without this device.
    bool isSecure();
    /// Whether it is the one that the device has made for itself.
    bool isDeviceAccount();
    bool isNuxBackgroundAccount() const { return nuxBackgroundAccount_; }
    double getTimeCreated();  // seconds since 1970
    double getAccountAgeSeconds();

    /// Takes over a successful login reply; false when a new device account could not be kept.
    bool setup(const wire::AccountReply& account);
    void deleteDeviceAccount();

private:
    bool keep(const wire::AccountReply& account);
    void onClear();

    Inject<Auth> auth_;
    Inject<platform::Clock> clock_;
    bool nuxBackgroundAccount_ = false;
};

}  // namespace quill
