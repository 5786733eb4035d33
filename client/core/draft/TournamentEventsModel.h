#pragma once

#include <cstdint>
#include <optional>
#include <string>

#include "base/BusListener.h"
#include "base/Received.h"

namespace platform {
class Clock;
}

namespace quill {

class ServerConfigData;
class SocketService;

/// The next time at which tournaments can be entered, and what it offers. While the server runs no
/// such events, tournaments are always open.
class TournamentEventsModel {
public:
    /// Replaces the event; data without a start leave none.
    void setNextEvent(const Received& data);

    /// Whether the server runs events at all.
    bool hasEvents() const;
    bool isEventInProgress() const;
    // Whole seconds: 0 while there are no events, -1 when none is known.
    std::int64_t getTimeUntilStart() const;
    std::int64_t getTimeRemaining() const;

    // Names, empty without any.
    std::string getCastleReward() const { return event().castleReward; }
    std::string getPackReward() const { return event().packReward; }
    std::string getCardReward() const { return event().cardReward; }
    std::string getTournamentMode() const { return event().tournamentMode; }
    /// Games to win, or points to reach when the counter's type is "score".
    std::int32_t getGamesNeededForReward() const { return event().gamesNeededForReward; }
    std::string getGameCounterType() const { return event().gameCounterType; }

private:
    struct TournamentEvent {
        // Seconds since the start of the program: the device's date doesn't matter.
        std::int64_t startsAt = 0;
        std::int64_t endsAt = 0;
        std::string castleReward;
        std::string cardReward;
        std::string packReward;
        std::string tournamentMode;
        std::int32_t gamesNeededForReward = 0;
        std::string gameCounterType;
    };

    TournamentEvent event() const;
    std::int64_t now() const;
    std::int64_t timeUntil(std::int64_t TournamentEvent::*time) const;

    Inject<ServerConfigData> serverConfig_;
    Inject<platform::Clock> clock_;
    std::optional<TournamentEvent> next_;
};

/// Hears of the events from the server.
class TournamentEventDataReceiver : public BusListener {
public:
    void postConstruct();

private:
    void onUpdate(const platform::Message& message) { events_->setNextEvent(Received(message)); }

    Inject<SocketService> socket_;
    Inject<TournamentEventsModel> events_;
};

}  // namespace quill
