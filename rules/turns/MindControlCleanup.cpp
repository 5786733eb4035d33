#include "rules/turns/MindControlCleanup.h"

#include "rules/match/MatchModel.h"
#include "rules/pieces/ICombatObjectInstance.h"
#include "rules/show/FigureMotion.h"

namespace quill {

INJECTABLE(MindControlCleanup)

void MindControlCleanup::execute() {
    for (const Piece& piece : match_->getCombatObjects()) {
        if (piece->revertOwner.empty() || piece->revertOwner == piece->owner()) continue;
        piece->setOwner(piece->revertOwner);
        figures_->remakeForNewOwner(piece, {});
    }
}

}  // namespace quill
