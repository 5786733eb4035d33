/*
 * Moves a list by finger, mouse wheel and arrow buttons. A scroll is 0 at the first row and falls
 * to minScroll() at the last, so going on means smaller numbers. Touches, wheel and buttons leave
 * a finger position, a waiting push or a velocity with an aim; onFrame() cuts the time into equal
 * steps, and step() turns these into motion, by follow() under a finger and by coast() otherwise.
 * MouseWheelRegistration picks a single list for each turn of the wheel.
 */
#include "client/ui/list/Scroller.h"

#include <cmath>
#include <numeric>

#include "platform/app/NativeStage.h"

namespace quill {

INJECTABLE(MouseWheelRegistration)
INJECTABLE(Scroller)

namespace {

// Scrolling feels the same at any frame rate, since it goes in steps of its own.
constexpr double STEP = 1.0 / 60;
constexpr int MOST_STEPS = 6;  // after a pause, it doesn't leap
constexpr std::size_t REMEMBERED_MOVES = 4;
constexpr double RESISTANCE = 0.035;  // the part of the speed that is lost with each step
constexpr double WHEEL_RESISTANCE = 0.55;
constexpr double BUTTON_RESISTANCE = 0.2;
constexpr double BUTTON_SECONDS = 0.3;
// Speed falls to 0.8 of itself before a step adds it, so 17 steps go 0.8 + 0.64 + 0.512 and so on,
// 3.91 times the first speed. It must be worked out anew when BUTTON_RESISTANCE or BUTTON_SECONDS
// changes.
constexpr double BUTTON_PUSH = 3.91;  // the way of a push, in parts of its first speed
constexpr double ELASTICITY = 0.66;   // what is left of the way beyond an end after a step
constexpr double LEEWAY = 5;          // from an end
constexpr int QUIET_STEPS = 5;        // between two items that are made ahead

bool canBeScrolled(const Scroller& list, platform::Point place) {
    if (!list.takesTouchAt(place)) return false;
    // One hidden or untouchable ancestor stops the climb before the top, and the list gets no
    // wheel.
    const platform::DisplayObject* around = &list;
    while (around && around->visible() && around->touchable()) around = around->parent();
    return !around;
}

}  // namespace

void MouseWheelRegistration::postConstruct() {
    native_->listen(platform::StageEvent::WHEEL, life_, this, &MouseWheelRegistration::onWheel);
}

void MouseWheelRegistration::add(Scroller& list) {
    std::erase_if(lists_, [](const auto& known) { return known.expired(); });
    lists_.push_back(list.weak_from_this());
}

void MouseWheelRegistration::onWheel(const platform::Wheel& wheel) {
    std::shared_ptr<Scroller> highest;
    for (const auto& known : lists_) {
        const auto list = std::static_pointer_cast<Scroller>(known.lock());
        if (!list || !canBeScrolled(*list, {wheel.x, wheel.y})) continue;
        // At equal globalSort the list that was added later wins.
        if (!highest || list->globalSort >= highest->globalSort) highest = list;
    }
    if (highest) highest->turnWheel(wheel.delta);
}

void Scroller::postConstruct() {
    BaseCustomList::postConstruct();
    resistance_ = RESISTANCE;
    events().listen(platform::DisplayEvent::FRAME, life(), this, &Scroller::onFrame);
    wheels_->add(*this);
}

void Scroller::stopScroll() {
    x_.velocity = y_.velocity = 0;
    forgetAims();
}

void Scroller::forgetAims() {
    x_.aim.reset();
    y_.aim.reset();
}

void Scroller::letGo() {
    forgetTouch();
    touching_ = false;
    stopScroll();
}

void Scroller::resetScroll() {
    x_ = {};
    y_ = {};
    beginAnew();
}

// A push that is going on counts by its aim. With minScroll().y at -400, anything from -395 down
// is the end.
bool Scroller::isAtEnd() const { return y_.aim.value_or(y_.scroll) <= minScroll().y + LEEWAY; }

bool Scroller::hasMoreBefore() const {
    return (layout().scrollX && x_.scroll < -LEEWAY) || (layout().scrollY && y_.scroll < -LEEWAY);
}

bool Scroller::hasMoreBehind() const {
    const auto end = minScroll();
    return (layout().scrollX && x_.scroll > end.x + LEEWAY) ||
           (layout().scrollY && y_.scroll > end.y + LEEWAY);
}

void Scroller::scrollToEnd(bool glides) {
    if (glides) return push(y_, minScroll().y);
    stopScroll();
    y_.scroll = minScroll().y;
}

void Scroller::scrollToRow(int row) {
    stopScroll();
    const double middle = layout().offsetY + rowPitch() * (row + 0.5);
    // Row 10 with a pitch of 50 and no offset has its middle at 525; a height of 300 gives 150 -
    // 525 = -375. std::clamp needs minScroll() not to be above 0.
    y_.scroll = std::clamp(height() / 2 - middle, minScroll().y, 0.0);
}

double Scroller::reveal(int row) {
    const double left = layout().offsetX + columnPitch() * row;
    // The bounds put the item at the left and at the right edge. With a pitch of 100, a width of
    // 300, no offset and scroll 0, row 5 allows -500 to -300: the list glides to -300, and the
    // item's middle comes to 250.
    const double seen = std::clamp(x_.scroll, -left, width() - columnPitch() - left);
    const double scroll = std::clamp(seen, minScroll().x, 0.0);
    push(x_, scroll);
    return scroll + left + columnPitch() / 2;
}

void Scroller::setButtonScroll(int count, double rowHeight) {
    buttonCount_ = count;
    buttonRowHeight_ = rowHeight;
}

double Scroller::rowStep() const {
    return buttonRowHeight_ > 0 ? buttonRowHeight_ : rowPitch() - layout().gapY;
}

void Scroller::turnWheel(double delta) {
    // Only the sign of delta counts, and turns between two steps don't add up.
    wheel_ = delta > 0 ? mouseWheelSpeed : -mouseWheelSpeed;
    forgetAims();
}

void Scroller::touchBegin(platform::Point place) {
    if (!layout().scrollX && !layout().scrollY) return;
    x_.moves.clear();
    y_.moves.clear();
    forgetAims();
    // Both start at the same place, or the first step would jump by the way from the last touch.
    finger_ = lastFinger_ = place;
    touching_ = true;
}

void Scroller::onFrame(double seconds) {
    if (!layout().scrollX && !layout().scrollY) return;
    // After half a second's pause some 30 steps are due: six run, and the loop drops the time of
    // the others.
    time_ += seconds;
    // The last of them may miss its time by a rounding error.
    for (int steps = 0; time_ > STEP * 0.99; time_ -= STEP) {
        if (++steps <= MOST_STEPS) step();
    }
}

void Scroller::step() {
    const auto before = scroll();
    const auto minimum = minScroll();
    if (layout().scrollX) move(x_, finger_.x - lastFinger_.x, minimum.x);
    if (layout().scrollY) move(y_, finger_.y - lastFinger_.y, minimum.y);
    lastFinger_ = finger_;
    scrollTo(x_.scroll, y_.scroll);
    const bool moved = std::abs(scroll().x - before.x) + std::abs(scroll().y - before.y) > 0.5;
    if (moved) {
        quietSteps_ = QUIET_STEPS;
    } else if (quietSteps_ > 0) {
        --quietSteps_;
    } else if (buildAhead()) {
        quietSteps_ = QUIET_STEPS;
    }
}

void Scroller::move(Axis& axis, double way, double minimum) {
    touching_ ? follow(axis, way, minimum) : coast(axis, minimum);
}

void Scroller::follow(Axis& axis, double way, double minimum) {
    resistance_ = RESISTANCE;
    // Beyond an end the finger pulls half as far: from -4, a way of 10 becomes 5 and leads to 1.
    const bool beyond = way > 0 ? axis.scroll + way > 0 : axis.scroll + way < minimum;
    if (beyond) way /= 2;
    axis.scroll += way;
    axis.moves.push_back(way);
    // The mean is taken before the oldest move goes, so up to five count. It is the speed with
    // which the list coasts on.
    axis.velocity = std::accumulate(axis.moves.begin(), axis.moves.end(), 0.0) / axis.moves.size();
    if (axis.moves.size() > REMEMBERED_MOVES) axis.moves.pop_front();
}

void Scroller::coast(Axis& axis, double minimum) {
    if (wheel_ != 0) {
        // The push is used up here, so it drives one axis only.
        axis.velocity = std::exchange(wheel_, 0);
        resistance_ = WHEEL_RESISTANCE;
    }
    axis.velocity *= 1 - resistance_;
    axis.scroll += axis.velocity;
    const double end = axis.scroll > 0 ? 0 : std::max(axis.scroll, minimum);
    if (axis.scroll == end) return;
    axis.velocity *= ELASTICITY;
    axis.scroll = end + (axis.scroll - end) * ELASTICITY;
}

void Scroller::page(Axis& axis, double pitch, double size, int direction) {
    if (pitch <= 0) return;  // there was never a row
    const auto nearest = [pitch](double way) { return std::floor(way / pitch + 0.5) * pitch; };
    // Going back lines up the near edge, going on the far one. With pitch 50, size 320 and scroll
    // -95, a step on starts from 320 - 400 = -80 and aims at -130, where a row ends at the far
    // edge.
    const double from = direction > 0 ? nearest(axis.scroll) : size - nearest(size - axis.scroll);
    push(axis, from + direction * pitch * buttonCount_);
}

void Scroller::push(Axis& axis, double to) {
    resistance_ = BUTTON_RESISTANCE;
    axis.velocity = (to - axis.scroll) / BUTTON_PUSH;
    axis.aim = to;
    // Ends the timer of the push before, which would stop this one on its way.
    push_.renew();
    tweener_->after(BUTTON_SECONDS, push_, [this, &axis] {
        axis.velocity = 0;
        axis.aim.reset();
        resistance_ = RESISTANCE;
    });
}

}  // namespace quill
