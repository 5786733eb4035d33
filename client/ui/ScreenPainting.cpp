#include "client/ui/ScreenPainting.h"

#include <cmath>

#include "client/framework/assets/TextureRestore.h"
#include "client/framework/display/UIScaling.h"
#include "platform/display/Container.h"
#include "platform/display/Texture.h"

namespace quill {

INJECTABLE(ScreenPainting)

ScreenPainting::ScreenPainting(Paint paint) : Image(nullptr), paint_(std::move(paint)) {
    setOpaque(true);
}

void ScreenPainting::postConstruct() {
    events().listen(platform::DisplayEvent::ADDED_TO_STAGE, life(), this, &ScreenPainting::fit);
    fastBus_->listen(UIEvent::SCALED, life(), this, &ScreenPainting::fit);
    restore_->listen(TextureRestore::RESTORED, life(), this, &ScreenPainting::repaint);
}

void ScreenPainting::fit() {
    if (!isOnStage()) return;
    const auto& screen = scaling_->screen();
    const platform::Point corner{std::floor(screen.x), std::floor(screen.y)};
    const platform::Rectangle pixels{corner.x, corner.y,
                                     std::ceil(screen.x + screen.width) - corner.x,
                                     std::ceil(screen.y + screen.height) - corner.y};
    if (pixels != painted_) {
        painted_ = pixels;
        repaint();
    }
    const platform::Matrix around = parent()->toStage();
    const auto place = parent()->stageToLocal(corner);
    moveTo(place.x, place.y);
    setScaleX(1 / around.a);
    setScaleY(1 / around.d);
}

bool ScreenPainting::repaint() {
    if (painted_.isEmpty()) return false;
    const Painted picture = paint_({painted_.x, painted_.y}, static_cast<int>(painted_.width),
                                   static_cast<int>(painted_.height));
    if (picture) setTexture(*picture);
    return bool(picture);
}

}  // namespace quill
