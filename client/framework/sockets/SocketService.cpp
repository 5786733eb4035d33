#include "client/framework/sockets/SocketService.h"

#include <algorithm>

#include "base/Injector.h"
#include "client/framework/sockets/SocketClientProcessId.h"
#include "client/framework/sockets/SocketServerConnection.h"
#include "platform/data/Json.h"
#include "platform/events/CallEach.h"

namespace quill {

INJECTABLE(SocketService)

void SocketRemoteListeners::add(std::string_view route, RouteListener listener) {
    auto& listeners = routes_[std::string(route)];
    std::erase_if(listeners, [](const auto& old) { return old.life.expired(); });
    const bool known =
        listener.callee && std::ranges::count(listeners, listener.callee, &RouteListener::callee);
    if (!known) listeners.push_back(std::move(listener));
}

void SocketRemoteListeners::remove(std::string_view route, const platform::Callee& callee) {
    const auto found = routes_.find(route);
    if (found == routes_.end()) return;
    std::erase_if(found->second, [&](const auto& old) { return old.callee == callee; });
    if (found->second.empty()) routes_.erase(found);
}

void SocketRemoteListeners::activate(std::string_view route,
                                     const platform::Message& message) const {
    const auto found = routes_.find(route);
    if (found == routes_.end()) return;
    // A copy: listeners come and go while they are called.
    platform::callEach(std::vector(found->second), [&](const RouteListener& listener) {
        if (!listener.life.expired()) listener.function(message);
    });
}

SocketService::SocketService() = default;
SocketService::~SocketService() = default;

void SocketService::addServer(const std::string& name, const std::string& url,
                              const std::vector<std::int32_t>& ports) {
    const auto shared = std::ranges::find_if(
        connections_, [&](const auto& known) { return known.second->match(url, ports); });
    if (shared != connections_.end()) {
        connections_[name] = shared->second;
    } else {
        connections_[name] = injector_->instantiate<SocketServerConnection>();
        connections_[name]->setup(name, url, ports);
    }
    if (!std::ranges::count(names_, name)) names_.push_back(name);
}

SocketServerConnection* SocketService::connection(std::string_view serverName) const {
    const auto found = connections_.find(serverName);
    return found == connections_.end() ? nullptr : found->second.get();
}

bool SocketService::isMissing(std::string_view serverName) const {
    const auto* server = connection(serverName);
    return server && server->isWanted() && !server->isAuthenticated();
}

void SocketService::setKeepAliveStrategy(std::string_view serverName, double keepAliveTimer,
                                         double timeoutWait) {
    if (auto* server = connection(serverName)) {
        server->setKeepAliveStrategy(keepAliveTimer, timeoutWait);
    }
}

void SocketService::deliver(const std::string& serverName, std::string_view route,
                            const platform::Message& message) const {
    (*message)["__originServer"] = serverName;
    listeners_.activate(route, message);
}

void SocketService::tellLogin(const platform::Message& message) const {
    if (configLoaded_) configLoaded_(message);
    if (userLoaded_) userLoaded_(message);
}

void SocketService::send(std::string_view serverId, const std::string& route,
                         platform::Message data) {
    if (auto* server = connection(serverId)) server->send(route, std::move(data));
}

void SocketService::startConnection(std::string_view serverName) {
    connections_.at(std::string(serverName))->startConnection();
}
void SocketService::endConnection(std::string_view serverName) {
    connections_.at(std::string(serverName))->endConnection();
}
void SocketService::connectionMonitor(std::string_view serverName) {
    connections_.at(std::string(serverName))->connectionMonitor();
}

void SocketService::removeBacklog(std::string_view serverName, std::string_view route) {
    if (auto* server = connection(serverName)) server->removeBacklog(route);
}

void SocketService::logoutAll() {
    for (const auto& name : names_) connections_.at(name)->logout();
    // A server that couldn't hear this would take a later login for one of a device that was left.
    process_->renew();
}
void SocketService::endAllConnections() {
    for (const auto& name : names_) connections_.at(name)->endConnection();
}

}  // namespace quill
