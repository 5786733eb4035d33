/*
 * Shows the card of a spell action on its way from its origin to a spot beside its target.
 * execute() finds the origin, has the card laid there and lets slide() move it to what
 * placeBeside() has worked out. action_ and card_ belong together and cover one card at a time: a
 * new execute() drops the former one, take() hands the card to the caller, and an unshow, a new
 * turn or a reset removes it.
 */
#include "client/views/hand/SlideCardNextToTarget.h"

#include <algorithm>
#include <cmath>

#include "client/core/board/PerspectiveScale.h"
#include "client/framework/display/UIScaling.h"
#include "client/framework/sound/SoundKey.h"
#include "client/framework/sound/SoundSystem.h"
#include "client/views/cards/CardPool.h"
#include "client/views/cards/DrawCard.h"
#include "client/views/hand/CardOrigins.h"
#include "client/views/hand/CardView.h"
#include "platform/display/Scale.h"
#include "rules/play/targets/SpellAreaTargetStrategy.h"
#include "rules/state/actions/ActionEvent.h"
#include "rules/state/cards/Spell.h"
#include "rules/state/cards/SpellComponent.h"
#include "rules/state/match/MatchContent.h"
#include "rules/state/match/MatchEvent.h"
#include "rules/state/match/TurnEvent.h"
#include "rules/state/pieces/ICombatObjectInstance.h"

namespace quill {

INJECTABLE(SlideCardNextToTarget)

namespace {

constexpr double SCALE = 0.8;

}  // namespace

void SlideCardNextToTarget::postConstruct() {
    listen(ActionEvent::UNSHOW_CARD, &SlideCardNextToTarget::onUnshow);
    listen(TurnEvent::NEW_TURN, &SlideCardNextToTarget::remove);
    listen(MatchEvent::RESET, &SlideCardNextToTarget::remove);
}

void SlideCardNextToTarget::execute(const std::shared_ptr<SpellAction>& action,
                                    const platform::Rectangle& from) {
    sound_->playSound(SoundKey::CARD_HOLD);
    // Must come before action_ is set, since remove() clears it.
    remove();
    action_ = action;
    const platform::Point home = target_->home(*action, {from.x, from.y});
    // What springs from a trap comes from the castle, not from the hand.
    const platform::Rectangle origin =
        action->isSubAction ? platform::Rectangle{home.x, home.y, from.width, from.height} : from;
    // A place is the middle of the card, while the rectangle gives its corner: one at 100, 200
    // that measures 150 by 300 has its middle at 175, 350.
    const CardPlace place{.x = origin.x + origin.width / 2,
                          .y = origin.y + origin.height / 2,
                          .scale = origin.height / CardSprite::HEIGHT};
    card_ = feedback_->lay(action->getCardNameToDisplay(), action->getLocalSpell(),
                           {.owner = action->owner, .fromPlay = !action->isSubAction}, place);
    // For a secret action the card stays near its home, so that its position doesn't give the
    // target away.
    const platform::Point target = target_->isSecret(*action) ? home : target_->get(*action);
    slide({place.x, place.y}, placeBeside(target, origin.x));
}

bool SlideCardNextToTarget::isWide(const SpellAction& action) const {
    // A card that the content doesn't know counts as not wide.
    const Spell* spell = content_->card(action.getCardNameToDisplay());
    return spell && std::ranges::any_of(spell->components, [](const auto& component) {
               return component->area == "3";
           });
}

platform::Point SlideCardNextToTarget::placeBeside(platform::Point target, double from) const {
    constexpr double ASIDE = 200, MIDDLE = 10, ABOVE = 30;
    const double unit = scaling_->scaleX();
    const auto& screen = scaling_->screen();
    const double middle = screen.x + screen.width / 2;
    // The card goes to the side with more room. With the middle at 500 and a unit of 1, a target
    // at 300 puts it at 500, and one at 700 puts it at 500 too. A target at 505 is too central to
    // decide, so the card stays on the side it came from: 705 from the right, 305 from the left.
    bool isLeft = target.x < middle - MIDDLE * unit;
    if (std::abs(target.x - middle) <= MIDDLE * unit) isLeft = from > middle;
    const double highest = (CardSprite::HEIGHT / 2 - ABOVE) * scaling_->scaleY();
    const double lowest =
        screen.y + screen.height - CardSprite::HEIGHT * SCALE / 2 * scaling_->scaleY();
    // Should the two limits cross on a low screen, the upper one wins, as it is applied last.
    return {target.x + (isLeft ? ASIDE : -ASIDE) * unit,
            std::max(std::min(target.y, lowest), highest)};
}

void SlideCardNextToTarget::slide(platform::Point from, platform::Point to) {
    constexpr double BEND = 0.15;
    const double scale = SCALE * scaling_->scaleX();
    const platform::Point middle = CardPlayFeedback::bend(from, to, BEND);
    tweener_->to(card_.get(), 0.12, {{platform::SCALE, scale}});
    tweener_->to(card_.get(), 0.28, {{platform::X, to.x, middle.x}, {platform::Y, to.y, middle.y}},
                 {.ease = platform::Ease::SINE_OUT});
    if (!isWide(*action_)) return;
    const double target = target_->get(*action_).x;
    const double tile = perspective_->tileSize().x;
    // A wide spell lets the card move one tile further from the target. The delay of 1.05 seconds
    // outlasts the first slide of 0.28, so the two don't contend for x.
    tweener_->to(card_.get(), 0.35, {{platform::X, to.x + (target < to.x ? tile : -tile)}},
                 {.ease = platform::Ease::SINE_OUT, .delay = 1.05});
}

HeldCard SlideCardNextToTarget::take(const SpellAction& action) {
    // Compared by address, so an equal but separate action gets an empty card and leaves the shown
    // one alone.
    if (action_.get() != &action) return {};
    action_ = nullptr;
    return std::move(card_);
}

void SlideCardNextToTarget::onUnshow(const Action& action) {
    if (action && action == action_) remove();
}

void SlideCardNextToTarget::remove() {
    action_ = nullptr;
    card_.release();
}

}  // namespace quill
