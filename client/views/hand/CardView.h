#pragma once

#include <string>

#include "base/BusListener.h"
#include "base/Chain.h"
#include "base/Inject.h"
#include "client/views/cards/HeldCard.h"
#include "platform/data/Geometry.h"
#include "platform/tween/Tweener.h"

namespace quill {

class CardPool;
class SoundSystem;
class UIScaling;
class ViewController;
struct CardOptions;
struct CardScreenPosition;

/// Moves played cards: to where they act, and out of sight.
class CardPlayFeedback {
public:
    /// A card that lies above the match and lets touches pass.
    HeldCard lay(const std::string& name, const HandCard& card, const CardOptions& options,
                 const CardPlace& place);
    /// One that the other player has drawn passes before the player's eyes.
    void reveal(const HandCard& card, std::string_view owner, const CardScreenPosition& from);
    void slideCardTo(HeldCard card, platform::Point stage, Done done);
    void slideCardAway(HeldCard card, Done done);
    /// The card that slides is there now.
    void instantFinish();

    /// A way that is bent by a part of its length.
    static platform::Point bend(platform::Point from, platform::Point to, double part);

private:
    Inject<CardPool> pool_;
    Inject<platform::Tweener> tweener_;
    Inject<UIScaling> scaling_;
    Inject<ViewController> views_;
    platform::Lifetime life_;
    HeldCard sliding_;
    Done done_;
};

/// Shows a card of the player here large, in the middle of the screen, until it goes back to where
/// it was or on to the board.
class CardView : public BusListener {
public:
    void postConstruct();

    /// `from` is where the card lies on the stage.
    void showCard(const std::string& name, const HandCard& card, const platform::Rectangle& from,
                  Done shown = {});
    void dismissCard();
    void removeCard();
    /// Over at once when no card is shown.
    void slideCardTo(platform::Point stage, Done done);

private:
    void onReplay(const HandCard& played);

    Inject<CardPlayFeedback> feedback_;
    Inject<CardPool> pool_;
    Inject<SoundSystem> sound_;
    Inject<UIScaling> scaling_;
    Inject<ViewController> views_;
    HeldCard card_;
    CardPlace origin_;
};

}  // namespace quill
