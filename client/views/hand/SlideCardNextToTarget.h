#pragma once

#include <memory>

#include "base/BusListener.h"
#include "client/views/cards/HeldCard.h"
#include "platform/data/Geometry.h"
#include "rules/state/actions/SpellAction.h"

namespace quill {

class CardPool;
class GetMainBase;
class MatchContent;
class MatchModel;
class PerspectiveScale;
class SoundSystem;
class SpellAreaTargetStrategy;
class SpellTargetStrategy;
class StealthDisplayStrategy;
class UIScaling;
class ViewController;
class WorldDisplay;

/// Lays a card that the other player plays beside what it is aimed at, to be read there.
class SlideCardNextToTarget : public BusListener {
public:
    void postConstruct();

    /// `from` is where the card comes from, on the stage.
    void execute(const std::shared_ptr<SpellAction>& action, const platform::Rectangle& from);
    /// The card of the action, which is no longer shown here then; empty when it shows none.
    HeldCard take(const SpellAction& action);

    /// Where the action's card acts, on the stage.
    platform::Point getSlidePoint(const SpellAction& action) const;

private:
    void onUnshow(const Action& action);
    void remove();
    void slide(const platform::Rectangle& from, platform::Point to);
    /// Where the card may be read without hiding what it is aimed at.
    platform::Point placeBeside(platform::Point target, double from) const;
    /// What stands there can't be told by where the card lies.
    bool isSecret(const SpellAction& action) const;
    bool isWide(const SpellAction& action) const;

    Inject<CardPool> pool_;
    Inject<GetMainBase> bases_;
    Inject<MatchContent> content_;
    Inject<MatchModel> match_;
    Inject<PerspectiveScale> perspective_;
    Inject<SoundSystem> sound_;
    Inject<SpellAreaTargetStrategy> areas_;
    Inject<SpellTargetStrategy> targets_;
    Inject<StealthDisplayStrategy> stealth_;
    Inject<UIScaling> scaling_;
    Inject<ViewController> views_;
    Inject<WorldDisplay> world_;
    std::shared_ptr<SpellAction> action_;
    HeldCard card_;
};

}  // namespace quill
