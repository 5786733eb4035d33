/*
 * Keeps the place, look and events of an object in the tree. Setters of place and look store a
 * value and mark the scene as changed; scale and rotation also go through turn(), which keeps four
 * matrix parts ready for toParent(). toStage() multiplies such matrices up the parents. Seldom
 * used fields and the event dispatcher are made on first need. tellMove() and enter() bring an
 * object on or off a scene and keep up Scene::listened, the list by which Scene::frame() tells
 * FRAME.
 */
#include "platform/display/DisplayObject.h"

#include <algorithm>
#include <cmath>
#include <utility>

#include "platform/display/Container.h"
#include "platform/display/Filter.h"
#include "platform/display/Rare.h"
#include "platform/display/Scene.h"

namespace platform {

DisplayObject::DisplayObject() = default;
DisplayObject::~DisplayObject() = default;

void DisplayObject::changed() {
    if (scene_) scene_->changed = true;
}

// Many follow something else in each frame, which mostly stands still.

void DisplayObject::setX(double x) {
    if (std::exchange(x_, x) != x) changed();
}

void DisplayObject::setY(double y) {
    if (std::exchange(y_, y) != y) changed();
}

void DisplayObject::setPivotX(double x) {
    pivotX_ = x;
    changed();
}

void DisplayObject::setPivotY(double y) {
    pivotY_ = y;
    changed();
}

void DisplayObject::setScaleX(double scale) {
    if (std::exchange(scaleX_, scale) != scale) turn();
}

void DisplayObject::setScaleY(double scale) {
    if (std::exchange(scaleY_, scale) != scale) turn();
}

void DisplayObject::setRotation(double radians) {
    rotation_ = radians;
    turn();
}

// The columns say where the own axes go. A quarter turn with scaleX 2 and scaleY 3 gives a 0, b 2,
// c -3, d 0: the own x axis then points down the screen at double length.
void DisplayObject::turn() {
    const Turn turn = turnBy(rotation_);
    a_ = turn.cosine * scaleX_;
    b_ = turn.sine * scaleX_;
    c_ = -turn.sine * scaleY_;
    d_ = turn.cosine * scaleY_;
    stance_ = stanceOf({a_, b_, c_, d_, 0, 0});
    changed();
}

void DisplayObject::setAlpha(double alpha) {
    alpha_ = alpha;
    changed();
}

void DisplayObject::setVisible(bool visible) {
    // Many look each moment whether something is to be seen.
    if (std::exchange(visible_, visible) != visible) changed();
}

void DisplayObject::setTouchable(bool touchable) {
    touchable_ = touchable;
    changed();  // for a mouse that rests on it
}

// Goes through the virtual setters, so that overrides take part.
void DisplayObject::moveTo(double x, double y) {
    setX(x);
    setY(y);
}

void DisplayObject::setScale(double scale) {
    setScaleX(scale);
    setScaleY(scale);
}

void DisplayObject::setPivot(double x, double y) {
    setPivotX(x);
    setPivotY(y);
}

// Rotation counts: content of 100 by 50, turned by a quarter, is 50 wide at scale 1.
double DisplayObject::width() const { return boundsOf(toParent(), shownBounds()).width; }
double DisplayObject::height() const { return boundsOf(toParent(), shownBounds()).height; }

// Unrotated, c_ is 0 and only the content counts: 50 units set to a width of 100 give scaleX 2,
// whatever it was before, so mirroring is lost. Empty content keeps its scale, since there is
// nothing to divide by.
void DisplayObject::setWidth(double width) {
    const Rectangle bounds = shownBounds();
    const Turn turn = turnBy(rotation_);
    const double unscaled = std::abs(turn.cosine) * bounds.width + std::abs(c_) * bounds.height;
    if (unscaled > 0) setScaleX(width / unscaled);
}

void DisplayObject::setHeight(double height) {
    const Rectangle bounds = shownBounds();
    const Turn turn = turnBy(rotation_);
    const double unscaled = std::abs(b_) * bounds.width + std::abs(turn.cosine) * bounds.height;
    if (unscaled > 0) setScaleY(height / unscaled);
}

Rectangle DisplayObject::shownBounds() const {
    const Rectangle bounds = contentBounds();
    return clip() ? intersect(bounds, *clip()) : bounds;
}

// Goes up to the stage's units and down into the other object's, so both need the same topmost
// parent.
Rectangle DisplayObject::boundsIn(const DisplayObject* space) const {
    const Matrix toSpace = space ? space->toStage().inverse() * toStage() : toStage();
    return boundsOf(toSpace, shownBounds());
}

// Turned, slanted or mirrored gives 0. UNSCALED comes only together with UPRIGHT: scale 1 sets
// both bits, scale 2 only UPRIGHT.
unsigned char DisplayObject::stanceOf(const Matrix& m) {
    const bool upright = m.b == 0 && m.c == 0 && m.a > 0 && m.d > 0;
    return upright ? UPRIGHT | (m.a == 1 && m.d == 1 ? UNSCALED : 0) : 0;
}

// The shift makes the pivot land on (x, y): with x 100, pivotX 10 and scaleX 2, unrotated, it is
// 80, and own 10 goes to 2 * 10 + 80 = 100. A matrix from placeBy() wins over all of these.
Matrix DisplayObject::toParent() const {
    if (rare_ && rare_->matrix) return *rare_->matrix;
    return {a_, b_, c_, d_, x_ - a_ * pivotX_ - c_ * pivotY_, y_ - b_ * pivotX_ - d_ * pivotY_};
}

void DisplayObject::placeBy(const Matrix& matrix) {
    rare().matrix = matrix;
    changed();
}

Matrix DisplayObject::toStage() const {
    Matrix matrix = toParent();
    // The parent's matrix stands on the left because the inner one must act first.
    for (const DisplayObject* up = parent_; up; up = up->parent_) matrix = up->toParent() * matrix;
    return matrix;
}

bool DisplayObject::isOnStage() const { return scene_ != nullptr; }

void DisplayObject::removeFromParent(bool dispose) {
    if (parent_) parent_->removeChild(*this, dispose);
}

bool DisplayObject::takesTouchAt(Point local) const {
    return visible_ && touchable_ && (!clip() || clip()->contains(local));
}

DisplayObject* DisplayObject::hitTest(Point local) {
    return takesTouchAt(local) && contentBounds().contains(local) ? this : nullptr;
}

DisplayObject::Rare& DisplayObject::rare() const {
    if (!rare_) rare_ = std::make_unique<Rare>();
    return *rare_;
}

// Reading must not create Rare, so objects without it share one empty value.
const std::optional<Rectangle>& DisplayObject::clip() const {
    static const std::optional<Rectangle> none;
    return rare_ ? rare_->clip : none;
}

void DisplayObject::setClip(std::optional<Rectangle> clip) {
    rare().clip = clip;
    changed();
}

const std::shared_ptr<Filter>& DisplayObject::filter() const {
    static const std::shared_ptr<Filter> none;
    return rare_ ? rare_->filter : none;
}

void DisplayObject::setFilter(std::shared_ptr<Filter> filter) {
    // Taking away a filter from an object without Rare needs no Rare.
    if (filter || rare_) {
        rare().filter = std::move(filter);
        rare().filtered = nullptr;
    }
    changed();
}

const std::string& DisplayObject::name() const {
    static const std::string none;
    return rare_ ? rare_->name : none;
}

void DisplayObject::setName(std::string name) { rare().name = std::move(name); }

void DisplayObject::dispose() {
    disposed_ = true;
    events_.reset();
    // life() creates Rare, so without it nobody has asked for a lifetime to renew.
    if (rare_) rare_->life.renew();
    changed();
}

const Lifetime& DisplayObject::life() const { return rare().life; }

EventDispatcher& DisplayObject::events() {
    if (!events_) {
        events_ = std::make_unique<EventDispatcher>();
        // An object that is off the display is listed later, by enter().
        if (scene_) listInScene();
    }
    return *events_;
}

// Needs a scene. A second entry would tell FRAME twice in one frame.
void DisplayObject::listInScene() {
    auto& list = scene_->listened;
    if (std::find(list.begin(), list.end(), this) == list.end()) list.push_back(this);
}

void DisplayObject::enter(Scene* scene, Objects& listeners) {
    if (events_) {
        // Only blanks the entry: Scene::frame() may be walking the list by index, and erasing here
        // would make it skip an object.
        if (scene_) std::replace(scene_->listened.begin(), scene_->listened.end(), this, {});
        const auto& event = scene ? DisplayEvent::ADDED_TO_STAGE : DisplayEvent::REMOVED_FROM_STAGE;
        if (hasListener(event)) listeners.push_back(shared_from_this());
    }
    scene_ = scene;
    if (scene && events_) listInScene();
}

// Listeners run only after enter() is through, so they meet the new state. The shared pointers
// keep the objects alive while listeners change the tree. A move within the same scene tells
// nothing.
void DisplayObject::tellMove(Scene* scene) {
    if (scene == scene_) return;
    Objects listeners;
    enter(scene, listeners);
    for (const auto& object : listeners) {
        // An earlier listener may have moved it again.
        if (object->scene_ != scene) continue;
        object->tell(scene ? DisplayEvent::ADDED_TO_STAGE : DisplayEvent::REMOVED_FROM_STAGE);
    }
}

// Goes by index, as listeners may add entries and so move the vector's storage. If the first of
// three objects takes the second off the display, that entry turns null and the third is still
// told.
void Scene::frame(double seconds) {
    // Who comes during this loop hears the next frame.
    for (std::size_t i = 0, count = listened.size(); i < count; ++i) {
        if (listened[i]) listened[i]->tell(DisplayEvent::FRAME, seconds);
    }
    std::erase(listened, nullptr);
}

}  // namespace platform
