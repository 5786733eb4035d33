#pragma once

#include "base/Inject.h"
#include "rules/state/pieces/Piece.h"

namespace quill {

class MatchContent;

/// Whether a piece casts for its friends in place of attacking.
class CanHealStrategy {
public:
    bool canSupportCast(const Piece& piece) const;

private:
    Inject<MatchContent> content_;
};

}  // namespace quill
