/*
 * Fills the record of a match and makes the copy of it that one player is told. seat files names
 * and standings under the players' ids, where seatOf and describeTo find them again.
 */
#include "server/matches/MatchRecord.h"

#include "base/Received.h"
#include "platform/data/Json.h"
#include "server/matches/Player.h"

namespace server {

MatchRecord MatchRecord::read(const json::object& kept) {
    MatchRecord record;
    record.load(kept);
    return record;
}

void MatchRecord::seat(const Player& player) {
    // An empty player1 means that nobody is seated yet. Any call after the first writes to side 2,
    // so there must be no more than two.
    const bool isFirst = player1.empty();
    (isFirst ? player1 : player2) = player.id;
    (isFirst ? player1_teams_ : player2_teams_) = player.teams;
    names[player.id] = player.name;
    standings[player.id] = {{"rank", player.rank}, {"points", player.points}};
    // isSealed has to be set before the players are seated, or their runs aren't noted.
    if (isSealed && player.run > 0) runs[player.id] = player.run;
    if (player.isComputer && !player.teams.empty()) aiDeckId = player.teams[0];
}

MatchRecord::Seat MatchRecord::seatOf(const std::string& user) const {
    const quill::Received standing = quill::Received(standings).record(user);
    return {quill::toPlainText(platform::member(names, user)), standing.whole("rank"),
            standing.whole("points")};
}

json::object MatchRecord::describeTo(const std::string& user, const char* state) const {
    // A copy, so that what one player sees of the opponent never gets into the kept record.
    MatchRecord told = *this;
    const Seat opponent = seatOf(getOpponent(user));
    told.gameState = state;
    told.oppName_ = opponent.name;
    told.oppRank = opponent.rank;
    told.oppScore = opponent.points;
    return told.save();
}

}  // namespace server
