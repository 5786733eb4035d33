/*
 * Follows the tournament calendar and counts each player's wins per event. A timer looks again and
 * again at which event is held or comes next, and tells connected players when that changes. Wins
 * are kept in the database under the event's name, and the win that reaches the needed number
 * brings the present.
 */
#include "server/draft/TournamentEvents.h"

#include <algorithm>
#include <utility>

#include "economy/Days.h"
#include "platform/tween/Tweener.h"
#include "server/belongings/Book.h"
#include "server/content/Newest.h"
#include "server/draft/TournamentTable.h"
#include "server/prizes/Prizes.h"
#include "server/sessions/Greeting.h"
#include "server/sockets/Sockets.h"
#include "server/storage/Database.h"
#include "wire/messages/Tournaments.h"

namespace server {

TournamentEvents::TournamentEvents(const Host& host, Greeting& greeting) : host_(host) {
    host_.database.run(
        "CREATE TABLE IF NOT EXISTS tournament_wins (account TEXT NOT NULL, event TEXT NOT NULL, "
        "wins INTEGER NOT NULL, PRIMARY KEY (account, event)) WITHOUT ROWID");
    greeting.add([](const std::string&, wire::Authenticated& settings) {
        settings.isTournamentEvents = true;
    });
    host_.sockets.whenJoined(META_SERVER, [this](Peer& peer) { tell(peer); });
    // Set before the first watch(), which would otherwise take the event for a new one and
    // announce it.
    announced_ = next();
    watch();
}

double TournamentEvents::now() const { return quill::Days::now(host_.machine.clock); }

const TournamentEvent* TournamentEvents::next() const {
    return newest<TournamentTable>(host_.versions).eventAt(now());
}

const TournamentEvent* TournamentEvents::current() const {
    const TournamentEvent* event = next();
    // next() also returns events that are still to come, so the start has to be checked here.
    return event && event->startsTime <= now() ? event : nullptr;
}

void TournamentEvents::tell(Peer& peer) const {
    const TournamentEvent* event = next();
    if (!event) return;  // and the client knows when the last one ends
    // Negative once the event has begun.
    peer.send(wire::TournamentEvent{.startsIn = event->startsTime - now(),
                                    .endsIn = event->endsTime - now(),
                                    .castleReward = event->castleReward,
                                    .cardReward = event->cardReward,
                                    .packReward = event->packReward,
                                    .gamesNeededForReward = event->gamesNeededForReward,
                                    .gameCounterType = "wins",
                                    .tournamentMode = event->tournamentMode});
}

void TournamentEvents::watch() {
    constexpr double MOMENT = 1;        // seconds; the next one has surely begun then
    constexpr double LOOK_AGAIN = 600;  // the date runs on while the machine sleeps
    const TournamentEvent* event = next();
    // An event that ends in 30 seconds is looked at again after 31; one that ends in two hours,
    // after 600, because of the limit below.
    const double untilEnd = event ? event->endsTime - now() + MOMENT : LOOK_AGAIN;
    host_.machine.tweener.after(std::min(untilEnd, LOOK_AGAIN), life_, [this] { watch(); });
    // The new event is remembered and compared with the former in one step. next() moves on when
    // an event ends, so players hear of the following one then, even before it starts.
    if (std::exchange(announced_, event) == event) return;
    for (const auto& peer : host_.sockets.playersOn(META_SERVER)) {
        tell(*peer);
        peer->send(wire::TournamentWins{wins(peer->account())});
    }
}

std::int64_t TournamentEvents::wins(const std::string& account) const {
    const TournamentEvent* event = current();
    return event ? winsIn(*event, account) : 0;
}

std::int64_t TournamentEvents::winsIn(const TournamentEvent& event,
                                      const std::string& account) const {
    return host_.database.number("SELECT wins FROM tournament_wins WHERE account = ? AND event = ?",
                                 {account, event.name});
}

void TournamentEvents::countWin(const std::string& account, std::string_view name) {
    const TournamentEvent* event = newest<TournamentTable>(host_.versions).event(name);
    // The event has gone from the content, so there is nothing to count or give.
    if (!event) return;
    host_.database.run(
        "INSERT INTO tournament_wins VALUES (?, ?, 1) "
        "ON CONFLICT DO UPDATE SET wins = wins + 1",
        {account, event->name});
    host_.database.afterwards([this, account] {
        // Read when the message is sent, and for the event held at that time, which may not be the
        // one that the win was counted for.
        host_.sockets.tell(account, META_SERVER, wire::TournamentWins{wins(account)});
    });
    // Equal, not at least: if 5 wins are needed, the fifth brings the present and the sixth
    // doesn't bring it again.
    if (winsIn(*event, account) == event->gamesNeededForReward) {
        host_.prizes.give(account, {event->reward()}, {"tournamentEvent", event->name});
    }
}

}  // namespace server
