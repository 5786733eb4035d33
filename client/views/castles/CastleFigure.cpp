#include "client/views/castles/CastleFigure.h"

#include <utility>

#include "client/core/castles/CustomCastlesModel.h"
#include "client/core/looks/ObjectSpriteRepository.h"
#include "client/framework/assets/BoneAssetLoader.h"
#include "platform/display/AnimationClock.h"
#include "platform/display/Display.h"
#include "platform/skeleton/Armature.h"

namespace quill {

INJECTABLE(CastleFigure)

void CastleFigure::show(const std::string& name) {
    const std::string castle = name.empty() ? CustomCastle::NEUTRAL : name;
    if (castle == castle_) return;
    castle_ = castle;
    const std::string skeleton = sprites_->getSprite("castle-" + castle, "blue")->boneAnimation;
    bones_->preload(skeleton, life().guard([this, castle, skeleton] {
        if (castle == castle_) appear(skeleton);
    }));
}

void CastleFigure::appear(const std::string& skeleton) {
    auto figure = bones_->createAnimation(skeleton);
    if (!figure) {
        if (castle_ != CustomCastle::NEUTRAL) show(CustomCastle::NEUTRAL);
        return;
    }
    remove();
    figure_ = std::move(figure);
    add(figure_->display());
    display_->animations().add(figure_);
    figure_->play();
}

void CastleFigure::remove() {
    if (!figure_) return;
    display_->animations().remove(*figure_);
    std::exchange(figure_, nullptr)->dispose();
}

void CastleFigure::dispose() {
    if (!disposed()) remove();
    Panel::dispose();
}

}  // namespace quill
