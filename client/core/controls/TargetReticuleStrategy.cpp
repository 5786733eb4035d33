#include "client/core/controls/TargetReticuleStrategy.h"

#include <algorithm>

#include "client/core/controls/SpellInterfaceModel.h"
#include "rules/play/combat/AttackTargetStrategy.h"
#include "rules/play/combat/HealTargetStrategy.h"
#include "rules/play/effects/AttributeProvider.h"
#include "rules/play/movement/MovementPathingCache.h"
#include "rules/play/orders/CreateCombinedMoveAndAttack.h"
#include "rules/play/orders/GameActionAuthorizer.h"
#include "rules/play/targets/SpellTargetStrategy.h"
#include "rules/play/targets/ValidPositionStrategy.h"
#include "rules/state/actions/PlayerChoice.h"
#include "rules/state/match/CurrentPlayer.h"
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
    Pieces targets = attacks_->all(actor);
    const Pieces friends = heals_->all(actor);
    targets.insert(targets.end(), friends.begin(), friends.end());
    if (combined_->canActorDoMoveAndAttack(actor)) addDistantTargets(actor, targets);
    return targets;
}

void TargetReticuleStrategy::addDistantTargets(const Piece& actor, Pieces& targets) const {
    for (const Piece& piece : match_->getCombatObjects()) {
        if (std::ranges::find(targets, piece) == targets.end() &&
            combined_->isValid(actor, movement_->movementMap, piece)) {
            targets.push_back(piece);
        }
    }
}

Pieces TargetReticuleStrategy::targetsOfCard() const {
    const HandCard& card = cards_->showTargetsForSpell;
    if (!cardTargets_->getTargetInfo(card->name).isCombatTargetType()) return {};
    return cardTargets_->getSpellTargets(card->name, card, player_->id());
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
            const bool isInRange = nearest <= distance && distance <= range;
            tiles.setIfValid(isInRange && positions_->inBounds(x, y), x, y);
        }
    }
    return tiles;
}

bool TargetReticuleStrategy::hasUnitActionTargets(const Piece& piece) const {
    return authorizer_->canUseAction(piece, true) &&
           (!attacks_->all(piece).empty() || !heals_->all(piece).empty());
}

}  // namespace quill
