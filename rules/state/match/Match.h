#pragma once

#include "base/ServerLoaded.h"

namespace quill {

/// A match as the server lists it: who plays whom, how, and how far it has come.
class Match : public ServerLoaded {
public:
    std::string getOpponent(std::string_view userId) const {
        return userId == player1 ? player2 : player1;
    }
    const std::vector<std::string>& getPlayer1_teams() const { return player1_teams_; }
    const std::vector<std::string>& getPlayer2_teams() const { return player2_teams_; }
    const std::vector<std::string>& teamsOf(std::string_view userId) const {
        return userId == player1 ? player1_teams_ : player2_teams_;
    }
    std::string oppName() const;

    std::string id;
    std::string player1;  // on side 1
    std::string player2;
    std::string turn;  // whose turn it is; MatchModel::currentTurn() knows better
    std::int32_t oppRank = 0;
    std::int32_t oppScore = 0;
    std::string version;  // of the content
    std::string deckLabel;
    std::string mainType;
    std::string gameMode;
    std::int32_t turnCount = 0;
    std::string scenario;
    bool isRanked = false;
    bool isSealed = false;
    bool isSinglePlayer = false;  // against the computer
    std::string aiDeckId;
    std::string gameState;           // one of MatchState
    std::string serverId;            // the connection to the game server that hosts it
    bool isFromMatchmaking = false;  // a computer in the place of a person
    std::int32_t idGenerateVersion = 0;
    bool isReplay = false;
    bool isRedeemed = false;  // the server has counted the result

protected:
    void fields(Fields& field) override;

    std::string oppName_;
    std::vector<std::string> player1_teams_;  // factions, the main one first
    std::vector<std::string> player2_teams_;
};

}  // namespace quill
