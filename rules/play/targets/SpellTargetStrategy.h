#pragma once

#include <string_view>

#include "base/Inject.h"
#include "rules/state/cards/PlayerSpell.h"
#include "rules/state/cards/SpellComponentTargetData.h"
#include "rules/state/map/BooleanMap2D.h"
#include "rules/state/map/Tile.h"
#include "rules/state/pieces/Piece.h"

namespace quill {

class EffectsProvider;
class MatchContent;
class MatchModel;
class Spell;
class SpellPlacementStrategy;
class SpellTargetFilters;

/// What a player may aim a card at.
class SpellTargetStrategy {
public:
    /// All is empty for a card that the match's version doesn't know.
    const SpellTargetInfo& getTargetInfo(std::string_view cardName) const;
    /// `card` is the one in the hand, with what other cards did to it, or none.
    Pieces getSpellTargets(std::string_view cardName, const HandCard& card,
                           std::string_view userId) const;
    bool canBeSpellTarget(std::string_view cardName, const HandCard& card, const Piece& target,
                          std::string_view userId) const;
    bool canBeSpellAreaTarget(std::string_view cardName, Tile tile, std::string_view owner) const;
    /// All tiles of which that is true.
    BooleanMap2D getAreaTargets(std::string_view cardName, std::string_view owner) const;

private:
    /// For a living piece of the board.
    bool isTarget(const Spell* spell, const HandCard& card, const Piece& target,
                  std::string_view userId) const;
    bool isOfKind(const SpellTargetInfo& info, const Piece& target) const;
    bool isImmune(const Piece& target, bool isOwn) const;

    Inject<EffectsProvider> effects_;
    Inject<MatchContent> content_;
    Inject<MatchModel> match_;
    Inject<SpellPlacementStrategy> placement_;
    Inject<SpellTargetFilters> filters_;
};

}  // namespace quill
