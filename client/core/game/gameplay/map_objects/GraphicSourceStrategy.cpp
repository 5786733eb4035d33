/*
 * Resolves a definition or a piece to the name its graphics are filed under: the override if there
 * is one, else the definition's own name. If no definition is found, the lookups fall back to the
 * name given or the piece's name.
 */
#include "core/game/gameplay/map_objects/GraphicSourceStrategy.h"

#include "core/game/gameplay/map_objects/CombatObjectModel.h"
#include "core/game/gameplay/map_objects/ICombatObject.h"
#include "core/game/gameplay/map_objects/ICombatObjectInstance.h"

namespace client {

INJECTABLE(GraphicSourceStrategy)

const std::string& GraphicSourceStrategy::getForCombatObject(const ICombatObject& definition) {
    // Both branches refer into the definition, so the returned reference is good only while the
    // definition lives.
    return definition.graphicOverride.empty() ? definition.name : definition.graphicOverride;
}

std::string GraphicSourceStrategy::getByName(std::string_view name,
                                             std::string_view version) const {
    const ICombatObject* definition = definitions_->getCombatObject(name, version);
    return definition ? getForCombatObject(*definition) : std::string(name);
}

std::string GraphicSourceStrategy::getForInstance(const Piece& piece) const {
    const ICombatObject* definition = definitions_->getFromInstance(piece);
    return definition ? getForCombatObject(*definition) : piece->name();
}

}  // namespace client
