#pragma once

#include <string>
#include <string_view>

#include "client/framework/config/ServerAddresses.h"

namespace quill {

/// The packaged configuration, and the addresses that follow from it and from the environment.
class LocalConfig {
public:
    struct Build {
        std::string env = "game";
        std::string runtimeOs;  // as the system names itself
        bool desktop = false;
        bool allowLocalServers = false;
    };
    /// `table` is the text of the packaged configuration; an unreadable one is an empty one.
    LocalConfig(std::string_view table, Build build, ServerAddresses addresses);

    const std::string& env() const { return build_.env; }
    bool localEnv() const { return localEnv_ && build_.env != "game"; }
    /// The address to which the names of HTTP requests are appended.
    std::string getSecureUrl() const;
    const std::string& getAppVersion() const { return appVersion_; }
    std::string getContentServe() const;
    SocketServerLocations getSocketServerLocations() const;

private:
    bool usesDevelopersServers() const;

    Build build_;
    ServerAddresses addresses_;
    bool localEnv_ = false;
    std::string appVersion_;
};

}  // namespace quill
