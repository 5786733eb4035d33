/*
 * Answers two requests of players: for the list of their finished matches, and for one match to
 * watch again. The list comes from the outlines in the store, without opening rooms, while a
 * replay is made by the match's Room. Both handlers charge the peer before they begin the work.
 */
#include "server/matches/Replays.h"

#include "server/matches/Rooms.h"
#include "server/sockets/Sockets.h"

namespace server {

namespace {

// The whole match is played again for it.
constexpr double SECONDS_A_REPLAY = 0.1;
constexpr double SECONDS_A_LIST = 0.05;

/// As the viewer saw them in the match. The client names itself and the computer.
std::string nameOf(const MatchRecord& match, const std::string& id, const std::string& viewer) {
    // An empty name is left to the client for the viewer and in matches with a computer. Only a
    // nameless human opponent gets the default name.
    const std::string name = match.seatOf(id).name;
    const bool isStranger = name.empty() && id != viewer && !match.isSinglePlayer;
    return isStranger ? quill::Match().oppName() : name;
}

wire::ReplayPlayer describePlayer(const MatchRecord& match, const std::string& id,
                                  const std::string& winner, const std::string& viewer) {
    const MatchRecord::Seat seat = match.seatOf(id);
    // After a tie `winner` is no player's id, so neither side has won.
    return {.name = nameOf(match, id, viewer),
            .score = seat.points,
            .rank = seat.rank,
            .teams = match.teamsOf(id),
            .hasWon = id == winner};
}

}  // namespace

// Both handlers hold on to `this`, so the object must stay where it is for as long as the sockets
// may call them.
Replays::Replays(Sockets& sockets, Rooms& rooms) : rooms_(rooms) {
    sockets.answer<wire::GetReplayList>([this](Peer& peer) { return list(peer); });
    sockets.add(Access::PLAYERS, this, &Replays::send);
}

wire::ReplayList Replays::list(Peer& peer) {
    peer.charge(SECONDS_A_LIST);
    std::vector<wire::Replay> replays;
    for (const std::string& id : rooms_.store().finished(peer.account())) {
        try {
            replays.push_back(describe(id, peer.account()));
        } catch (const Damaged&) {
            // One damaged match doesn't cost the player the rest of the list. Hidden, it isn't
            // offered next time either.
            rooms_.store().hide(id);
        }
    }
    return {std::move(replays)};
}

// Lets Damaged from outline() through; list() deals with it.
wire::Replay Replays::describe(const std::string& matchId, const std::string& viewer) const {
    const auto [begin, turns] = rooms_.store().outline(matchId);
    const MatchRecord match = MatchRecord::read(begin.match);
    const std::string winner = rooms_.store().winnerOf(matchId);
    return {._id = matchId,
            .player1 = describePlayer(match, match.player1, winner, viewer),
            .player2 = describePlayer(match, match.player2, winner, viewer),
            .turnCount = std::int32_t(turns),
            .begun = match.begun};
}

void Replays::send(Peer& peer, const wire::GetReplay& wish) {
    peer.charge(SECONDS_A_REPLAY);
    Room* room = rooms_.findFor(peer.account(), wish.matchId);
    // No room for this player, or no winner yet, gives an empty replay, so that the client gets an
    // answer in any case.
    const bool isOffered = room && !room->winner().empty();
    peer.send(isOffered ? wire::ReplayOfMatch{room->replay()} : wire::ReplayOfMatch());
}

}  // namespace server
