#include "client/ui/Figure.h"

#include "client/framework/assets/BoneAssetLoader.h"
#include "platform/display/Display.h"
#include "platform/skeleton/Armature.h"

namespace quill {

INJECTABLE(Figure)

void Figure::postConstruct() {
    events().listen(platform::DisplayEvent::ADDED_TO_STAGE, life(), this, &Figure::breathe);
    events().listen(platform::DisplayEvent::REMOVED_FROM_STAGE, life(), this, &Figure::breathe);
    if (!first_.empty()) show(first_);
}

void Figure::show(const std::string& bones) {
    if (bones == bones_) return;
    if (!bones_.empty()) loader_->removeReference(bones_);
    bones_ = bones;
    if (bones_.empty()) return;
    loader_->addReference(bones_);
    loader_->preload(bones_, life().guard([this, bones] {
        if (bones == bones_) appear(bones);
    }));
}

void Figure::setPace(platform::Pace pace) {
    pace_ = pace;
    breathe();
}

void Figure::appear(const std::string& bones) {
    const auto figure = loader_->createAnimation(bones);
    if (!figure) return;
    const auto last = std::exchange(armature_, figure);
    if (last) {
        display_->animations().remove(*last);
        last->dispose();
    }
    addChild(armature_->display());
    armature_->play();
    breathe();
}

void Figure::breathe() {
    if (!armature_) return;
    display_->animations().remove(*armature_);
    if (isOnStage()) display_->animations().add(armature_, pace_);
}

void Figure::dispose() {
    if (disposed()) return;
    show({});
    if (armature_) {
        display_->animations().remove(*armature_);
        std::exchange(armature_, nullptr)->dispose();
    }
    Group::dispose();
}

}  // namespace quill
