#pragma once

#include <string_view>

#include "base/Inject.h"
#include "rules/state/pieces/Piece.h"

namespace quill {

class BuildingModel;
class ICombatObject;
class MatchModel;
class Unit;
class UnitModel;

/// Finds the definitions of pieces, be they units or buildings.
class CombatObjectModel {
public:
    /// Null when there is none. Without a version, that of the current match.
    const ICombatObject* getCombatObject(std::string_view name,
                                         std::string_view version = {}) const;
    /// By the piece's name, in the version of the current match; null also for no piece.
    const ICombatObject* getFromInstance(const Piece& piece) const;
    /// The same for units alone.
    const Unit* getUnit(const Piece& piece) const;

private:
    Inject<BuildingModel> buildings_;
    Inject<MatchModel> match_;
    Inject<UnitModel> units_;
};

}  // namespace quill
