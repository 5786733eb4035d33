/*
 * Gives pieces back to the owner noted in revertOwner and rebuilds their figures.
 */
#include "core/game/gameplay/turns/MindControlCleanup.h"

#include "core/game/gameplay/map_objects/ICombatObjectInstance.h"
#include "core/game/gameplay/show/FigureMotion.h"
#include "core/game/match/MatchModel.h"

namespace client {

INJECTABLE(MindControlCleanup)

void MindControlCleanup::execute() {
    for (const Piece& piece : match_->getCombatObjects()) {
        // revertOwner is not cleared here, so the comparison keeps a piece that is already back
        // from being remade.
        if (piece->revertOwner.empty() || piece->revertOwner == piece->owner()) continue;
        piece->setOwner(piece->revertOwner);
        figures_->remakeForNewOwner(piece, {});
    }
}

}  // namespace client
