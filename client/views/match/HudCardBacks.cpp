#include "client/views/match/HudCardBacks.h"

#include "client/core/controls/HudCardEvent.h"
#include "client/core/match/SpellsInHandCountStrategy.h"
#include "client/framework/sound/SoundKey.h"
#include "client/framework/sound/SoundSystem.h"
#include "client/views/sides/DeckPlaces.h"
#include "rules/play/show/DrawSound.h"
#include "rules/state/match/CurrentPlayer.h"
#include "rules/state/match/MatchEvent.h"
#include "rules/state/match/MatchModel.h"
#include "rules/state/match/SpellEvent.h"
#include "rules/state/pieces/CombatObjectEvent.h"

#include <algorithm>

namespace quill {

INJECTABLE(HudCardBacks)

namespace {

constexpr double STEP = 23;
constexpr double HEIGHT = 24;
constexpr double COMING = 0.6;  // seconds
constexpr double LIFTING = 0.35;
constexpr double LOWERING = 0.1;

}  // namespace

void HudCardBacks::postConstruct() {
    listen(MatchEvent::MATCH_UPDATED, &HudCardBacks::update);
    listen(MatchEvent::RESET, &HudCardBacks::update);
    listen(SpellEvent::LIST_UPDATED, &HudCardBacks::update);
    listen(FAST_COPY_MATCH_UPDATE, &HudCardBacks::update);
    listen(SpellEvent::DISCARDED, &HudCardBacks::update);
    listen(HudCardEvent::DRAW_FULL_HAND, &HudCardBacks::update);
    listen(HudCardEvent::SHOW_CARD_INSPECT, &HudCardBacks::lift);
    listen(HudCardEvent::SHOW_CARD_DISMISS, &HudCardBacks::lower);
    update();
}

void HudCardBacks::update() {
    if (!match_->current()) return;
    const int old = count();
    const int now = hands_->get(match_->getCurrentOpponent(player_->id()));
    const auto deck = deckOnScreen<HudCenterRightV2>(*viewControl_);
    setCount(now, old > 0 && deck ? &deck->screenPt : nullptr);
    if (old > 0 && now > old) drawSound_->play();
}

platform::Point HudCardBacks::home(int index) const {
    return {STEP * (index - count() + 0.5), HEIGHT / 2};
}

void HudCardBacks::moveHome(int index, double seconds, platform::Ease ease) {
    const auto& card = cards_[index];
    const auto place = home(index);
    tweener_->stop(*card);
    tweener_->to(card, seconds,
                 {{platform::X, place.x},
                  {platform::Y, place.y},
                  {platform::SCALE_X, scale_.x},
                  {platform::SCALE_Y, scale_.y}},
                 {.ease = ease});
}

void HudCardBacks::setCount(int count, const platform::Point* source) {
    count = std::max(count, 0);
    if (count == this->count()) return;
    for (; this->count() > count; cards_.pop_back()) cards_.back()->removeFromParent(true);
    const int old = this->count();
    while (this->count() < count) {
        cards_.push_back(centre(addImage(key_)));
        scale_ = {cards_.back()->scaleX(), cards_.back()->scaleY()};
    }
    for (int i = 0; i < count; ++i) {
        const auto place = i < old || !source ? home(i) : stageToLocal(*source);
        if (i >= old) cards_[i]->moveTo(place.x, place.y);
        moveHome(i, COMING, platform::Ease::CIRCULAR_OUT);
    }
    lifted_.reset();
}

void HudCardBacks::lift(std::int32_t index) {
    sound_->playSound(SoundKey::CARD_HOLD);
    if (index < 0 || index >= count()) return;
    for (int i = 0; i < count(); ++i) lower(i);
    const auto& card = cards_[index];
    tweener_->stop(*card);
    tweener_->to(card, LIFTING,
                 {{platform::SCALE_X, scale_.x * 1.5},
                  {platform::SCALE_Y, scale_.y * 1.3},
                  {platform::Y, home(index).y + 7}});
    setIndex(*card, count() - 1);
    lifted_ = card;
}

void HudCardBacks::lower(std::int32_t index) {
    if (index >= 0 && index < count() && cards_[index] == lifted_.lock()) {
        moveHome(index, LOWERING, platform::Ease::QUAD_OUT);
    }
}

platform::Rectangle HudCardBacks::played() const {
    if (const auto card = lifted_.lock()) return card->boundsIn(nullptr);
    const auto place = localToStage({-STEP * count(), HEIGHT});
    return {place.x, place.y, STEP, HEIGHT};
}

}  // namespace quill
