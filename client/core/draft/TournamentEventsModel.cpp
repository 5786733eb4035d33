/*
 * Turns the server's relative times for the next tournament event into a countdown. Each message
 * that the receiver hears replaces the stored event and notes the clock's reading, and later
 * queries work from that pair. While the server configuration has events off, the stored event is
 * ignored.
 */
#include "client/core/draft/TournamentEventsModel.h"

#include "client/core/servers/ServerConfigData.h"
#include "client/framework/sockets/SocketService.h"
#include "platform/data/Numbers.h"
#include "platform/tween/Clock.h"

namespace quill {

INJECTABLE(TournamentEventsModel)
INJECTABLE(TournamentEventDataReceiver)

void TournamentEventDataReceiver::postConstruct() {
    socket_->addListener(life_, this, &TournamentEventDataReceiver::onUpdate);
}

bool TournamentEventsModel::hasEvents() const { return serverConfig_->isTournamentEvents; }

std::int64_t TournamentEventsModel::now() const {
    return static_cast<std::int64_t>(clock_->seconds());
}

void TournamentEventsModel::setNextEvent(const wire::TournamentEvent& event) {
    next_ = event;
    told_ = now();
}

wire::TournamentEvent TournamentEventsModel::event() const {
    return hasEvents() ? next_ : wire::TournamentEvent();
}

bool TournamentEventsModel::isEventInProgress() const {
    if (!hasEvents()) return true;
    return next_.startsIn && getTimeUntilStart() <= 0 && getTimeRemaining() >= 0;
}

std::int64_t TournamentEventsModel::timeUntil(double seconds) const {
    if (!hasEvents()) return 0;
    // With told_ at 100, startsIn 30 and the clock at 110, 20 seconds are left; at 131 it is -1,
    // the same as for no event, which is why isEventInProgress tests startsIn itself.
    return next_.startsIn ? told_ + platform::toInt32(seconds) - now() : -1;
}

std::int64_t TournamentEventsModel::getTimeUntilStart() const {
    return timeUntil(next_.startsIn.value_or(0));
}

std::int64_t TournamentEventsModel::getTimeRemaining() const { return timeUntil(next_.endsIn); }

}  // namespace quill
