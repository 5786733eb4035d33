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
class SpellAction;
class SpellTargetStrategy;
class ValidPositionStrategy;
struct SpellTargetInfo;

/// What it means that the player here drops a card on a tile.
class SpellDropStrategy {
public:
    /// At what the card is aimed; empty when it can't be played there.
    std::string getTarget(const HandCard& card, Tile tile) const;
    struct Aim {
        Tile centre;
        BooleanMap2D tiles;  // on which the card would act
    };
    /// The same as the board shows it; none also for a card that acts wherever it is dropped.
    std::optional<Aim> getAim(const HandCard& card, Tile tile) const;
    /// Null when it can't be played there.
    std::shared_ptr<SpellAction> getCast(const HandCard& card, Tile tile) const;
    /// Why it can't.
    Refusal getRefusal(const HandCard& card, Tile tile) const;
    /// Whether it doesn't matter where the card is dropped.
    bool isNonPositional(const HandCard& card) const;
    /// Whether the card costs another one of the hand.
    bool costsCard(const HandCard& card) const;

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
