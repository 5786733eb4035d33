#pragma once

#include <string>
#include <utility>

#include "rules/state/pieces/Piece.h"

namespace quill {
class HeadlessMatch;
}

namespace server {

/// Tells how close a player is to felling the other castle in this very turn.
class LastBlows {
public:
    LastBlows(quill::HeadlessMatch& match, std::string player)
        : match_(match), player_(std::move(player)) {}

    /// The one that is to fall.
    quill::Piece castle() const;
    /// Whether the castle may fall to those who are near enough, and to cards for all the gold.
    bool isPossible() const;
    /// What is missing: less for each blow that the castle can get as the board stands, and a
    /// little less for each that weakens who may be in the way. `walker` has just walked.
    double missing(const quill::Piece& walker) const;

private:
    bool canStrike(const quill::Piece& piece, const quill::Piece& castle, bool hasWalked) const;

    quill::HeadlessMatch& match_;
    std::string player_;
};

}  // namespace server
