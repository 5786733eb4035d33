/*
 * Keeps a turn's tallies: a tile per player, the counted deaths and the damage of the latest
 * attack. turnReset() empties them, while saveToContext() and loadFromContext() carry them through
 * JSON under the same three keys. Of the tiles, only the current player's is carried.
 */
#include "rules/state/match/ModifySpellModel.h"

#include <algorithm>

#include "base/ServerLoaded.h"
#include "platform/data/Json.h"
#include "rules/state/cards/Spell.h"
#include "rules/state/map/TileJson.h"
#include "rules/state/match/CombatObjectModel.h"
#include "rules/state/match/MatchContent.h"
#include "rules/state/match/MatchModel.h"
#include "rules/state/pieces/ICombatObject.h"
#include "rules/state/pieces/ICombatObjectInstance.h"

namespace quill {

INJECTABLE(ModifySpellModel)

void ModifySpellModel::setReplacementTech(std::string_view owner, const Piece& piece) {
    // The tile is copied, so a later move of the piece does not shift the point. A second call for
    // the same owner replaces the first.
    replacementPoints_[owner] = piece->tile();
}

std::optional<Tile> ModifySpellModel::getReplacementPoint(std::string_view owner) const {
    const Tile* tile = replacementPoints_.find(owner);
    return tile ? std::optional(*tile) : std::nullopt;
}

bool ModifySpellModel::getHasReplacementPoint(std::string_view owner) const {
    return replacementPoints_.contains(owner);
}

void ModifySpellModel::clearReplacementPt(std::string_view owner) {
    replacementPoints_.erase(owner);
}

void ModifySpellModel::trackDeath(const Pieces& dead) {
    // Adds up over the turn: two matching pieces, then one more, give 3.
    unitsDiedForPlayer_ += std::ranges::count_if(dead, [this](const Piece& piece) {
        return piece->owner() == match_->currentTurn() && costsGold(piece);
    });
}

// A missing definition, card name or card counts as costing nothing.
bool ModifySpellModel::costsGold(const Piece& piece) const {
    const ICombatObject* definition = definitions_->getFromInstance(piece);
    if (!definition || definition->spell_display.empty()) return false;
    const Spell* card = content_->card(definition->spell_display);
    return card && card->cost > 0;
}

void ModifySpellModel::turnReset() {
    replacementPoints_.clear();
    unitsDiedForPlayer_ = previousAttackDamage_ = 0;
}

void ModifySpellModel::loadFromContext(const json::object& context) {
    // Clears first, since a context without a point would otherwise leave earlier tiles standing.
    turnReset();
    const json::value& point = platform::member(context, "replacementPt");
    // Filed under the player whose turn it is, so the match must be loaded before.
    if (point.is_object()) replacementPoints_[match_->currentTurn()] = readTile(point);
    unitsDiedForPlayer_ = toWhole(platform::member(context, "unitsDiedForPlayer"));
    previousAttackDamage_ = toWhole(platform::member(context, "previousAttackDamage"));
}

void ModifySpellModel::saveToContext(json::object& context) const {
    const auto point = getReplacementPoint(match_->currentTurn());
    // Without a point null is written, which loadFromContext() passes over as no object.
    context["replacementPt"] = point ? json::value(writeTile(*point)) : json::value();
    context["unitsDiedForPlayer"] = unitsDiedForPlayer_;
    context["previousAttackDamage"] = previousAttackDamage_;
}

}  // namespace quill
