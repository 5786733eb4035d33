#pragma once

#include <cstdint>
#include <string_view>

#include "base/Inject.h"
#include "rules/state/pieces/Piece.h"

namespace quill {

class AttributeProvider;
class EffectsProvider;
class MatchContent;

/// The kill shot: some attackers take all the health of a unit that is weak, or dear.
class Execute {
public:
    /// The damage as it is, or what kills the target.
    std::int32_t execute(const Piece& attacker, const Piece& target, std::int32_t damage) const;

private:
    bool isExecuted(const Piece& target, std::string_view condition) const;
    bool isDamaged(const Piece& target) const;
    bool isGoldCostEqualOrGreater(const Piece& target, std::int32_t gold) const;

    Inject<AttributeProvider> attributes_;
    Inject<EffectsProvider> effects_;
    Inject<MatchContent> content_;
};

}  // namespace quill
