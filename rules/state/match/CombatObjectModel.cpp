#include "rules/state/match/CombatObjectModel.h"

#include "rules/state/match/MatchModel.h"
#include "rules/state/pieces/BuildingModel.h"
#include "rules/state/pieces/ICombatObjectInstance.h"
#include "rules/state/pieces/UnitModel.h"

namespace quill {

INJECTABLE(CombatObjectModel)

const ICombatObject* CombatObjectModel::getCombatObject(std::string_view name,
                                                        std::string_view version) const {
    if (version.empty()) version = match_->currentVersion();
    if (const Unit* unit = units_->get(name, version)) return unit;
    return buildings_->get(name, version);
}

const ICombatObject* CombatObjectModel::getFromInstance(const Piece& piece) const {
    // The screen may still ask for a piece whose match has ended.
    if (!piece || !match_->current()) return nullptr;
    // The rules ask this all the time. The piece forgets it with its name or the content version.
    if (!piece->definition) piece->definition = getCombatObject(piece->name());
    return piece->definition;
}

const Unit* CombatObjectModel::getUnit(const Piece& piece) const {
    return dynamic_cast<const Unit*>(getFromInstance(piece));
}

}  // namespace quill
