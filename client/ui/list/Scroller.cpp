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
constexpr double SETTLE_RESISTANCE = 0.1;
constexpr double ELASTICITY = 0.66;  // what is left of the way beyond an end after a step
constexpr double LEEWAY = 5;         // from an end
constexpr int QUIET_STEPS = 5;       // between two items that are made ahead

double nearest(double way, double pitch) {
    if (pitch <= 0) return way;  // there was never a row
    return std::floor(way / pitch + 0.5) * pitch;
}

bool canBeScrolled(const Scroller& list, platform::Point place) {
    if (!list.takesTouchAt(place)) return false;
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

void Scroller::stopScroll() { x_.velocity = y_.velocity = 0; }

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

bool Scroller::isAtEnd() const { return y_.scroll <= minScroll().y + LEEWAY; }

bool Scroller::hasMoreBefore() const {
    return (layout().scrollX && x_.scroll < -LEEWAY) || (layout().scrollY && y_.scroll < -LEEWAY);
}

bool Scroller::hasMoreBehind() const {
    const auto end = minScroll();
    return (layout().scrollX && x_.scroll > end.x + LEEWAY) ||
           (layout().scrollY && y_.scroll > end.y + LEEWAY);
}

void Scroller::scrollToEnd(bool glides) {
    if (glides) return push(y_, minScroll().y, BUTTON_RESISTANCE);
    stopScroll();
    y_.scroll = minScroll().y;
}

void Scroller::scrollToRow(int row) {
    stopScroll();
    const double middle = layout().offsetY + rowPitch() * (row + 0.5);
    y_.scroll = std::clamp(height() / 2 - middle, minScroll().y, 0.0);
}

double Scroller::reveal(int row) {
    const double left = layout().offsetX + columnPitch() * row;
    const double seen = std::clamp(rest(x_), -left, width() - columnPitch() - left);
    const double scroll = std::clamp(seen, minScroll().x, 0.0);
    push(x_, scroll, BUTTON_RESISTANCE);
    return scroll + left + columnPitch() / 2;
}

void Scroller::setButtonScroll(int count, double rowHeight) {
    buttonCount_ = count;
    buttonRowHeight_ = rowHeight;
}

double Scroller::rowStep() const { return buttonRowHeight_ > 0 ? buttonRowHeight_ : rowPitch(); }

void Scroller::turnWheel(double delta) { wheel_ = std::clamp(wheel_ + delta, -1.0, 1.0); }

void Scroller::touchBegin(platform::Point place) {
    if (!layout().scrollX && !layout().scrollY) return;
    x_.moves.clear();
    y_.moves.clear();
    finger_ = lastFinger_ = place;
    touching_ = true;
}

void Scroller::onFrame(double seconds) {
    if (!layout().scrollX && !layout().scrollY) return;
    time_ += seconds;
    // The last of them may miss its time by a rounding error.
    for (int steps = 0; time_ > STEP * 0.99; time_ -= STEP) {
        if (++steps <= MOST_STEPS) step();
    }
}

void Scroller::step() {
    const auto before = scroll();
    const auto minimum = minScroll();
    if (!touching_) {
        if (wheel_ != 0) roll();
        if (layout().scrollX) settle(minimum.x);
    }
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
    const bool beyond = way > 0 ? axis.scroll + way > 0 : axis.scroll + way < minimum;
    if (beyond) way /= 2;
    axis.scroll += way;
    axis.moves.push_back(way);
    axis.velocity = std::accumulate(axis.moves.begin(), axis.moves.end(), 0.0) / axis.moves.size();
    if (axis.moves.size() > REMEMBERED_MOVES) axis.moves.pop_front();
}

void Scroller::coast(Axis& axis, double minimum) {
    axis.velocity *= 1 - resistance_;
    axis.scroll += axis.velocity;
    const double end = axis.scroll > 0 ? 0 : std::max(axis.scroll, minimum);
    if (axis.scroll == end) return;
    axis.velocity *= ELASTICITY;
    axis.scroll = end + (axis.scroll - end) * ELASTICITY;
}

double Scroller::rest(const Axis& axis) const {
    return axis.scroll + axis.velocity * (1 - resistance_) / resistance_;
}

void Scroller::push(Axis& axis, double to, double resistance) {
    resistance_ = resistance;
    axis.velocity = (to - axis.scroll) * resistance / (1 - resistance);
}

void Scroller::page(Axis& axis, double minimum, double pitch, double count) {
    const double from = std::clamp(rest(axis), minimum, 0.0);
    const double whole =
        count > 0 ? nearest(from, pitch) : minimum + nearest(from - minimum, pitch);
    push(axis, std::clamp(whole + count * pitch, minimum, 0.0), BUTTON_RESISTANCE);
}

void Scroller::roll() {
    if (!layout().scrollX) {
        y_.velocity = std::exchange(wheel_, 0) * mouseWheelSpeed;
        resistance_ = WHEEL_RESISTANCE;
    } else if (std::abs(wheel_) == 1) {
        page(x_, minScroll().x, columnPitch(), std::exchange(wheel_, 0));
        push(x_, rest(x_), WHEEL_RESISTANCE);
    }
}

void Scroller::settle(double minimum) {
    const double free = rest(x_);
    // Beyond an end it springs back by itself.
    if (free > 0 || free < minimum) return;
    const double first = nearest(free, columnPitch());
    const double last = minimum + nearest(free - minimum, columnPitch());
    const double to = std::abs(first - free) < std::abs(last - free) ? first : last;
    const bool isSlow = std::abs(to - free) > std::abs(free - x_.scroll);
    push(x_, to, isSlow ? SETTLE_RESISTANCE : resistance_);
}

}  // namespace quill
