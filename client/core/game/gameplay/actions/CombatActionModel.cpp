/*
 * Counts how often each piece has moved and acted in a turn and whom it has attacked, all by id.
 * usedMove and usedAttack raise the counts and announce the piece, a new turn clears them, and
 * loadFromContext puts saved ones back. Reading adds no entries.
 */
#include "core/game/gameplay/actions/CombatActionModel.h"

#include <algorithm>

#include "core/game/gameplay/map_objects/CombatObjectEvent.h"
#include "core/game/gameplay/turns/TurnEvent.h"
#include "core/game/match/MatchModel.h"
#include "framework/remote/http/ServerLoaded.h"
#include "platform/data/Json.h"

namespace client {

INJECTABLE(CombatActionModel)

namespace {

// Looks up without inserting; a missing id gives Value(), which is 0 for the counts.
template <class Value>
Value find(const TextMap<Value>& map, std::string_view id) {
    const auto found = map.find(id);
    return found == map.end() ? Value() : found->second;
}

template <class Value, class Read>
void load(TextMap<Value>& map, const json::value& from, Read read) {
    if (!from.is_object()) return;
    for (const auto& [id, value] : from.get_object()) map[id] = read(value);
}

std::vector<std::string> readIds(const json::value& list) {
    std::vector<std::string> ids;
    if (!list.is_array()) return ids;
    for (const json::value& id : list.get_array()) ids.push_back(toPlainText(id));
    return ids;
}

}  // namespace

void CombatActionModel::postConstruct() { listen(TurnEvent::NEW_TURN, &CombatActionModel::clear); }

void CombatActionModel::clear() {
    moves_.clear();
    actions_.clear();
    targets_.clear();
}

void CombatActionModel::usedMove(const std::string& id) {
    ++moves_[id];
    announce(id);
}

void CombatActionModel::usedAttack(const std::string& actor, const std::string& target) {
    // operator[] starts a new id at 0, so the first attack makes it 1.
    ++actions_[actor];
    // A target attacked twice is listed twice, which makes no difference to hasAttackedTarget.
    targets_[actor].push_back(target);
    announce(actor);
}

void CombatActionModel::announce(const std::string& id) {
    send(CombatObjectEvent::UPDATE, match_->getCombatObject(id));
}

std::int32_t CombatActionModel::getMovedCount(std::string_view id) const {
    return find(moves_, id);
}

std::int32_t CombatActionModel::getActionCount(std::string_view id) const {
    return find(actions_, id);
}

// Sets the count outright and, unlike usedMove, sends no update.
void CombatActionModel::setMoved(const std::string& id, std::int32_t value) { moves_[id] = value; }

bool CombatActionModel::hasAttackedTarget(std::string_view attacker,
                                          std::string_view target) const {
    const auto found = targets_.find(attacker);
    return found != targets_.end() &&
           std::ranges::find(found->second, target) != found->second.end();
}

void CombatActionModel::loadFromContext(const json::object& context) {
    // load only sets the ids it finds and skips what is no object, so without this pieces missing
    // from the context would keep their old counts.
    clear();
    load(moves_, platform::member(context, "moveCount"), toWhole);
    load(actions_, platform::member(context, "actionCount"), toWhole);
    load(targets_, platform::member(context, "prevTargets"), readIds);
}

}  // namespace client
