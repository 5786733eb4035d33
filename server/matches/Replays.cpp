#include "server/matches/Replays.h"

#include "base/ServerLoaded.h"
#include "platform/data/Json.h"
#include "server/matches/Rooms.h"
#include "server/sockets/Sockets.h"

namespace server {

using platform::member;

namespace {

// The whole match is played again for it.
constexpr double SECONDS_A_REPLAY = 0.1;
constexpr double SECONDS_A_LIST = 0.05;

json::object describePlayer(const json::value& match, const std::string& side,
                            const std::string& winner) {
    const std::string id = quill::toPlainText(member(match, side));
    const json::value& standing = member(member(match, "standings"), id);
    return {{"name", member(member(match, "names"), id)},
            {"score", quill::toWhole(member(standing, "points"))},
            {"rank", quill::toWhole(member(standing, "rank"))},
            {"teams", member(match, side + "_teams")},
            {"hasWon", id == winner}};
}

}  // namespace

Replays::Replays(Sockets& sockets, Rooms& rooms) : rooms_(rooms) {
    sockets.answer<wire::GetReplayList>([this](Peer& peer) { return list(peer); });
    sockets.add(Access::PLAYERS, this, &Replays::send);
}

wire::ReplayList Replays::list(Peer& peer) {
    peer.charge(SECONDS_A_LIST);
    json::array replays;
    for (const std::string& id : rooms_.store().finished(peer.account())) {
        try {
            replays.push_back(describe(id));
        } catch (const Damaged&) {
            rooms_.store().hide(id);
        }
    }
    return {std::move(replays)};
}

json::object Replays::describe(const std::string& matchId) const {
    const auto [begin, turns] = rooms_.store().outline(matchId);
    const json::value& match = member(begin, "match");
    const std::string winner = rooms_.store().winnerOf(matchId);
    return {{"_id", matchId},
            {"player1", describePlayer(match, "player1", winner)},
            {"player2", describePlayer(match, "player2", winner)},
            {"turnCount", turns},
            {"begun", member(match, "begun")}};
}

void Replays::send(Peer& peer, const wire::GetReplay& wish) {
    peer.charge(SECONDS_A_REPLAY);
    Room* room = rooms_.findFor(peer.account(), wish.matchId);
    const bool isOffered = room && !room->winner().empty();
    peer.send(wire::ReplayOfMatch::ROUTE,
              isOffered ? json::object{{"replay", room->replay()}} : json::object());
}

}  // namespace server
