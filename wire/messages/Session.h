#pragma once

#include "wire/Record.h"

/// How a session begins and ends, on each of the three socket servers.
namespace wire {

// ---- The login ----

struct LogIn {
    static constexpr const char* ROUTE = "user";
    std::string id;  // the account
    std::string token;
    std::string platform;
    std::string clientVersion;
    std::string clientId;  // this run of the client
    std::optional<std::string> authSource;
};
BOOST_DESCRIBE_STRUCT(LogIn, (), (id, token, platform, clientVersion, clientId, authSource))

/// The "meta" server sends its switches and numbers along.
using Authenticated = Bare<"authenticated">;

using BadToken = Bare<"bad_token">;

/// What the client said too early, to be said again after the login.
struct AccessDenied {
    static constexpr const char* ROUTE = "access_denied";
    std::string rawMessage;
};
BOOST_DESCRIBE_STRUCT(AccessDenied, (), (rawMessage))

/// The account is played elsewhere now.
using OtherDevice = Bare<"loggedInOtherDevice">;

struct LogOut {
    static constexpr const char* ROUTE = "userLogout";
    std::string clientId;
};
BOOST_DESCRIBE_STRUCT(LogOut, (), (clientId))

/// Never said by this server.
using ConnectionError = Bare<"connection_error">;

/// The answer to any question, when the server could keep nothing.
using DiskFull = Bare<"diskFull">;

// ---- Its first steps ----

struct GameStartedResult {
    static constexpr const char* ROUTE = "gameStartedResult";
    bool result = false;
};
BOOST_DESCRIBE_STRUCT(GameStartedResult, (), (result))

using GameStarted = Bare<"gameStarted", GameStartedResult>;

struct ClientIdSaved {
    static constexpr const char* ROUTE = "saveClientIdResult";
    TextIfAny error;
};
BOOST_DESCRIBE_STRUCT(ClientIdSaved, (), (error))

struct SaveClientId {
    static constexpr const char* ROUTE = "saveClientId";
    using Answer = ClientIdSaved;
    std::string clientId;  // of the installation
};
BOOST_DESCRIBE_STRUCT(SaveClientId, (), (clientId))

struct ClientIdChecked {
    static constexpr const char* ROUTE = "checkClientIdResult";
    bool valid = false;
};
BOOST_DESCRIBE_STRUCT(ClientIdChecked, (), (valid))

struct CheckClientId {
    static constexpr const char* ROUTE = "checkClientId";
    using Answer = ClientIdChecked;
    std::string clientId;
};
BOOST_DESCRIBE_STRUCT(CheckClientId, (), (clientId))

/// Also without being asked.
struct LatestContent {
    static constexpr const char* ROUTE = "latestCms";
    std::string version;
};
BOOST_DESCRIBE_STRUCT(LatestContent, (), (version))

using GetLatestContent = Bare<"getLatestCms", LatestContent>;

/// Never said by this server.
using IsPaying = Bare<"updateIsPaying">;

}  // namespace wire
