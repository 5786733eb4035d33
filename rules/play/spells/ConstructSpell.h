#pragma once

#include "rules/play/spells/BaseSpellHandler.h"

namespace quill {

class BuildingFactory;
class CastOnSummon;
class EffectsManager;
class ShoveStealthUnitsAside;
class SummonPlacement;
class ValidPositionStrategy;

/// Puts up a building.
class ConstructSpell : public BaseSpellHandler {
public:
    /// Its id is settled before anything else happens.
    void populateSpellData(SpellAction& action, const SpellComponent& component) override;
    Chain<> doAction(Cast action, const SpellComponent& component) override;

private:
    std::optional<Tile> findTile(const SpellAction& action) const;
    Piece make(SpellAction& action, const SpellComponent& component, Tile tile) const;
    /// Its auras are to be seen at once.
    void refreshUnits();

    Inject<BuildingFactory> factory_;
    Inject<CastOnSummon> triggers_;
    Inject<EffectsManager> manager_;
    Inject<ShoveStealthUnitsAside> shove_;
    Inject<SummonPlacement> placement_;
    Inject<ValidPositionStrategy> positions_;
};

}  // namespace quill
