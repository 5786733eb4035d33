#pragma once

#include <cstddef>
#include <string_view>

#include "base/Inject.h"
#include "rules/state/pieces/Piece.h"

namespace quill {

class ICombatObject;
class MatchContent;

/// Whether a piece gets a bonus that the definition of another one, or its own, has for the board.
class BonusStrategy {
public:
    /// `bonus` is its place in the giver's list.
    bool isGranted(const ICombatObject& giverDefinition, std::size_t bonus, const Piece& giver,
                   const Piece& piece) const;

private:
    bool isConditionMet(std::string_view condition, const Piece& giver, const Piece& piece) const;
    bool isFaction(std::string_view faction, const Piece& piece) const;

    Inject<MatchContent> content_;
};

}  // namespace quill
