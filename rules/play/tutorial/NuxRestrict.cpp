#include "rules/play/tutorial/NuxRestrict.h"

#include <algorithm>

#include "rules/play/targets/SpellComponentTargetStrategy.h"
#include "rules/state/actions/BoardActions.h"
#include "rules/state/actions/SpellAction.h"
#include "rules/state/match/CurrentPlayer.h"
#include "rules/state/match/MatchEvent.h"
#include "rules/state/match/MatchModel.h"
#include "rules/state/pieces/RangeStrategy.h"

namespace quill {

INJECTABLE(NuxRestrict)

namespace {

std::optional<Tile> moveEnd(const Action& action) {
    const auto move = std::dynamic_pointer_cast<MovementAction>(action);
    return move ? move->getDestination() : std::nullopt;
}

/// Null unless the action attacks.
const std::string* attacked(const Action& action) {
    if (const auto* attack = dynamic_cast<AttackAction*>(action.get())) return &attack->target;
    const auto* both = dynamic_cast<MoveAndAttackAction*>(action.get());
    return both ? &both->target : nullptr;
}

}  // namespace

void NuxRestrict::postConstruct() { listen(MatchEvent::RESET, &NuxRestrict::clear); }

void NuxRestrict::clear() {
    preventAllActions_ = forceSpellAttack_ = forceAttackAny = mustWaitToEndTurn = false;
    forceSpawnPoint = forceMove = pathRequired = std::nullopt;
    forceAttackTarget = forceTapInstance = nullptr;
}

void NuxRestrict::setPreventAllActions(bool prevent) {
    preventAllActions_ = prevent;
    send(UPDATE);
}

void NuxRestrict::setForceSpellAttack(bool force) {
    forceSpellAttack_ = force;
    send(UPDATE);
}

bool NuxRestrict::forbids(const Action& action) const {
    if (preventAllActions_) return true;
    if (forceSpawnPoint) {
        const auto card = std::dynamic_pointer_cast<SpellAction>(action);
        if (!card || readTargetTile(card->target) != forceSpawnPoint) return true;
    }
    if (forceAttackTarget && !isAttackOrApproachOf(forceAttackTarget, action)) return true;
    if (forceAttackAny && !isAttackOrApproach(action)) return true;
    if (forceMove && moveEnd(action) != forceMove) return true;
    return forceSpellAttack_ && !isAimedAtPiece(action);
}

bool NuxRestrict::approaches(Tile tile, const Piece& target) const {
    return RangeStrategy::getRangeDistanceByPoints(tile, target->tile()) <= 1;
}

bool NuxRestrict::isAttackOrApproachOf(const Piece& target, const Action& action) const {
    if (const std::string* id = attacked(action)) return *id == target->id();
    const auto end = moveEnd(action);
    return end && approaches(*end, target);
}

bool NuxRestrict::isAttackOrApproach(const Action& action) const {
    if (attacked(action)) return true;
    const auto end = moveEnd(action);
    return end && std::ranges::any_of(match_->getCombatObjects(), [&](const Piece& piece) {
               return piece->owner() != player_->id() && approaches(*end, piece);
           });
}

bool NuxRestrict::isAimedAtPiece(const Action& action) const {
    const auto card = std::dynamic_pointer_cast<SpellAction>(action);
    return card && match_->getCombatObject(card->target);
}

}  // namespace quill
