#include "platform/display/Container.h"

#include <algorithm>
#include <cassert>

#include "platform/display/Painter.h"

namespace platform {

Container::Container() = default;

Container::~Container() {
    for (const auto& child : children_) {
        child->parent_ = nullptr;
        Objects unheard;
        if (child->scene_) child->enter(nullptr, unheard);
    }
}

void Container::addChild(std::shared_ptr<DisplayObject> child) {
    addChildAt(std::move(child), count());
}

void Container::addChildAt(std::shared_ptr<DisplayObject> child, int index) {
    assert(child && child.get() != this);
    if (child->parent_ == this) return setIndex(*child, index);
    if (child->parent_) child->parent_->removeChild(*child);
    DisplayObject& added = *child;
    children_.insert(children_.begin() + std::clamp(index, 0, count()), std::move(child));
    added.parent_ = this;
    changed();
    added.tellMove(scene_);
}

void Container::removeChild(DisplayObject& child, bool dispose) {
    const int index = indexOf(child);
    if (index < 0) return;
    const auto alive = children_[index];
    children_.erase(children_.begin() + index);
    child.parent_ = nullptr;
    changed();
    child.tellMove(nullptr);
    if (dispose) child.dispose();
}

void Container::removeChildren(bool dispose) {
    const auto all = children_;
    for (const auto& child : all) removeChild(*child, dispose);
}

int Container::indexOf(const DisplayObject& child) const {
    if (child.parent_ != this) return -1;
    const auto found = std::find_if(children_.begin(), children_.end(),
                                    [&](const auto& other) { return other.get() == &child; });
    return static_cast<int>(found - children_.begin());
}

void Container::setIndex(DisplayObject& child, int index) {
    const int from = indexOf(child);
    if (from < 0) return;
    const auto begin = children_.begin();
    const int to = std::clamp(index, 0, count() - 1);
    if (from < to) std::rotate(begin + from, begin + from + 1, begin + to + 1);
    if (from > to) std::rotate(begin + to, begin + from, begin + from + 1);
    changed();
}

bool Container::contains(const DisplayObject* object) const {
    while (object && object != this) object = object->parent_;
    return object != nullptr;
}

void Container::sortChildren(
    const std::function<bool(const DisplayObject&, const DisplayObject&)>& before) {
    std::stable_sort(children_.begin(), children_.end(),
                     [&](const auto& a, const auto& b) { return before(*a, *b); });
    changed();
}

Rectangle Container::contentBounds() const {
    Rectangle bounds;
    for (const auto& child : children_) {
        bounds = unite(bounds, boundsOf(child->toParent(), child->shownBounds()));
    }
    return bounds;
}

DisplayObject* Container::hitTest(Point local) {
    if (!takesTouchAt(local)) return nullptr;
    for (auto child = children_.rbegin(); child != children_.rend(); ++child) {
        const Matrix matrix = (*child)->toParent();
        if (matrix.a * matrix.d == matrix.b * matrix.c) continue;  // flat, so nothing is seen of it
        const Point inChild = matrix.inverse().apply(local);
        if (!(*child)->takesTouchAt(inChild)) continue;
        if (DisplayObject* hit = (*child)->hitTest(inChild)) return hit;
    }
    return nullptr;
}

void Container::draw(Painter& painter) {
    // Objects lie scattered in memory; asking for the next ones early hides the way there.
    constexpr std::size_t AHEAD = 4;
    const std::size_t count = children_.size();
    for (std::size_t i = 0; i < count; ++i) {
        if (i + AHEAD < count) {
            const auto* next = reinterpret_cast<const char*>(children_[i + AHEAD].get());
            __builtin_prefetch(next);
            __builtin_prefetch(next + 64);
            __builtin_prefetch(next + 128);
        }
        painter.object(*children_[i]);
    }
}

void Container::dispose() {
    removeChildren(true);
    DisplayObject::dispose();
}

void Container::enter(Scene* scene, Objects& listeners) {
    DisplayObject::enter(scene, listeners);
    for (const auto& child : children_) child->enter(scene, listeners);
}

}  // namespace platform
