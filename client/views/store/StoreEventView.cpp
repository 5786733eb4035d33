#include "client/views/store/StoreEventView.h"

#include "client/controller/WindowController.h"
#include "client/framework/sound/SoundSystem.h"
#include "client/ui/Figure.h"
#include "client/views/store/Performers.h"
#include "platform/tween/Tweener.h"

namespace quill {

INJECTABLE(StoreEventView)

void StoreEventView::postConstruct() {
    Button::postConstruct();
    addImage("storeEventBanner");
    content_ = addGroup();
    addClickCallback([this] {
        sound_->playSound(ClickSounds::NAVIGATE);
        windows_->showWindow(window_);
    });
    show();
}

void StoreEventView::show() {
    const auto banner = looks_->banner(version_);
    setVisible(banner.has_value());
    if (banner) fill(*banner);
    tweener_->after(1, life(), [this] { show(); });
}

void StoreEventView::fill(const EventLooks::Banner& banner) {
    constexpr platform::Point FIGURE{38, 54};
    constexpr double TEXT_X = 74;
    window_ = banner.window;
    if (std::exchange(shown_, banner.event) != banner.event) {
        content_->removeChildren(true);
        if (!banner.bones.empty()) {
            const double scale = 0.42 * banner.scale;
            content_->addPart<Performers>(FIGURE.x, FIGURE.y - Figure::FOOT * scale)
                ->addFigure(banner.bones, 0, 0, scale)
                ->setPace(platform::Pace::CALM);
        }
        TextStyle style{.size = 22, .align = platform::TextAlign::LEFT, .widest = 226};
        content_->addText(banner.title, TEXT_X, 8, style);
        style.size = 16;
        second_ = content_->addText({}, TEXT_X, 32, style);
    }
    second_->setText(banner.second);
}

}  // namespace quill
