#pragma once

#include <cstdint>
#include <functional>
#include <map>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "framework/injector/Inject.h"
#include "platform/data/JsonFwd.h"
#include "platform/events/Callee.h"
#include "platform/events/Lifetime.h"

namespace client {

class Injector;
class SocketServerConnection;

/// The names of the three servers.
namespace ServerName {
inline constexpr const char* MULTIPLAYER_SERVER = "game";
inline constexpr const char* META_GAME_SERVER = "meta";
inline constexpr const char* CHAT_SERVER = "chat";
}  // namespace ServerName

/// A function that hears the messages of one route. It ends with its owner.
struct RouteListener {
    std::weak_ptr<const void> life;
    platform::Callee callee;
    std::function<void(const platform::Message&)> function;
};

/// The one way to the socket servers: sends messages by server name and hears routes on all of them.
class SocketService {
public:
    SocketService();
    ~SocketService();

    void addServer(const std::string& name, const std::string& url,
                   const std::vector<std::int32_t>& ports);
    void setKeepAliveStrategy(std::string_view serverName, double keepAliveTimer,
                              double timeoutWait);

    /// Calls the method for every message of the route, whichever server sends it; the message holds
    /// the server's name as "__originServer". Adding a method twice is adding it once.
    template <class Owner, class Class>
    void addListener(std::string_view route, const platform::Lifetime& life, Owner* owner,
                     void (Class::*method)(const platform::Message&)) {
        addListener(route, {life.watch(), platform::Callee(static_cast<const Class*>(owner), method),
                            [owner, method](const auto& message) { (owner->*method)(message); }});
    }
    void addListener(std::string_view route, RouteListener listener);
    template <class Owner, class Class>
    void removeEventListener(std::string_view route, Owner* owner,
                             void (Class::*method)(const platform::Message&)) {
        removeEventListener(route, platform::Callee(static_cast<const Class*>(owner), method));
    }
    void removeEventListener(std::string_view route, const platform::Callee& callee);

    /// Writes the route into the message and sends it, or keeps it until the server is connected. Its
    /// sender may change it until then. Without an account the message is dropped.
    void send(std::string_view serverId, const std::string& route, platform::Message data = {});

    void startConnection(std::string_view serverName);
    void endConnection(std::string_view serverName);
    void connectionMonitor(std::string_view serverName);
    void removeBacklog(std::string_view serverName, std::string_view route);
    void logoutAll();
    void endAllConnections();

    /// Called with every "authenticated" message of every server.
    void setConfigLoaded(std::function<void(const platform::Message&)> callback);
    void setUserLoaded(std::function<void(const platform::Message&)> callback);

    std::vector<std::string> getAllServers() const { return names_; }
    /// Null for an unknown name.
    SocketServerConnection* connection(std::string_view serverName) const;

private:
    Inject<Injector> injector_;
    std::vector<std::string> names_;
    std::map<std::string, std::shared_ptr<SocketServerConnection>, std::less<>> connections_;
    std::map<std::string, std::vector<RouteListener>, std::less<>> listeners_;
    std::function<void(const platform::Message&)> configLoaded_;
    std::function<void(const platform::Message&)> userLoaded_;
};

}  // namespace client
