#pragma once

#include <cstdint>

#include "base/Inject.h"
#include "rules/state/pieces/Piece.h"

namespace quill {

class EffectsProvider;
class MatchContent;

/// How early a piece strikes in an attack.
class AttackPriority {
public:
    /// 1 for those who strike first, -1 for those who strike last, else 0.
    std::int32_t getAttackPriority(const Piece& piece) const;
    bool isFirstStrike(const Piece& piece) const;

private:
    Inject<MatchContent> content_;
    Inject<EffectsProvider> effects_;
};

}  // namespace quill
