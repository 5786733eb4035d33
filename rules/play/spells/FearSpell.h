#pragma once

#include <optional>

#include "rules/play/spells/BaseSpellHandler.h"

namespace quill {

class AttributeProvider;
class EffectsProvider;
class UnitMovement;
class ValidPositionStrategy;

/// Lets units run away as far as they can.
class FearSpell : public BaseSpellHandler {
public:
    Chain<> doAction(Cast action, const SpellComponent& component) override;

private:
    Pieces findTargets(SpellAction& action, const SpellComponent& component) const;
    /// Behind the opponent's end of the board.
    Tile defaultSource(const Piece& unit) const;
    /// Where the unit runs from when the card was aimed there.
    Tile sourceFor(const Piece& unit, platform::Point source) const;
    /// The farthest free tile in the direction; tiles on the way may be taken.
    std::optional<Tile> findRefuge(const Piece& unit, Tile direction) const;
    void flee(const Piece& unit, Tile source, Done arrived);

    Inject<AttributeProvider> attributes_;
    Inject<EffectsProvider> effects_;
    Inject<UnitMovement> movement_;
    Inject<ValidPositionStrategy> positions_;
};

}  // namespace quill
