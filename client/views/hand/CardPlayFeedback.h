#pragma once

#include "base/Chain.h"
#include "base/Inject.h"
#include "client/views/cards/HeldCard.h"
#include "platform/data/Geometry.h"
#include "platform/tween/Tweener.h"

namespace quill {

class CardPool;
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

}  // namespace quill
