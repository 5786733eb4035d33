#pragma once

#include <string>

#include "base/BusListener.h"
#include "base/Chain.h"
#include "client/views/cards/HeldCard.h"
#include "platform/data/Geometry.h"

namespace quill {

class CardPlayFeedback;
class CardPool;
class SoundSystem;
class UIScaling;
class ViewController;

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
