/*
 * Ties the members of a match to the keys of its record, and gives an opponent without a name a
 * general one.
 */
#include "rules/state/match/Match.h"

namespace quill {

// The keys must stay as they are, even where they differ from the member, as "_id" does from id.
void Match::fields(Fields& field) {
    field("_id", id);
    field("player1", player1);
    field("player2", player2);
    field("turn", turn);
    field("oppName", oppName_);
    field("oppRank", oppRank);
    field("oppScore", oppScore);
    field("version", version);
    field("deckLabel", deckLabel);
    field("mainType", mainType);
    field("gameMode", gameMode);
    field("turnCount", turnCount);
    field("scenario", scenario);
    field("isRanked", isRanked);
    field("isSealed", isSealed);
    field("isSinglePlayer", isSinglePlayer);
    field("aiDeckId", aiDeckId);
    field("gameState", gameState);
    field("serverId", serverId);
    field("isFromMatchmaking", isFromMatchmaking);
    field("idGenerateVersion", idGenerateVersion);
    field("isReplay", isReplay);
    field("isRedeemed", isRedeemed);
    field("player1_teams", player1_teams_);
    field("player2_teams", player2_teams_);
}

// Only the answer is replaced: oppName_ stays empty, so fields() never hands on the general name
// as if it were the opponent's.
std::string Match::oppName() const { return oppName_.empty() ? "The Enemy" : oppName_; }

}  // namespace quill
