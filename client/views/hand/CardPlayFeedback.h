#pragma once

#include "base/Chain.h"
#include "base/Inject.h"
#include "client/views/cards/HeldCard.h"
#include "platform/data/Geometry.h"
#include "platform/tween/Tweener.h"

namespace quill {

class UIScaling;
class ViewController;

/// Moves played cards: to where they act, and out of sight.
class CardPlayFeedback {
public:
    void slideCardTo(HeldCard card, platform::Point stage, Done done);
    void slideCardAway(HeldCard card, Done done);
    /// The card that slides is there now.
    void instantFinish();

    /// A way that is bent by a part of its length.
    static platform::Point bend(platform::Point from, platform::Point to, double part);

private:
    Inject<platform::Tweener> tweener_;
    Inject<UIScaling> scaling_;
    Inject<ViewController> views_;
    platform::Lifetime life_;
    HeldCard sliding_;
    Done done_;
};

}  // namespace quill
