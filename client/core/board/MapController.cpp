#include "client/core/board/MapController.h"

#include <cmath>
#include <stdexcept>
#include <utility>

#include "client/core/board/WorldDisplay.h"
#include "client/framework/assets/TextureRestore.h"
#include "client/framework/display/UIScaling.h"
#include "platform/display/Display.h"
#include "platform/display/Image.h"
#include "platform/display/Texture.h"

namespace quill {

INJECTABLE(MapController)

namespace {

// How the picture lies under the board, in design points.
constexpr double SCALE = 0.568;
constexpr platform::Point OFFSET{-46, -216};

}  // namespace

void MapController::postConstruct() {
    // WorldDisplay hears it first.
    listen(UIEvent::SCALED, &MapController::draw);
    restore_->listen(TextureRestore::RESTORED, life_, this, &MapController::draw);
}

void MapController::loadMap(std::shared_ptr<platform::Texture> picture, bool disposeOld) {
    if (!picture) throw std::invalid_argument("loaded null background");
    if (picture == picture_) return;
    if (picture_ && disposeOld) picture_->dispose();
    picture_ = std::move(picture);
    draw();
}

void MapController::draw() {
    if (!picture_) return;
    platform::Image whole(picture_);
    whole.setOpaque(true);
    whole.setScaleX(scaling_->scaleX() * SCALE);
    whole.setScaleY(scaling_->scaleY() * SCALE);
    const double width = whole.width(), height = whole.height();
    // Scaled once and not in every frame, which is the half of what an empty board would cost.
    const auto scaled = display_->photograph(whole, static_cast<int>(std::ceil(width)),
                                             static_cast<int>(std::ceil(height)));
    if (!scaled) return;
    const double excess = (width - scaling_->screen().width) / 2;
    const auto ground = std::make_shared<platform::Image>(*scaled);
    ground->setOpaque(true);
    world_->setGround(ground, {OFFSET.x * scaling_->scaleX() - excess,
                               OFFSET.y * scaling_->scaleY() - height * excess / width});
}

}  // namespace quill
