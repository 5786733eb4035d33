#include "framework/remote/socket/SocketService.h"

#include <algorithm>

#include "framework/injector/Injector.h"
#include "framework/remote/socket/SocketServerConnection.h"

namespace client {

INJECTABLE(SocketService)

SocketService::SocketService() = default;
SocketService::~SocketService() = default;

void SocketService::addServer(const std::string& name, const std::string& url,
                              const std::vector<std::int32_t>& ports) {
    const auto shared = std::ranges::find_if(
        connections_, [&](const auto& known) { return known.second->match(url, ports); });
    connections_[name] = shared != connections_.end() ? shared->second : connect(name, url, ports);
    if (!std::ranges::count(names_, name)) names_.push_back(name);
}

SocketService::Connection SocketService::connect(const std::string& name, const std::string& url,
                                                 const std::vector<std::int32_t>& ports) {
    const auto connection = injector_->instantiate<SocketServerConnection>();
    connection->setup(name, url, ports);
    connection->configLoaded = configLoaded_;
    connection->userLoaded = userLoaded_;
    for (const auto& [route, listeners] : listeners_.all()) {
        for (const RouteListener& listener : listeners) connection->listeners.add(route, listener);
    }
    return connection;
}

SocketServerConnection* SocketService::connection(std::string_view serverName) const {
    const auto found = connections_.find(serverName);
    return found == connections_.end() ? nullptr : found->second.get();
}

void SocketService::setKeepAliveStrategy(std::string_view serverName, double keepAliveTimer,
                                         double timeoutWait) {
    if (auto* server = connection(serverName)) {
        server->setKeepAliveStrategy(keepAliveTimer, timeoutWait);
    }
}

void SocketService::addListener(std::string_view route, RouteListener listener) {
    for (const auto& [name, server] : connections_) server->listeners.add(route, listener);
    listeners_.add(route, std::move(listener));
}

void SocketService::removeEventListener(std::string_view route, const platform::Callee& callee) {
    for (const auto& [name, server] : connections_) server->listeners.remove(route, callee);
    listeners_.remove(route, callee);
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
}
void SocketService::endAllConnections() {
    for (const auto& name : names_) connections_.at(name)->endConnection();
}

void SocketService::setConfigLoaded(LoginCallback callback) {
    configLoaded_ = std::move(callback);
    for (const auto& [name, server] : connections_) server->configLoaded = configLoaded_;
}
void SocketService::setUserLoaded(LoginCallback callback) {
    userLoaded_ = std::move(callback);
    for (const auto& [name, server] : connections_) server->userLoaded = userLoaded_;
}

}  // namespace client
