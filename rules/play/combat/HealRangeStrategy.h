#pragma once

#include <cstdint>
#include <optional>

#include "base/Inject.h"
#include "rules/state/pieces/Piece.h"

namespace quill {

class AttributeProvider;

/// Whether a healer reaches a friend. No friend is too close.
class HealRangeStrategy {
public:
    /// The least that holds when the healer may move first.
    bool inMoveAndHealRange(const Piece& actor, const Piece& target) const;
    /// Without a distance, from where the pieces stand.
    bool inRange(const Piece& actor, const Piece& target,
                 std::optional<std::int32_t> distance = {}) const;

private:
    Inject<AttributeProvider> attributes_;
};

}  // namespace quill
