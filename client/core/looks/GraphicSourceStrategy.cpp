/*
 * Finds the name under which a piece's look is stored: the definition's override if it has one,
 * else its own name. Without a definition the given name is used, so callers get a name to look up
 * in either case.
 */
#include "client/core/looks/GraphicSourceStrategy.h"

#include "client/core/looks/ObjectAnimationRepository.h"
#include "rules/state/match/CombatObjectModel.h"
#include "rules/state/pieces/ICombatObject.h"
#include "rules/state/pieces/ICombatObjectInstance.h"
#include "rules/state/pieces/Unit.h"

namespace quill {

INJECTABLE(GraphicSourceStrategy)

const std::string& GraphicSourceStrategy::getForCombatObject(const ICombatObject& definition) {
    // Returns a reference into the definition, so it must not be kept longer than the definition
    // lives.
    return definition.graphicOverride.empty() ? definition.name : definition.graphicOverride;
}

std::string GraphicSourceStrategy::getByName(std::string_view name) const {
    const ICombatObject* definition = definitions_->getCombatObject(name);
    return definition ? getForCombatObject(*definition) : std::string(name);
}

std::string GraphicSourceStrategy::getForInstance(const Piece& piece) const {
    const ICombatObject* definition = definitions_->getFromInstance(piece);
    return definition ? getForCombatObject(*definition) : piece->name();
}

std::string GraphicSourceStrategy::getFoilEffectByName(std::string_view name) const {
    const auto* unit = dynamic_cast<const Unit*>(definitions_->getCombatObject(name));
    // The unit's own foil effect comes first, then that of its look's animation row, then the
    // default.
    if (unit && !unit->graphic_foil.empty()) return unit->graphic_foil;
    const std::string& foil = animations_->getAnimData(getByName(name)).foil;
    return foil.empty() ? ObjectAnimationData::DEFAULT_FOIL : foil;
}

}  // namespace quill
