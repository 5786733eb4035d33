/*
 * Lets a coloured number grow, rise and fade over a piece, and calls back when it is gone. DoFlyup
 * starts one for each entry of a damage group, sets off the movement of the piece beside it, and
 * waits until all have called back. Numbers in flight are kept in numbers_, so that a reset of the
 * match can stop and remove them.
 */
#include "client/views/board/DamageFlyupView.h"

#include <cmath>
#include <utility>

#include "client/core/board/WorldDisplay.h"
#include "client/framework/display/UIScaling.h"
#include "client/views/board/CombatObjectContainer.h"
#include "client/views/board/CombatObjectDisplay.h"
#include "client/views/board/PieceActs.h"
#include "platform/display/Container.h"
#include "platform/display/Scale.h"
#include "platform/text/Font.h"
#include "platform/text/Text.h"
#include "rules/state/match/MatchEvent.h"
#include "rules/state/pieces/ICombatObjectInstance.h"

namespace quill {

INJECTABLE(DamageFlyupView)
INJECTABLE(DoFlyup)

namespace {

constexpr std::uint32_t DAMAGE_COLOUR = 0xFF0000;
constexpr std::uint32_t HEAL_COLOUR = 0x00FF40;

// Design points.
constexpr double SIZE = 56;
constexpr double WIDTH = 100;
constexpr double ABOVE_PIECE = 20;
constexpr double RISE = 50;

// Seconds.
constexpr double RISE_TIME = 0.85;
constexpr double GROW_TIME = 0.18;
// Part of the rise, not added to it: the fade begins after 0.85 - 0.2 = 0.65 seconds and ends
// together with the rise.
constexpr double FADE_TIME = 0.2;

}  // namespace

void DamageFlyupView::postConstruct() { listen(MatchEvent::RESET, &DamageFlyupView::removeAll); }

void DamageFlyupView::show(std::int32_t amount, std::string_view type, const Piece& piece,
                           Done done) {
    const bool heals = type == "heal";
    // Damage of 0 shows nothing but must still call back, or a waiting group would never end. A
    // heal of 0 is shown.
    if (amount == 0 && !heals) return done();
    const double scale = scaling_->scaleY();
    const auto number = std::make_shared<platform::Text>(
        *fonts_,
        platform::TextFormat{.font = "saturator-darkBrown-numbers",
                             .size = SIZE * scale,
                             .color = heals ? HEAL_COLOUR : DAMAGE_COLOUR,
                             .align = platform::TextAlign::CENTER},
        std::to_string(amount));
    number->setWidth(WIDTH * scaling_->scaleX());
    // With the pivot in the middle the number grows from its centre, and moveTo() places that
    // centre.
    number->setPivot(number->width() / 2, SIZE * scale / 2);
    const platform::Point place = world_->feetOn(piece->tile());
    // Rounded to whole pixels. Feet at 300.4 and a scale of 1.5 give 300.4 - 30 = 270.4, so 270,
    // and the rise ends at 270 - 75 = 195.
    const double top = std::round(place.y - ABOVE_PIECE * scale);
    number->moveTo(std::round(place.x), top);
    // Touches must reach the board beneath the number.
    number->setTouchable(false);
    world_->view()->addChild(number);
    numbers_.push_back(number);

    tweener_->from(number, GROW_TIME, {{platform::SCALE, 0.4}}, {.ease = platform::Ease::BACK_OUT});
    tweener_->to(number, FADE_TIME, {{platform::ALPHA, 0.0}}, {.delay = RISE_TIME - FADE_TIME});
    // The longest of the three tweens, so it does the clearing up.
    tweener_->to(number, RISE_TIME, {{platform::Y, top - RISE * scale}},
                 {.ease = platform::Ease::CUBIC_OUT,
                  .onComplete = life_.guard([this, number, done = std::move(done)] {
                      std::erase(numbers_, number);
                      number->removeFromParent(true);
                      done();
                  })});
}

void DamageFlyupView::removeAll() {
    // The list is taken out first, so nothing changes it during the loop.
    for (const auto& number : std::exchange(numbers_, {})) {
        tweener_->stop(*number);
        number->removeFromParent(true);
    }
}

Chain<> DoFlyup::execute(DamageGroupPtr group, std::string type) {
    Together numbers;
    for (const DamageInstance& entry : group->all()) {
        const Piece& piece = entry.piece;
        numbers_->show(entry.damage, type, piece, numbers.add());
        if (type == "damage") {
            gestures_->flinch(piece, entry.damage);
        } else if (const auto container = display_->getContainer(piece)) {
            container->hop();
        }
    }
    co_await numbers.over();
}

}  // namespace quill
