#include "client/core/draft/TournamentEventsModel.h"

#include "client/core/servers/ServerConfigData.h"
#include "client/framework/sockets/SocketService.h"
#include "platform/data/Json.h"
#include "platform/tween/Clock.h"
#include "wire/messages/Tournaments.h"

namespace quill {

INJECTABLE(TournamentEventsModel)
INJECTABLE(TournamentEventDataReceiver)

void TournamentEventDataReceiver::postConstruct() {
    socket_->addListener(wire::TournamentEvent::ROUTE, life_, this,
                         &TournamentEventDataReceiver::onUpdate);
}

bool TournamentEventsModel::hasEvents() const { return serverConfig_->isTournamentEvents; }

std::int64_t TournamentEventsModel::now() const {
    return static_cast<std::int64_t>(clock_->seconds());
}

void TournamentEventsModel::setNextEvent(const Received& data) {
    next_.reset();
    if (!data.has("startsIn")) return;
    next_ = {.startsAt = now() + data.whole("startsIn"),
             .endsAt = now() + data.whole("endsIn"),
             .castleReward = data.text("castleReward"),
             .cardReward = data.text("cardReward"),
             .packReward = data.text("packReward"),
             .tournamentMode = data.text("tournamentMode"),
             .gamesNeededForReward = data.whole("gamesNeededForReward"),
             .gameCounterType = data.text("gameCounterType")};
}

TournamentEventsModel::TournamentEvent TournamentEventsModel::event() const {
    return hasEvents() && next_ ? *next_ : TournamentEvent{};
}

bool TournamentEventsModel::isEventInProgress() const {
    if (!hasEvents()) return true;
    return next_ && next_->startsAt <= now() && now() <= next_->endsAt;
}

std::int64_t TournamentEventsModel::timeUntil(std::int64_t TournamentEvent::*time) const {
    if (!hasEvents()) return 0;
    return next_ ? (*next_).*time - now() : -1;
}

std::int64_t TournamentEventsModel::getTimeUntilStart() const {
    return timeUntil(&TournamentEvent::startsAt);
}

std::int64_t TournamentEventsModel::getTimeRemaining() const {
    return timeUntil(&TournamentEvent::endsAt);
}

}  // namespace quill
