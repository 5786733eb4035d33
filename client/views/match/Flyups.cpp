/*
 * Shows two kinds of passing messages: large announcements on a ribbon in the middle of the
 * screen, and refusals in a box on the board. Each waits for its event, builds a fresh group,
 * hands it to the tweener and has it removed when the fade is over. Announcements take their sound
 * and timing from a table of styles and may overlap, whereas a new refusal removes the last one at
 * once.
 */
#include "client/views/match/Flyups.h"

#include <algorithm>

#include "client/controller/ViewController.h"
#include "client/core/board/WorldDisplay.h"
#include "client/framework/sound/SoundKey.h"
#include "client/framework/sound/SoundSystem.h"
#include "client/ui/Group.h"
#include "platform/display/Scale.h"
#include "rules/play/show/PlayerGameControlsEvent.h"
#include "rules/state/pieces/ICombatObjectInstance.h"

namespace quill {

INJECTABLE(CenterFlyupView)
INJECTABLE(ErrorFlyupView)

namespace {

using platform::Ease;

/// How an announcement comes and goes; times in seconds from its beginning.
struct Style {
    std::string_view name;
    const char* sound;
    double fadeIn;
    double fromScale;  // 1: it comes in its own size
    Ease scaleEase;
    // The fade out begins here and adds its own time: "intro" is gone after 2.5 + 0.1 = 2.6
    // seconds.
    double end;
    double fadeOut;
};

// The last row serves every style that isn't found, so a new one has to go before it.
constexpr Style STYLES[] = {
    {"fade", "Sound_Turn_Warning", 0.5, 1, Ease::QUAD_IN, 1.5, 0.35},
    {"intro", "Sound_Sudden_Death", 0.15, 5, Ease::QUAD_IN, 2.5, 0.1},
    {"exciting", "Sound_Sudden_Death", 0.15, 0.05, Ease::QUAD_OUT, 1.5, 0.1},
    {"", "Sound_Sudden_Death", 0.15, 5, Ease::QUAD_IN, 1.5, 0.1},
};
// Longer than the short fade in of 0.15, so the words still change size for a moment when they are
// fully visible.
constexpr double SCALING = 0.3;

// The part of the ribbon on which one writes, and where its middle lies.
constexpr double FACE = 0.72;
constexpr double RIBBON_SCALE = 0.8;
constexpr double RISE = -9;

const Style& styleOf(std::string_view name) {
    const auto* const style = std::ranges::find(STYLES, name, &Style::name);
    return style == std::end(STYLES) ? STYLES[std::size(STYLES) - 1] : *style;
}

constexpr Tile CENTRE{16, 12};
constexpr double WIDTH = 580;  // five tiles
constexpr double MARGIN = 18;
constexpr double BORDER = 24;

}  // namespace

void CenterFlyupView::init() {
    dock(Dock::CENTER);
    listen(CENTER_FLYUP, &CenterFlyupView::show);
}

void CenterFlyupView::show(const CenterFlyup& flyup) {
    const Style& style = styleOf(flyup.style);
    sound_->playSound(style.sound);
    // Above the card that has set it off, which lies on the screen.
    viewControl_->addBelowWindowView(shared_from_this());
    viewControl_->settleTouches(shared_from_this(), false);
    const auto words = addGroup();
    const auto ribbon = centre(words->addImage("loading_banner"));
    ribbon->setScale(RIBBON_SCALE);
    // The label may take up 0.72 of the ribbon's width, which keeps long texts off its ends.
    words->addLabel(flyup.text, 0, RISE, {.size = 48, .widest = ribbon->width() * FACE});
    tweener_->from(words, style.fadeIn, {{platform::ALPHA, 0}});
    // From 5 the words shrink to their own size, from 0.05 they grow to it; a style with 1 merely
    // fades in.
    if (style.fromScale != 1) {
        tweener_->from(words, SCALING, {{platform::SCALE, style.fromScale}},
                       {.ease = style.scaleEase});
    }
    tweener_->to(words, style.fadeOut, {{platform::ALPHA, 0}},
                 {.ease = Ease::SINE_IN, .delay = style.end, .onComplete = [&words = *words] {
                      words.removeFromParent(true);
                  }});
}

void ErrorFlyupView::init() {
    dock(Dock::UPPER_LEFT);
    setTouchable(false);
    listen(PlayerGameControlsEvent::ERROR, &ErrorFlyupView::show);
}

void ErrorFlyupView::show(const GameError& error) {
    using platform::Ease;
    sound_->playSound(SoundKey::DEAD_BUTTON, {.refId = "refusal"});
    // The board gives points of the stage, while this view is scaled and places its children in
    // its own units.
    const auto place = stageToLocal(error.target ? world_->feetOn(error.target->tile())
                                                 : world_->middleOf(CENTRE));
    // The last message may have faded already; the weak pointer then yields nothing or a group
    // that no longer matters.
    if (const auto last = last_.lock()) last->removeFromParent(true);
    const auto words = addGroup();
    last_ = words;
    const auto text =
        words->addText(error.error, 0, 0, {.size = 24, .color = Letters::BROWN, .width = WIDTH});
    const auto size = text->measure();
    const double width = size.width + 2 * MARGIN, height = size.height + MARGIN;
    words->addChildAt(drawer_->box("basicBox", width, height, BORDER), 0);
    text->moveTo((width - WIDTH) / 2, MARGIN / 2);
    words->setPivot(width / 2, height / 2);
    // Keeps the whole box within the screen's width: one 236 wide on a screen of 1000 has its
    // middle between 118 and 882. The inner max keeps the upper bound from falling below the
    // lower, which clamp forbids, when the box is wider than the screen.
    words->moveTo(std::clamp(place.x, width / 2, std::max(width / 2, screen().width - width / 2)),
                  place.y);
    tweener_->to(words, 1.6, {{platform::Y, place.y - 10}}, {.ease = Ease::SINE_OUT});
    tweener_->to(words, 0.6, {{platform::ALPHA, 0}},
                 {.ease = Ease::SINE_IN, .delay = 1, .onComplete = [&words = *words] {
                      words.removeFromParent(true);
                  }});
}

}  // namespace quill
