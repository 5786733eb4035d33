#pragma once

#include <optional>
#include <string>

#include "base/Inject.h"
#include "rules/state/actions/Refusal.h"
#include "rules/state/cards/PlayerSpell.h"
#include "rules/state/map/BooleanMap2D.h"
#include "rules/state/map/Tile.h"

namespace quill {

class AllowSpellStrategy;
class CurrentPlayer;
class GameActionAuthorizer;
class MapDimensionsStrategy;
class MatchContent;
class MatchModel;
class SpellTargetStrategy;
class ValidPositionStrategy;
struct SpellTargetInfo;

/// What a card is aimed at that the player here drops on a tile.
class SpellDropStrategy {
public:
    /// Empty when the card can't be played there.
    std::string getTarget(const HandCard& card, Tile tile) const;
    struct Aim {
        Tile centre;
        BooleanMap2D tiles;  // on which the card would act
    };
    /// The same as the board shows it; none also for a card that acts wherever it is dropped.
    std::optional<Aim> getAim(const HandCard& card, Tile tile) const;
    /// Why it can't be played there.
    Refusal getRefusal(const HandCard& card, Tile tile) const;

private:
    std::optional<Tile> getTile(const HandCard& card, const SpellTargetInfo& info,
                                Tile dropped) const;
    BooleanMap2D tilesAround(const HandCard& card, Tile centre) const;
    std::string getPiece(const HandCard& card, Tile tile) const;

    Inject<AllowSpellStrategy> allow_;
    Inject<CurrentPlayer> player_;
    Inject<GameActionAuthorizer> authorizer_;
    Inject<MapDimensionsStrategy> dimensions_;
    Inject<MatchContent> content_;
    Inject<MatchModel> match_;
    Inject<SpellTargetStrategy> targets_;
    Inject<ValidPositionStrategy> positions_;
};

}  // namespace quill
