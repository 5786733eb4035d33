#pragma once

#include "wire/Record.h"

/// What clients say and hear over HTTP of an account.
namespace wire {

// ---- The ways in. Each names its method. ----

/// To the account that the device has made for itself.
struct DeviceLogin {
    std::string method;
    TextOrNull userId;
    std::string devicePassword;
    bool usingDeviceAccount = true;
};
BOOST_DESCRIBE_STRUCT(DeviceLogin, (), (method, userId, devicePassword, usingDeviceAccount))

/// The same before there is one.
struct NewDeviceLogin {
    std::string method;
    std::string devicePassword;
    TextOrNull userId;
    bool usingDeviceAccount = true;
};
BOOST_DESCRIBE_STRUCT(NewDeviceLogin, (), (method, devicePassword, userId, usingDeviceAccount))

/// By a name or an address, or without one to the account of that id.
struct PasswordLogin {
    std::string method;
    TextOrNull userId;
    TextOrNull pass;
    TextOrNull username;
};
BOOST_DESCRIBE_STRUCT(PasswordLogin, (), (method, userId, pass, username))

struct NewAccount {
    std::string username;
    std::string email;
    std::string pass;
    std::string method;
};
BOOST_DESCRIBE_STRUCT(NewAccount, (), (username, email, pass, method))

/// Gives an account its first password.
struct NewPassword {
    std::string method;
    std::string userId;
    std::string devicePassword;
    std::string pass;
};
BOOST_DESCRIBE_STRUCT(NewPassword, (), (method, userId, devicePassword, pass))

// ---- Replies ----

/// The reply to a login, and to each step by which an account comes to a name or an address.
struct AccountReply {
    std::string result;  // "success", or why not
    std::string id;
    std::string token;
    TextOrNull name;
    double dateCreated = 0;  // seconds since 1970
    TextOrNull fbId;
    TextOrNull googleId;
    TextOrNull email;
    TextOrNull steamId;
    TextOrNull attributionCode;
    Switch hasAuthServerPassword;
    Switch newUser;
    /// The player doesn't know of it, since the lessons need it.
    Switch nuxBackgroundAccount;
};
BOOST_DESCRIBE_STRUCT(AccountReply, (),
                      (result, id, token, name, dateCreated, fbId, googleId, email, steamId,
                       attributionCode, hasAuthServerPassword, newUser, nuxBackgroundAccount))

struct PlayerSettings {
    Switch notifyEnabled;
};
BOOST_DESCRIBE_STRUCT(PlayerSettings, (), (notifyEnabled))

}  // namespace wire
