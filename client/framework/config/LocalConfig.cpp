/*
 * Reads the packaged XML configuration once, in the constructor, and works out the server
 * addresses anew on each call. The API and socket addresses try three cases in the same order: a
 * named server, the developer's machine, then the public servers under the environment's name.
 * Whoever adds an address has to keep that order, or one client would talk to two environments.
 */
#include "client/framework/config/LocalConfig.h"

#include <fmt/format.h>

#include <boost/algorithm/string/predicate.hpp>

#include "base/ClassInfo.h"
#include "platform/data/Xml.h"

namespace quill {

INJECTABLE(LocalConfig)

LocalConfig::LocalConfig(std::string_view table, Build build, ServerAddresses addresses)
    : build_(std::move(build)), addresses_(std::move(addresses)) {
    const auto root = platform::parseXml(table);
    // Text that can't be parsed leaves the defaults: localEnv_ false and an empty version.
    if (!root) return;
    if (const auto* element = root->child("localEnv")) {
        localEnv_ = boost::iequals(element->text, "true");
    }
    if (const auto* element = root->child("appVersion")) appVersion_ = element->text;
}

// localEnv() already rules out the environment "game". A desktop build needs allowLocalServers
// besides; other builds need only the flag and the system.
bool LocalConfig::usesDevelopersServers() const {
    return localEnv() && build_.runtimeOs.starts_with("Mac OS") &&
           (!build_.desktop || build_.allowLocalServers);
}

std::string LocalConfig::getSecureUrl() const {
    if (addresses_.isLocal()) {
        return fmt::format("http://{}:{}/api/", addresses_.host, addresses_.apiPort);
    }
    if (usesDevelopersServers())
        return fmt::format("http://{}:9001/api/", addresses_.developerHost);
    return fmt::format("https://{}.{}/api/", build_.env, addresses_.domain);
}

std::string LocalConfig::getContentServe() const {
    // The developer's machine has no case of its own here: content then still comes from
    // contentServer.
    if (!addresses_.isLocal()) return addresses_.contentServer;
    return fmt::format("http://{}:{}/", addresses_.host, addresses_.contentPort);
}

SocketServerLocations LocalConfig::getSocketServerLocations() const {
    const auto url = [](const std::string& host) { return "ws://" + host; };
    if (addresses_.isLocal()) {
        const auto host = url(addresses_.host);
        return {host, {addresses_.gamePort}, host, {addresses_.metaPort},
                host, {addresses_.chatPort}};
    }
    if (usesDevelopersServers()) {
        const auto host = url(addresses_.developerHost);
        return {host, {8088}, host, {8080}, host, {8080}};
    }
    const auto host = url(build_.env + "." + addresses_.domain);
    const auto chat = url(addresses_.chatHost);
    // "stage" has one port for each server; other environments list a second game and meta port,
    // tried when the first fails.
    if (build_.env == "stage") return {host, {8088}, host, {8288}, chat, {80}};
    return {host, {80, 8089}, host, {8080, 8289}, chat, {80}};
}

}  // namespace quill
