#include "client/views/hand/SlideCardNextToTarget.h"

#include <algorithm>
#include <cmath>

#include "client/controller/ViewController.h"
#include "client/core/board/PerspectiveScale.h"
#include "client/core/board/WorldDisplay.h"
#include "client/framework/display/UIScaling.h"
#include "client/framework/sound/SoundKey.h"
#include "client/framework/sound/SoundSystem.h"
#include "client/views/cards/CardPool.h"
#include "client/views/cards/DrawCard.h"
#include "client/views/hand/CardPlayFeedback.h"
#include "platform/display/Scale.h"
#include "rules/play/effects/StealthDisplayStrategy.h"
#include "rules/play/targets/SpellAreaTargetStrategy.h"
#include "rules/play/targets/SpellTargetStrategy.h"
#include "rules/state/actions/ActionEvent.h"
#include "rules/state/cards/Spell.h"
#include "rules/state/cards/SpellComponent.h"
#include "rules/state/match/GetMainBase.h"
#include "rules/state/match/MatchContent.h"
#include "rules/state/match/MatchEvent.h"
#include "rules/state/match/MatchModel.h"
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
    remove();
    action_ = action;
    const CardOptions options{.owner = action->owner, .fromPlay = !action->isSubAction};
    card_ =
        HeldCard(pool_->request(action->getCardNameToDisplay(), action->getLocalSpell(), options));
    views_->addToMainView(card_.get());
    views_->settleTouches(card_.get(), false);
    const Piece castle = bases_->findByOwner(action->owner);
    const platform::Point home =
        castle ? world_->middleOf(castle->tile()) : platform::Point{from.x, from.y};
    // What springs from a trap comes from the castle, not from the hand.
    const platform::Rectangle origin =
        action->isSubAction ? platform::Rectangle{home.x, home.y, from.width, from.height} : from;
    const platform::Point target = isSecret(*action) ? home : getSlidePoint(*action);
    slide(origin, placeBeside(target, origin.x));
}

platform::Point SlideCardNextToTarget::getSlidePoint(const SpellAction& action) const {
    return world_->middleOf(tileOf(areas_->get(action)));
}

bool SlideCardNextToTarget::isSecret(const SpellAction& action) const {
    const bool isAimless =
        targets_->getTargetInfo(action.spell).type == SpellTargetInfo::TYPE_IMMEDIATE;
    if (isAimless && !action.isSubAction) return true;
    const Piece target = match_->getExistingCombatObject(action.target);
    return target && stealth_->isHiddenUnit(target);
}

bool SlideCardNextToTarget::isWide(const SpellAction& action) const {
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
    bool isLeft = target.x < middle - MIDDLE * unit;
    if (std::abs(target.x - middle) <= MIDDLE * unit) isLeft = from > middle;
    const double highest = (CardSprite::HEIGHT / 2 - ABOVE) * scaling_->scaleY();
    const double lowest =
        screen.y + screen.height - CardSprite::HEIGHT * SCALE / 2 * scaling_->scaleY();
    return {target.x + (isLeft ? ASIDE : -ASIDE) * unit,
            std::max(std::min(target.y, lowest), highest)};
}

void SlideCardNextToTarget::slide(const platform::Rectangle& from, platform::Point to) {
    constexpr double BEND = 0.15;
    const CardPlace origin{.x = from.x + from.width / 2,
                           .y = from.y + from.height / 2,
                           .scale = from.height / CardSprite::HEIGHT};
    const double scale = SCALE * scaling_->scaleX();
    const platform::Point middle = CardPlayFeedback::bend({origin.x, origin.y}, to, BEND);
    card_->setPlace(origin);
    tweener_->to(card_.get(), 0.12, {{platform::SCALE, scale}});
    tweener_->to(card_.get(), 0.28, {{platform::X, to.x, middle.x}, {platform::Y, to.y, middle.y}},
                 {.ease = platform::Ease::SINE_OUT});
    if (!isWide(*action_)) return;
    const double target = getSlidePoint(*action_).x;
    const double tile = perspective_->tileSize().x * scaling_->scaleX();
    tweener_->to(card_.get(), 0.35, {{platform::X, to.x + (target < to.x ? tile : -tile)}},
                 {.ease = platform::Ease::SINE_OUT, .delay = 1.05});
}

HeldCard SlideCardNextToTarget::take(const SpellAction& action) {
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
