#pragma once

#include <functional>
#include <memory>
#include <string>

#include "base/BusListener.h"
#include "rules/state/actions/IAction.h"
#include "rules/state/cards/PlayerSpell.h"
#include "rules/state/map/Tile.h"

namespace quill {

class AllowSpellStrategy;
class CardFeedback;
class GameActionAuthorizer;
class MatchModel;
class MatchSounds;
class SayRefusal;
class SpellAction;
class SpellDropStrategy;
class SpellInterfaceModel;

/// What the player here does with the cards of their hand: takes one up, and drops it on the board
/// or not.
class PlayerSpellInterface : public BusListener {
public:
    void postConstruct();

    /// Not in the own turn when it costs too much; the player hears why.
    bool mayTakeUp(const HandCard& card);
    void setDraggingSpell(const HandCard& card);
    /// The card is still held, and it may be the player's turn by now.
    void keepDraggingSpell(const HandCard& card);
    /// Hears whether the card is played now.
    using Dropped = std::function<void(bool isPlayed)>;
    void playFromDrop(const HandCard& card, Tile tile, Dropped dropped);
    /// The card goes back to the hand.
    void cancel();
    /// At what the card would be aimed; empty when it can't be played there.
    std::string playFromDropValidator(const HandCard& card, Tile tile) const;
    /// Which of the tiles to which the player points is meant for the card.
    Tile tileFor(const HandCard& card, const TileList& pointed) const;
    /// Whether it doesn't matter where the card is dropped.
    bool isNonPositional(const HandCard& card) const;

private:
    using BusListener::cancel;

    void onRefused();
    void actionDone(const Action& action);
    void deselect();
    void clear();
    void setPlayingSpell(const HandCard& card);
    void refresh();
    void queue(const std::shared_ptr<SpellAction>& action, const Dropped& dropped);

    Inject<AllowSpellStrategy> allow_;
    Inject<CardFeedback> feedback_;
    Inject<GameActionAuthorizer> authorizer_;
    Inject<MatchModel> match_;
    Inject<MatchSounds> sounds_;
    Inject<SayRefusal> say_;
    Inject<SpellDropStrategy> drops_;
    Inject<SpellInterfaceModel> model_;
};

}  // namespace quill
