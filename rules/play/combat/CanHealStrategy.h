#pragma once

#include "base/Inject.h"
#include "rules/state/pieces/Piece.h"

namespace quill {

class CombatObjectModel;

/// Whether a piece casts for its friends in place of attacking.
class CanHealStrategy {
public:
    bool canSupportCast(const Piece& piece) const;

private:
    Inject<CombatObjectModel> definitions_;
};

}  // namespace quill
