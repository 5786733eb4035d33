#include "client/views/store/StoreEventView.h"

#include "client/controller/WindowController.h"
#include "client/core/servers/ServerClock.h"
#include "client/core/store/SpecialEventModel.h"
#include "client/core/store/StoreEventModel.h"
#include "client/core/store/StoreSystemEvent.h"
#include "client/framework/localization/LocalizationRepository.h"
#include "client/framework/localization/TimerDisplay.h"
#include "client/framework/sound/SoundSystem.h"
#include "client/ui/Figure.h"
#include "client/views/store/EventLooks.h"
#include "client/views/store/Performers.h"

namespace quill {

INJECTABLE(StoreEventView)

namespace {

constexpr double TEXT_X = 74;
constexpr double TEXT_WIDTH = 226;
constexpr platform::Point FIGURE{38, 54};
constexpr double FIGURE_SCALE = 0.42;

}  // namespace

void StoreEventView::postConstruct() {
    Button::postConstruct();
    addImage("storeEventBanner");
    content_ = addGroup();
    addClickCallback([this] { open(); });
    show();
}

void StoreEventView::show() {
    const double now = clock_->now();
    setVisible(false);
    showStoreEvent(now);
    if (!visible()) showSpecialEvent(now);
    tweener_->after(1, life(), [this] { show(); });
}

void StoreEventView::showStoreEvent(double now) {
    const StoreEvent* event = storeEvents_->getCurrentEvent(version_, now);
    if (!event) return;
    window_ = StoreWindows::STORE_EVENT;
    drawBanner(event->name, {.title = looks_->titleOf(*event, version_),
                             .bones = looks_->bonesOf(*event, "red"),
                             .scale = event->character_scale});
    second_->setText(timeLeft(event->getEndsTime() - now));
}

void StoreEventView::showSpecialEvent(double now) {
    const SpecialEvent* event = specialEvents_->getCurrentEvent(version_, now);
    if (!event || !event->storeHeader) return;
    window_ = StoreWindows::SPECIAL_EVENT;
    drawBanner(event->name, {.title = looks_->titleOf(*event, version_),
                             .second = looks_->subtitle(version_),
                             .bones = looks_->bonesOf(*event),
                             .scale = event->mascotScale});
}

std::string StoreEventView::timeLeft(double seconds) const {
    constexpr double DAY = 86400;
    return words_->getText(seconds < DAY ? "store.event.timerAlert" : "store.event.timer",
                           {times_->getSimpleText(seconds)});
}

void StoreEventView::drawBanner(const std::string& event, const Banner& banner) {
    constexpr double TITLE_Y = 8;
    constexpr double SECOND_Y = 32;
    setVisible(true);
    if (event == shown_) return;
    shown_ = event;
    content_->removeChildren(true);
    if (!banner.bones.empty()) {
        const double scale = FIGURE_SCALE * banner.scale;
        content_->addPart<Performers>(FIGURE.x, FIGURE.y - Figure::FOOT * scale)
            ->addFigure(banner.bones, 0, 0, scale);
    }
    const auto add = [this](const std::string& text, double y, double size) {
        auto line =
            content_->addText(text, TEXT_X, y, {.size = size, .align = platform::TextAlign::LEFT});
        sizeTextToFit(*line, TEXT_WIDTH);
        return line;
    };
    add(banner.title, TITLE_Y, 22);
    second_ = add(banner.second, SECOND_Y, 16);
}

void StoreEventView::open() {
    sound_->playSound(ClickSounds::NAVIGATE);
    windows_->showWindow(window_);
}

}  // namespace quill
