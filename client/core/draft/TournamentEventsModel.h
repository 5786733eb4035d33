#pragma once

#include <cstdint>
#include <string>

#include "base/BusListener.h"
#include "wire/messages/Tournaments.h"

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
    /// Replaces the event; one without a start is none.
    void setNextEvent(const wire::TournamentEvent& event);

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
    wire::TournamentEvent event() const;
    std::int64_t now() const;
    /// What is left of so many seconds, counted from when the server told.
    std::int64_t timeUntil(double seconds) const;

    Inject<ServerConfigData> serverConfig_;
    Inject<platform::Clock> clock_;
    wire::TournamentEvent next_;
    // In seconds since the start of the program: the device's date doesn't matter.
    std::int64_t told_ = 0;
};

/// Hears of the events from the server.
class TournamentEventDataReceiver : public BusListener {
public:
    void postConstruct();

private:
    void onUpdate(const wire::TournamentEvent& event) { events_->setNextEvent(event); }

    Inject<SocketService> socket_;
    Inject<TournamentEventsModel> events_;
};

}  // namespace quill
