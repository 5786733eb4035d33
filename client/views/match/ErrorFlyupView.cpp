/*
 * Shows a refusal as a small box of text over the piece concerned, or over a fixed tile if there
 * is none, and lets it rise and fade. A new refusal replaces the one before, which last_ remembers
 * without owning it.
 */
#include "client/views/match/ErrorFlyupView.h"

#include <algorithm>

#include "client/core/board/WorldDisplay.h"
#include "client/framework/sound/SoundKey.h"
#include "client/framework/sound/SoundSystem.h"
#include "client/ui/Group.h"
#include "rules/play/show/PlayerGameControlsEvent.h"
#include "rules/state/pieces/ICombatObjectInstance.h"

namespace quill {

INJECTABLE(ErrorFlyupView)

namespace {

constexpr Tile CENTRE{16, 12};
constexpr double WIDTH = 580;  // five tiles
constexpr double MARGIN = 18;
constexpr double BORDER = 24;

}  // namespace

void ErrorFlyupView::init() {
    dock(Dock::UPPER_LEFT);
    setTouchable(false);
    listen(PlayerGameControlsEvent::ERROR, &ErrorFlyupView::show);
}

void ErrorFlyupView::show(const GameError& error) {
    using platform::Ease;
    sound_->playSound(SoundKey::DEAD_BUTTON, {.refId = "refusal"});
    const auto place = stageToLocal(error.target ? world_->feetOn(error.target->tile())
                                                 : world_->middleOf(CENTRE));
    if (const auto last = last_.lock()) last->removeFromParent(true);
    const auto words = addGroup();
    last_ = words;
    const auto text =
        words->addText(error.error, 0, 0, {.size = 24, .color = Letters::BROWN, .width = WIDTH});
    // The box can be sized only after the words are laid out, so it is added later, at index 0, to
    // lie behind them.
    const auto size = text->measure();
    const double width = size.width + 2 * MARGIN, height = size.height + MARGIN;
    words->addChildAt(drawer_->box("basicBox", width, height, BORDER), 0);
    // Puts the middle of the 580 wide field on that of the box: for a box 236 wide, x is -172, and
    // -172 + 290 = 118.
    text->moveTo((width - WIDTH) / 2, MARGIN / 2);
    words->setPivot(width / 2, height / 2);
    words->moveTo(std::clamp(place.x, width / 2, std::max(width / 2, screen().width - width / 2)),
                  place.y);
    tweener_->to(words, 1.6, {{platform::Y, place.y - 10}}, {.ease = Ease::SINE_OUT});
    // The fade ends at 1 + 0.6 = 1.6 seconds, together with the rise, and then the group is
    // removed.
    tweener_->to(words, 0.6, {{platform::ALPHA, 0}},
                 {.ease = Ease::SINE_IN, .delay = 1, .onComplete = [&words = *words] {
                      words.removeFromParent(true);
                  }});
}

}  // namespace quill
