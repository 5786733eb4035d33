#pragma once

#include <functional>

#include "client/ui/Group.h"
#include "platform/tween/Tweener.h"
#include "rules/state/cards/PlayerSpell.h"

namespace quill {

class LocalizationRepository;

/// Darkens the match and asks for a card to discard. The hand lies above it, and comes nearer.
class DiscardView : public Group {
public:
    using Chosen = std::function<void(HandCard)>;

    void postConstruct();
    /// `hand` is what comes nearer.
    void setup(const std::shared_ptr<platform::DisplayObject>& shroud,
               const std::shared_ptr<platform::DisplayObject>& hand);

    void show(const HandCard& played, Chosen chosen);
    bool isPending() const { return chosen_ != nullptr; }
    /// The card that is being played, and so isn't in the hand.
    const HandCard& exclude() const { return played_; }
    /// Hides the view; none takes the play back.
    void choose(const HandCard& card);
    /// Called whenever another card is left out of the hand.
    std::function<void()> onChange;

private:
    void moveHand(double y, platform::Ease ease);

    Inject<LocalizationRepository> texts_;
    Inject<platform::Tweener> tweener_;
    std::shared_ptr<platform::DisplayObject> hand_;
    HandCard played_;
    Chosen chosen_;
};

}  // namespace quill
