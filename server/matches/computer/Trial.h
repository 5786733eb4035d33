#pragma once

#include <memory>
#include <string>

#include "core/game/headless/HeadlessMatch.h"
#include "server/matches/ComputerPlayer.h"

namespace server {

/// A match as one player sees it, in which things can be tried out and taken back.
class Trial : public client::HeadlessMatch {
public:
    /// A board to come back to.
    struct Moment {
        std::shared_ptr<const json::object> state;
        std::shared_ptr<const json::object> support;
    };

    Trial(const Situation& situation, const std::shared_ptr<const client::Content>& content);

    Moment remember();
    void goBack(const Moment& moment) { load(record_, *moment.state, moment.support); }

private:
    /// The same state with something plausible in the place of all that the player can't see.
    json::object hideFrom(const std::string& player, json::object board,
                          const json::object& tables);
    void hidePieces(const std::string& opponent, json::object& board);
    std::vector<std::string> guessCards(const std::string& player, const json::object& tables);

    json::object record_;
};

}  // namespace server
