#include "client/core/board/GameObject.h"

#include <algorithm>
#include <utility>

#include "client/core/board/ObjectView.h"
#include "platform/display/Container.h"
#include "platform/display/Filter.h"
#include "platform/display/Image.h"
#include "platform/display/Texture.h"

namespace quill {

namespace {

/// The parts of a figure have wide empty rims, and some of them wait unseen until it strikes.
bool isDrawnAt(const platform::DisplayObject& object, platform::Point stage) {
    if (!object.visible() || object.alpha() == 0) return false;
    if (const auto* group = dynamic_cast<const platform::Container*>(&object)) {
        return std::ranges::any_of(group->children(),
                                   [stage](const auto& part) { return isDrawnAt(*part, stage); });
    }
    const auto* image = dynamic_cast<const platform::Image*>(&object);
    if (!image || !image->texture()) return false;
    const platform::Rectangle& stored = image->texture()->region();
    const platform::Rectangle& frame = image->texture()->frame();
    const platform::Rectangle drawn{frame.x, frame.y, stored.width, stored.height};
    return drawn.contains(image->stageToLocal(stage));
}

}  // namespace

GameObject::GameObject(ObjectView& view, std::string id, platform::Point point,
                       const ObjectOptions& options)
    : refId(std::move(id)),
      view_(view),
      place_(view.toTiles(point)),
      options_(options),
      container_(std::make_shared<platform::Container>()) {
    container_->setTouchable(false);
}

GameObject::~GameObject() = default;

platform::Point GameObject::point() const { return view_.cornerOf(place_); }

void GameObject::setPoint(platform::Point point) { setPlace(view_.toTiles(point)); }

void GameObject::setPlace(platform::Point place) {
    place_ = place;
    arrange();
    send(MOVED);
}

void GameObject::setScale(double x, double y) {
    scaleX_ = x;
    scaleY_ = y;
    arrange();
    send(CHANGED);
}

void GameObject::setRotation(double radians) {
    rotation_ = radians;
    arrange();
    send(CHANGED);
}

void GameObject::setAlpha(double alpha) {
    alpha_ = alpha;
    arrange();
    send(CHANGED);
}

void GameObject::arrange() {
    // It may move on after the end of its view.
    if (left_) return;
    const platform::Point place = view_.project(point());
    const double y = place.y + options_.offsetZ;
    const bool moved = place.x != container_->x() || y != container_->y();
    container_->moveTo(place.x, y);
    container_->setAlpha(alpha_);
    if (moved) view_.sort(*this);
    if (!picture_) return;
    const platform::Point scale = view_.scaleAt(point());
    picture_->setScaleX(scaleX_ * scale.x);
    picture_->setScaleY(scaleY_ * scale.y);
    picture_->setRotation(rotation_);
}

void GameObject::setPicture(std::shared_ptr<platform::DisplayObject> picture) {
    picture_ = std::move(picture);
    showFilter(filter_);
    container_->addChild(picture_);
    arrange();
    send(CHANGED);
}

void GameObject::setFilter(std::shared_ptr<platform::Filter> filter) {
    if (filter == filter_) return;
    filter_ = std::move(filter);
    if (picture_) showFilter(filter_);
}

void GameObject::showFilter(const std::shared_ptr<platform::Filter>& filter) {
    picture_->setFilter(filter);
}

void GameObject::setEdge(std::optional<std::uint32_t> rgb, double width) {
    container_->setFilter(rgb ? std::make_shared<platform::GlowFilter>(*rgb, width) : nullptr);
}

bool GameObject::isSeenAt(platform::Point stage) const {
    return alpha_ > 0 && picture_ && isDrawnAt(*picture_, stage);
}

void GameObject::setAnimation(std::string animation) {
    if (animation == animation_) return;
    animation_ = std::move(animation);
    send(ANIMATION_CHANGED);
}

void GameObject::whenComplete(Done done) {
    if (!picture_) return done();
    waiting_.push_back(std::move(done));
}

void GameObject::tellDone() {
    // Whoever begins to wait now waits for the next end.
    for (const Done& done : std::exchange(waiting_, {})) done();
}

void GameObject::leave() {
    left_ = true;
    life_.renew();
    waiting_.clear();
    release();
    container_->removeFromParent(true);
    send(REMOVED);
}

}  // namespace quill
