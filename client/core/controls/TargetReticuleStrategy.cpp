#include "client/core/controls/TargetReticuleStrategy.h"

#include <algorithm>

#include "client/core/controls/SpellInterfaceModel.h"
#include "rules/play/combat/StrikeRules.h"
#include "rules/play/effects/AttributeProvider.h"
#include "rules/play/movement/MovementPathingCache.h"
#include "rules/play/orders/CreateCombinedMoveAndAttack.h"
#include "rules/play/orders/GameActionAuthorizer.h"
#include "rules/play/targets/SpellTargetStrategy.h"
#include "rules/state/actions/PlayerChoice.h"
#include "rules/state/match/MatchModel.h"
#include "rules/state/pieces/RangeStrategy.h"

namespace quill {

INJECTABLE(TargetReticuleStrategy)

Pieces TargetReticuleStrategy::getDisplayTargets() const {
    if (const Piece& actor = choice_->actor()) return targetsOf(actor);
    return cards_->showTargetsForSpell ? targetsOfCard() : Pieces();
}

Pieces TargetReticuleStrategy::targetsOf(const Piece& actor) const {
    if (!authorizer_->canUseAction(actor)) return {};
    const bool mayGo = combined_->canActorDoMoveAndAttack(actor);
    Pieces targets = match_->getCombatObjects();
    std::erase_if(targets, [&](const Piece& piece) {
        return !strikes_->allows(actor, piece) &&
               !(mayGo && combined_->isValid(actor, movement_->movementMap, piece));
    });
    return targets;
}

Pieces TargetReticuleStrategy::targetsOfCard() const {
    const HandCard& card = cards_->showTargetsForSpell;
    if (!cardTargets_->getTargetInfo(card->name).isCombatTargetType()) return {};
    // Cards are aimed in their player's turn.
    return cardTargets_->getSpellTargets(card->name, card, match_->currentTurn());
}

BooleanMap2D TargetReticuleStrategy::getTileDisplay() const {
    BooleanMap2D tiles;
    const Piece& actor = choice_->actor();
    if (!actor || authorizer_->canMove(actor) || !authorizer_->canUseAction(actor)) return tiles;
    const std::int32_t nearest = std::max(1, attributes_->minRange(actor));
    const std::int32_t range = attributes_->range(actor);
    for (std::int32_t x = actor->x() - range; x <= actor->x() + range; ++x) {
        for (std::int32_t y = actor->y() - range; y <= actor->y() + range; ++y) {
            const auto distance = RangeStrategy::getRangeDistanceByPoints(actor->tile(), {x, y});
            tiles.setIfValid(nearest <= distance && distance <= range, x, y);
        }
    }
    return tiles;
}

bool TargetReticuleStrategy::hasUnitActionTargets(const Piece& piece) const {
    return authorizer_->canUseAction(piece, true) &&
           std::ranges::any_of(match_->boardObjects(), [&](const Piece& target) {
               return strikes_->allows(piece, target);
           });
}

}  // namespace quill
