#pragma once

#include <cstdint>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "base/BusListener.h"
#include "base/GrowingPause.h"
#include "client/framework/sockets/RawSocketConnection.h"
#include "platform/data/JsonFwd.h"

namespace platform {
class Clock;
}

namespace quill {

class AppPauseState;
class AppVersionModel;
class Auth;
class Config;
class SocketClientProcessId;
class SocketService;

/// A lasting connection to one game server. It logs the account in, finds out when the line is
/// dead, connects anew, and keeps what couldn't be delivered until the server has accepted the
/// account.
class SocketServerConnection : public BusListener, private RawSocketOwner {
public:
    void postConstruct();

    void setup(const std::string& serverName, const std::string& url,
               const std::vector<std::int32_t>& ports);
    bool match(std::string_view url, const std::vector<std::int32_t>& ports) const;
    /// In seconds: how long the line may be silent, and how long an answer may take.
    void setKeepAliveStrategy(double pingTimer, double timeoutWait);

    void startConnection();
    void endConnection();
    /// Writes the route into the message. Without an account the message is dropped; without a
    /// connection it waits, and its sender may still change it.
    void send(const std::string& route, platform::Message data);
    void logout();
    void removeBacklog(std::string_view route);
    /// Asks whether the server still lives.
    void connectionMonitor();

    const std::string& serverName() const { return serverName_; }
    bool isConnected() const { return raw_.isConnected(); }
    bool isWanted() const { return wanted_; }
    /// Whether the server has accepted the account on this connection.
    bool isAuthenticated() const { return authenticated_; }

private:
    // Each belongs to the account that was current when it was held back.
    struct RefusedMessage {
        std::string account;
        std::string text;
    };
    struct WaitingMessage {
        std::string account;
        platform::Message message;
    };

    void onOpen() override;
    void onClosed() override;
    void onIoError() override;
    void onPayload(platform::BytesView payload) override;
    void onPong() override { dataReceived(); }
    /// `message` is null for what is no object.
    void handle(const platform::Message& message);
    void onBadToken();
    void onAuthenticated(const platform::Message& message);
    void onAccessDenied(const platform::Message& message);
    void onUserReady();
    void dataReceived();
    void onPongTimeout();
    void watchDate();

    void authenticate();
    void sendHeldMessages();
    void sendText(std::string_view text);
    void connectNow();
    void requestReboot();
    void clearKeepAlive();
    void forgetAuthentication();
    std::int64_t now() const;
    /// When the client began, by the machine's date. It moves on while the machine sleeps.
    std::int64_t startDate() const;

    Inject<platform::Clock> clock_;
    Inject<AppVersionModel> version_;
    Inject<Auth> auth_;
    Inject<Config> config_;
    Inject<SocketClientProcessId> process_;
    Inject<AppPauseState> pauseState_;
    Inject<SocketService> service_;
    RawSocketConnection raw_{*this};

    std::string serverName_;
    std::string url_;
    std::vector<std::int32_t> ports_;
    bool wanted_ = false;
    bool authenticated_ = false;

    double pingInterval_ = 8;
    double pongTimeout_ = 5;
    std::int64_t startDate_ = 0;  // when the line was opened
    bool keepAlivePending_ = false;
    bool timedOut_ = false;

    std::int32_t authenticationAttempts_ = 0;
    std::optional<std::int64_t> authenticationTime_;  // milliseconds since the start
    GrowingPause afterError_{0.5, 5, 1.5};
    GrowingPause afterClose_{0.75, 5, 1.5};

    std::vector<RefusedMessage> refused_;
    std::vector<WaitingMessage> backlog_;
};

}  // namespace quill
