#include "client/views/match/CenterFlyupView.h"

#include <algorithm>

#include "client/controller/ViewController.h"
#include "client/framework/sound/SoundSystem.h"
#include "client/ui/Group.h"
#include "platform/display/Scale.h"
#include "rules/play/show/PlayerGameControlsEvent.h"

namespace quill {

INJECTABLE(CenterFlyupView)

namespace {

using platform::Ease;

/// How an announcement comes and goes; times in seconds from its beginning.
struct Style {
    std::string_view name;
    const char* sound;
    double fadeIn;
    double fromScale;  // 1: it comes in its own size
    Ease scaleEase;
    double end;
    double fadeOut;
};

constexpr Style STYLES[] = {
    {"fade", "Sound_Turn_Warning", 0.5, 1, Ease::QUAD_IN, 1.5, 0.35},
    {"intro", "Sound_Sudden_Death", 0.15, 5, Ease::QUAD_IN, 2.5, 0.1},
    {"exciting", "Sound_Sudden_Death", 0.15, 0.05, Ease::QUAD_OUT, 1.5, 0.1},
    {"", "Sound_Sudden_Death", 0.15, 5, Ease::QUAD_IN, 1.5, 0.1},
};
constexpr double SCALING = 0.3;

// The part of the ribbon on which one writes, and where its middle lies.
constexpr double FACE = 0.72;
constexpr double RIBBON_SCALE = 0.8;
constexpr double RISE = -9;

const Style& styleOf(std::string_view name) {
    const auto* const style = std::ranges::find(STYLES, name, &Style::name);
    return style == std::end(STYLES) ? STYLES[std::size(STYLES) - 1] : *style;
}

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
    words->addLabel(flyup.text, 0, RISE, {.size = 48, .widest = ribbon->width() * FACE});
    tweener_->from(words, style.fadeIn, {{platform::ALPHA, 0}});
    if (style.fromScale != 1) {
        tweener_->from(words, SCALING, {{platform::SCALE, style.fromScale}},
                       {.ease = style.scaleEase});
    }
    tweener_->to(words, style.fadeOut, {{platform::ALPHA, 0}},
                 {.ease = Ease::SINE_IN, .delay = style.end, .onComplete = [&words = *words] {
                      words.removeFromParent(true);
                  }});
}

}  // namespace quill
