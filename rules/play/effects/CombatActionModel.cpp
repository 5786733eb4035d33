/*
 * Keeps the moves, actions and attacked targets of the current turn, by piece id. usedMove and
 * usedAttack record and then announce the piece, a new turn empties everything, and the context
 * functions carry the three maps to and from JSON. Limits are not checked here, so a count can go
 * past what a piece may do.
 */
#include "rules/play/effects/CombatActionModel.h"

#include <algorithm>

#include "base/JsonLists.h"
#include "rules/state/match/MatchModel.h"
#include "rules/state/match/TurnEvent.h"
#include "rules/state/pieces/CombatObjectEvent.h"

namespace quill {

INJECTABLE(CombatActionModel)

void CombatActionModel::postConstruct() { listen(TurnEvent::NEW_TURN, &CombatActionModel::clear); }

void CombatActionModel::clear() {
    moves_.clear();
    actions_.clear();
    targets_.clear();
}

void CombatActionModel::usedMove(const std::string& id) {
    // Counted before the announcement, so that listeners already read the new number.
    ++moves_[id];
    announce(id);
}

void CombatActionModel::usedAttack(const std::string& actor, const std::string& target) {
    ++actions_[actor];
    // A target that is attacked twice is listed twice.
    targets_[actor].push_back(target);
    announce(actor);
}

void CombatActionModel::announce(const std::string& id) {
    send(CombatObjectEvent::UPDATE, match_->getCombatObject(id));
}

std::int32_t CombatActionModel::getMovedCount(std::string_view id) const { return moves_.get(id); }

std::int32_t CombatActionModel::getActionCount(std::string_view id) const {
    return actions_.get(id);
}

// Replaces the count instead of adding to it, and sends no update.
void CombatActionModel::setMoved(const std::string& id, std::int32_t value) { moves_[id] = value; }

bool CombatActionModel::hasAttackedTarget(std::string_view attacker,
                                          std::string_view target) const {
    // Null when the attacker has no targets in this turn.
    const auto* attacked = targets_.find(attacker);
    return attacked && std::ranges::find(*attacked, target) != attacked->end();
}

void CombatActionModel::loadFromContext(const json::object& context) {
    // All three maps are replaced, so what was counted locally before is lost.
    moves_ = readMap<std::int32_t>(platform::member(context, "moveCount"), toWhole);
    actions_ = readMap<std::int32_t>(platform::member(context, "actionCount"), toWhole);
    targets_ =
        readMap<std::vector<std::string>>(platform::member(context, "prevTargets"), readTexts);
}

void CombatActionModel::saveToContext(json::object& context) const {
    context["moveCount"] = writeMap(moves_);
    context["actionCount"] = writeMap(actions_);
    context["prevTargets"] = writeMap(targets_, writeList<std::vector<std::string>>);
}

}  // namespace quill
