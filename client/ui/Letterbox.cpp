#include "client/ui/Letterbox.h"

#include "base/FastEventBus.h"
#include "client/framework/display/DisplayControl.h"
#include "client/framework/display/UIScaling.h"
#include "platform/display/Image.h"

namespace quill {

INJECTABLE(Letterbox)

void Letterbox::postConstruct() {
    setName("letterbox");
    setVisible(false);
    fastBus_->listen(UIEvent::SCALED, busLife_, this, &Letterbox::updateLetterbox);
    events().listen(platform::DisplayEvent::ADDED_TO_STAGE, busLife_, this,
                    &Letterbox::updateLetterbox);
}

void Letterbox::updateLetterbox() {
    if (!isOnStage() || !displayControl_->isStarted()) return;
    removeChildren(true);
    const auto& screen = scaling_->screen();
    const double width = screen.width + 2 * screen.x;
    const double height = screen.height + 2 * screen.y;
    // The screen may end within a pixel, which the bars cover whole.
    constexpr double SEAM = 1;
    if (screen.y > 0) {
        addBar(0, 0, width, screen.y + SEAM);
        addBar(0, height - screen.y - SEAM, width, screen.y + SEAM);
    }
    if (screen.x > 0) {
        addBar(0, 0, screen.x + SEAM, height);
        addBar(width - screen.x - SEAM, 0, screen.x + SEAM, height);
    }
    setVisible(true);
}

void Letterbox::addBar(double x, double y, double width, double height) {
    const auto bar = std::make_shared<platform::Quad>(width, height, 0x000000);
    bar->moveTo(x, y);
    addChild(bar);
}

}  // namespace quill
