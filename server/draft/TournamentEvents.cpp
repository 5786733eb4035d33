#include "server/draft/TournamentEvents.h"

#include "base/ServerLoaded.h"
#include "platform/data/Json.h"
#include "platform/tween/Clock.h"
#include "platform/tween/Tweener.h"
#include "server/belongings/Book.h"
#include "server/content/Newest.h"
#include "server/draft/TournamentTable.h"
#include "server/rewards/Prizes.h"
#include "server/sessions/Greeting.h"
#include "server/sockets/Sockets.h"
#include "server/storage/Database.h"

namespace server {

namespace {
constexpr const char* META = "meta";
}

TournamentEvents::TournamentEvents(const Host& host, Greeting& greeting) : host_(host) {
    host_.database.run(
        "CREATE TABLE IF NOT EXISTS tournament_wins (account TEXT NOT NULL, event TEXT NOT NULL, "
        "wins INTEGER NOT NULL, PRIMARY KEY (account, event)) WITHOUT ROWID");
    greeting.add(
        [](const std::string&, json::object& message) { message["isTournamentEvents"] = true; });
    host_.sockets.whenJoined([this](Peer& peer) {
        if (peer.serverName() != META) return;
        tell(peer);
        if (!isWatched_) watch();
    });
}

double TournamentEvents::now() const { return double(host_.machine.clock.wallTime()) / 1000; }

const TournamentEvent* TournamentEvents::current() const {
    const TournamentEvent* event = newest<TournamentTable>(host_.versions).eventAt(now());
    return event && event->startsTime <= now() ? event : nullptr;
}

void TournamentEvents::tell(Peer& peer) const {
    const TournamentEvent* event = newest<TournamentTable>(host_.versions).eventAt(now());
    if (!event) return;  // and the client knows when the last one ends
    peer.send("tournamentEventsUpdate", {{"startsIn", event->startsTime - now()},
                                         {"endsIn", event->endsTime - now()},
                                         {"castleReward", quill::textOrNull(event->castleReward)},
                                         {"cardReward", quill::textOrNull(event->cardReward)},
                                         {"packReward", quill::textOrNull(event->packReward)},
                                         {"gamesNeededForReward", event->gamesNeededForReward},
                                         {"gameCounterType", "wins"},
                                         {"tournamentMode", event->tournamentMode}});
}

void TournamentEvents::watch() {
    constexpr double MOMENT = 1;  // seconds; the next one has surely begun then
    const TournamentEvent* event = newest<TournamentTable>(host_.versions).eventAt(now());
    isWatched_ = event != nullptr;
    if (!event) return;
    host_.machine.tweener.after(event->endsTime - now() + MOMENT, life_, [this] {
        for (const auto& peer : host_.sockets.playersOn(META)) {
            tell(*peer);
            peer->send("draftEventWinsUpdate", {{"wins", wins(peer->account())}});
        }
        watch();
    });
}

std::int64_t TournamentEvents::wins(const std::string& account) const {
    const TournamentEvent* event = current();
    return event ? winsIn(*event, account) : 0;
}

std::int64_t TournamentEvents::winsIn(const TournamentEvent& event,
                                      const std::string& account) const {
    const auto row = host_.database.row(
        "SELECT wins FROM tournament_wins WHERE account = ? AND event = ?", {account, event.name});
    return row ? row->number(0) : 0;
}

void TournamentEvents::countWin(const std::string& account, std::string_view name) {
    const TournamentEvent* event = newest<TournamentTable>(host_.versions).event(name);
    if (!event) return;
    host_.database.run(
        "INSERT INTO tournament_wins VALUES (?, ?, 1) "
        "ON CONFLICT DO UPDATE SET wins = wins + 1",
        {account, event->name});
    host_.database.afterwards([this, account] {
        for (const auto& peer : host_.sockets.peersOf(account, META)) {
            peer->send("draftEventWinsUpdate", {{"wins", wins(account)}});
        }
    });
    if (winsIn(*event, account) == event->gamesNeededForReward) {
        host_.prizes.give(account, {event->reward()}, {"tournamentEvent", event->name});
    }
}

}  // namespace server
