#pragma once

#include <memory>
#include <string>

#include "rules/play/HeadlessMatch.h"
#include "server/matches/ComputerPlayer.h"

namespace server {

/// A match as one player sees it, to try things out in.
class Trial : public quill::HeadlessMatch {
public:
    Trial(const Situation& situation, const std::shared_ptr<const quill::Content>& content);

    /// Whether the real board holds pieces or traps that the player can't see. It may only decide
    /// whether to look again, never what to do.
    bool hasSecrets() const { return hasSecrets_; }

private:
    /// The same state with something plausible in the place of all that the player can't see.
    json::object hideFrom(const std::string& player, json::object board,
                          const quill::Content& content);
    void hidePieces(const std::string& opponent, json::object& board);
    std::vector<std::string> guessCards(const std::string& player, const quill::Content& content);

    bool hasSecrets_ = false;
};

}  // namespace server
