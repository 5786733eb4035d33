#pragma once

#include <optional>
#include <string>
#include <vector>

#include "rules/play/spells/BaseSpellHandler.h"

namespace quill {

class CastOnSummon;
class EffectsManager;
class ModifySpellModel;
class ShoveStealthUnitsAside;
class SummonNews;
class SummonPlacement;
class UnitFactory;
class ValidPositionStrategy;

/// Brings units to the board, with all that their arrival sets off.
class SummonSpell : public BaseSpellHandler {
public:
    Chain<> doAction(Cast action, const SpellComponent& component) override;

private:
    /// A unit that is made but not on the board yet, and what is shown before it comes.
    struct Newcomer {
        Piece unit;
        Together announced;
        Together shown;
    };

    /// How often the component summons.
    std::int32_t countSteps(const SpellAction& action, const SpellComponent& component) const;
    Chain<> summon(Cast action, const SpellComponent& component);

    TileList findTiles(SpellAction& action, const SpellComponent& component);
    TileList getSpawnTiles(const SpellAction& action, const SpellComponent& component,
                           platform::Point aim) const;
    /// Where the player's next unit must stand, if that is settled. It counts for one card only.
    std::optional<Tile> takeReplacementTile(const SpellAction& action) const;
    /// The tile nearest to the target in its column.
    std::optional<Tile> getAutoSummon(SpellAction& action, const SpellComponent& component) const;

    /// None when the server has dealt no more names.
    Piece makeUnit(const SpellAction& action, const SpellComponent& component, Tile tile,
                   std::string id);
    std::string takeName(const SpellAction& action, const SpellComponent& component) const;
    void strengthen(const Piece& unit, const PlayerSpell& card);
    Newcomer show(const Cast& action, const SpellComponent& component, const Piece& unit);

    Chain<> arrive(Cast action, const SpellComponent& component, Newcomer newcomer);

    Inject<CastOnSummon> triggers_;
    Inject<EffectsManager> manager_;
    Inject<ModifySpellModel> modify_;
    Inject<ShoveStealthUnitsAside> shove_;
    Inject<SummonNews> news_;
    Inject<SummonPlacement> placement_;
    Inject<UnitFactory> factory_;
    Inject<ValidPositionStrategy> positions_;
};

}  // namespace quill
