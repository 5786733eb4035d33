#pragma once

#include <cstdint>
#include <functional>
#include <map>
#include <memory>
#include <string>
#include <string_view>
#include <utility>
#include <vector>

#include "base/Inject.h"
#include "base/TextMap.h"
#include "platform/data/JsonFwd.h"
#include "platform/events/Callee.h"
#include "platform/events/Lifetime.h"
#include "wire/Record.h"

namespace quill {

class Injector;
class SocketClientProcessId;
class SocketServerConnection;

/// A function that hears the messages of one route. It ends with its owner.
struct RouteListener {
    std::weak_ptr<const void> life;
    platform::Callee callee;
    std::function<void(const platform::Message&)> function;
};

/// Who hears which route, whichever server it comes from.
class SocketRemoteListeners {
public:
    /// Adding a method twice is adding it once.
    void add(std::string_view route, RouteListener listener);
    void remove(std::string_view route, const platform::Callee& callee);
    /// Calls those who listen now, in the order in which they came.
    void activate(std::string_view route, const platform::Message& message) const;

private:
    TextMap<std::vector<RouteListener>> routes_;
};

/// The names of the three servers.
namespace ServerName {
inline constexpr const char* MULTIPLAYER_SERVER = "game";
inline constexpr const char* META_GAME_SERVER = "meta";
inline constexpr const char* CHAT_SERVER = "chat";
}  // namespace ServerName

/// The one way to the socket servers: sends messages by server name and hears routes on all of
/// them.
class SocketService {
public:
    SocketService();
    ~SocketService();

    /// Servers with the same address and ports share one connection, under the first name.
    void addServer(const std::string& name, const std::string& url,
                   const std::vector<std::int32_t>& ports);
    /// In seconds; see SocketServerConnection.
    void setKeepAliveStrategy(std::string_view serverName, double keepAliveTimer,
                              double timeoutWait);

    /// Calls the method for every message of the route, whichever server sends it; the message
    /// holds the server's name as "__originServer". Adding a method twice is adding it once.
    template <class Owner, class Class>
    void addListener(std::string_view route, const platform::Lifetime& life, Owner* owner,
                     void (Class::*method)(const platform::Message&)) {
        listeners_.add(route,
                       {life.watch(), platform::Callee(static_cast<const Class*>(owner), method),
                        [owner, method](const auto& message) { (owner->*method)(message); }});
    }
    /// The same for a method that takes the message's record: that one names the route.
    template <class Owner, class Class, wire::IsMessage Message>
    void addListener(const platform::Lifetime& life, Owner* owner,
                     void (Class::*method)(const Message&)) {
        listeners_.add(Message::ROUTE,
                       {life.watch(), platform::Callee(static_cast<const Class*>(owner), method),
                        [owner, method](const auto& message) {
                            (owner->*method)(wire::read<Message>(*message));
                        }});
    }
    template <class Owner, class Class>
    void removeEventListener(std::string_view route, Owner* owner,
                             void (Class::*method)(const platform::Message&)) {
        listeners_.remove(route, platform::Callee(static_cast<const Class*>(owner), method));
    }

    /// Writes the route into the message and sends it, or keeps it until the server is connected.
    /// Its sender may change it until then. Without an account the message is dropped.
    void send(std::string_view serverId, const std::string& route, platform::Message data = {});

    template <wire::IsMessage Message>
    void send(std::string_view serverId, Message message) {
        send(serverId, Message::ROUTE,
             std::make_shared<json::object>(wire::write(std::move(message))));
    }

    // These three are for known names only.
    void startConnection(std::string_view serverName);
    void endConnection(std::string_view serverName);
    void connectionMonitor(std::string_view serverName);
    void removeBacklog(std::string_view serverName, std::string_view route);
    void logoutAll();
    void endAllConnections();

    using LoginCallback = std::function<void(const platform::Message&)>;
    /// Called with every "authenticated" message of every server.
    void setConfigLoaded(LoginCallback callback) { configLoaded_ = std::move(callback); }
    void setUserLoaded(LoginCallback callback) { userLoaded_ = std::move(callback); }

    std::vector<std::string> getAllServers() const { return names_; }
    /// Null for an unknown name.
    SocketServerConnection* connection(std::string_view serverName) const;
    /// Whether it is needed and doesn't answer.
    bool isMissing(std::string_view serverName) const;

    // What the connections report.
    void deliver(const std::string& serverName, std::string_view route,
                 const platform::Message& message) const;
    void tellLogin(const platform::Message& message) const;

private:
    using Connection = std::shared_ptr<SocketServerConnection>;

    Inject<Injector> injector_;
    Inject<SocketClientProcessId> process_;
    std::vector<std::string> names_;
    std::map<std::string, Connection, std::less<>> connections_;
    SocketRemoteListeners listeners_;
    LoginCallback configLoaded_;
    LoginCallback userLoaded_;
};

}  // namespace quill
