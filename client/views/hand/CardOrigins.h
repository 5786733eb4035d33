#pragma once

#include <memory>
#include <optional>
#include <utility>
#include <vector>

#include "client/views/sides/DeckPlaces.h"
#include "rules/state/actions/IAction.h"
#include "rules/state/cards/PlayerSpell.h"
#include "rules/state/map/Tile.h"

namespace quill {

class GetMainBase;
class MatchModel;
class PerspectiveScale;
class SpellAction;
class SpellAreaTargetStrategy;
class SpellTargetStrategy;
class StealthDisplayStrategy;
class WorldDisplay;

/// Where a played card acts, on the stage.
class CardTarget {
public:
    platform::Point get(const SpellAction& action) const;
    /// The castle of whoever plays it; without one, that point.
    platform::Point home(const SpellAction& action, platform::Point otherwise) const;
    /// What stands there can't be told by where the card lies.
    bool isSecret(const SpellAction& action) const;

private:
    Inject<GetMainBase> castles_;
    Inject<MatchModel> match_;
    Inject<SpellAreaTargetStrategy> areas_;
    Inject<SpellTargetStrategy> targets_;
    Inject<StealthDisplayStrategy> stealth_;
    Inject<WorldDisplay> world_;
};

/// From where cards fly to the hand, until they have been seen to come.
class CardOrigins {
public:
    void set(const HandCard& card, const CardScreenPosition& origin);
    /// From what gave it, or without that from the deck.
    void set(const HandCard& card, const Action& giver);
    void set(const HandCard& card, Tile tile);
    /// Nothing for a card that is simply there.
    std::optional<CardScreenPosition> get(const HandCard& card) const;
    void forget(const HandCard& card);

private:
    Inject<CardTarget> targets_;
    Inject<GetPlayerDeckScreenSource> deck_;
    Inject<PerspectiveScale> perspective_;
    Inject<WorldDisplay> world_;
    std::vector<std::pair<std::weak_ptr<PlayerSpell>, CardScreenPosition>> origins_;
};

}  // namespace quill
