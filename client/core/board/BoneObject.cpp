#include "client/core/board/BoneObject.h"

#include <functional>
#include <utility>

#include "client/core/board/ObjectView.h"
#include "platform/display/AnimationClock.h"
#include "platform/display/Container.h"
#include "platform/display/Filter.h"
#include "platform/skeleton/Armature.h"
#include "platform/tween/NextFrame.h"
#include "platform/tween/Tweener.h"

namespace quill {

namespace {

constexpr double LONGEST_PHASE = 1.7;  // seconds, about as long as figures breathe
// Short enough for the first moment of a blow, long enough for limbs not to jump.
constexpr double BLENDING = 0.08;

}  // namespace

BoneObject::BoneObject(ObjectView& view, std::string id, platform::Point point,
                       const ObjectOptions& options, std::string skeletonName, std::string clip)
    : GameObject(view, std::move(id), point, options),
      skeleton(std::move(skeletonName)),
      first_(std::move(clip)) {
    setAnimation(first_);
    container()->setFilter(std::make_shared<platform::FlatFilter>());
}

double BoneObject::phase() const {
    return static_cast<double>(std::hash<std::string>()(refId) % 1000) / 1000 * LONGEST_PHASE;
}

void BoneObject::show(std::shared_ptr<platform::Armature> armature) {
    armature_ = std::move(armature);
    const auto& figure = armature_->display();
    figure->setPivot(-options().offset.x, -options().offset.y);
    armature_->play(first_);
    if (first_ == "idle") armature_->advance(phase());
    if (animation() != first_) armature_->play(animation());
    armature_->setBlending(BLENDING);
    armature_->listen(platform::Armature::COMPLETE, life_, [this] { onComplete(); });
    armature_->setEdge(edge_, edgeWidth_);
    view_.clock().add(armature_);
    setPicture(figure);
}

void BoneObject::release() {
    if (!armature_) return;
    view_.clock().remove(*armature_);
    armature_->dispose();
}

void BoneObject::showFilter(const std::shared_ptr<platform::Filter>& filter) {
    armature_->setFilter(filter);
}

bool BoneObject::has(const std::string& clip) const { return armature_ && armature_->has(clip); }

void BoneObject::playOnce(const std::string& clip, Done done) {
    if (!has(clip)) return done ? done() : void();
    waiting_.push_back(done ? std::move(done) : [] {});
    loop(clip);
}

void BoneObject::loop(const std::string& clip) {
    if (clip == animation()) return;
    if (armature_) armature_->play(clip);
    setAnimation(clip);
}

void BoneObject::onComplete() {
    if (!waiting_.empty()) {
        view_.tweener().after(platform::NEXT_FRAME, life_, this, &BoneObject::finish, animation(),
                              std::exchange(waiting_, {}));
    } else if (resting_ && animation() == first_) {
        armature_->stop();
    }
}

void BoneObject::finish(const std::string& clip, const std::vector<Done>& done) {
    // A figure that was hit may have begun to fall meanwhile.
    if (clip == animation()) loopDefault();
    for (const Done& function : done) function();
}

void BoneObject::setEdge(std::optional<std::uint32_t> rgb, double width) {
    if (rgb == edge_ && width == edgeWidth_) return;
    edge_ = rgb;
    edgeWidth_ = width;
    // Also of a figure that hides.
    container()->setFilter(std::make_shared<platform::FlatFilter>(edge_));
    if (armature_) armature_->setEdge(edge_, edgeWidth_);
}

void BoneObject::setResting(bool resting) {
    resting_ = resting;
    if (resting || !armature_ || armature_->isPlaying()) return;
    view_.tweener().after(phase(), life_, [this] {
        if (!resting_ && !armature_->isPlaying() && animation() == first_) armature_->play(first_);
    });
}

}  // namespace quill
