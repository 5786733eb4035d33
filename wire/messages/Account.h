#pragma once

#include "wire/Record.h"

/// What clients hear over HTTP of an account.
namespace wire {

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
