#pragma once

#include <memory>

#include "base/BusListener.h"
#include "client/views/cards/HeldCard.h"
#include "platform/data/Geometry.h"
#include "rules/state/actions/SpellAction.h"

namespace quill {

class CardPlayFeedback;
class CardTarget;
class MatchContent;
class PerspectiveScale;
class SoundSystem;
class UIScaling;

/// Lays a card that the other player plays beside what it is aimed at, to be read there.
class SlideCardNextToTarget : public BusListener {
public:
    void postConstruct();

    /// `from` is where the card comes from, on the stage.
    void execute(const std::shared_ptr<SpellAction>& action, const platform::Rectangle& from);
    /// The card of the action, which is no longer shown here then; empty when it shows none.
    HeldCard take(const SpellAction& action);

private:
    void onUnshow(const Action& action);
    void remove();
    void slide(platform::Point from, platform::Point to);
    /// Where the card may be read without hiding what it is aimed at.
    platform::Point placeBeside(platform::Point target, double from) const;
    bool isWide(const SpellAction& action) const;

    Inject<CardPlayFeedback> feedback_;
    Inject<CardTarget> target_;
    Inject<MatchContent> content_;
    Inject<PerspectiveScale> perspective_;
    Inject<SoundSystem> sound_;
    Inject<UIScaling> scaling_;
    std::shared_ptr<SpellAction> action_;
    HeldCard card_;
};

}  // namespace quill
