#pragma once

#include <deque>
#include <memory>
#include <optional>
#include <vector>

#include "base/Inject.h"
#include "client/ui/list/BaseCustomList.h"
#include "platform/events/Lifetime.h"

namespace platform {
class DisplayObject;
class NativeStage;
struct Wheel;
}  // namespace platform

namespace quill {

class Scroller;

/// Gives the mouse wheel to the list under the pointer.
class MouseWheelRegistration {
public:
    void postConstruct();

    /// Until the list dies.
    void add(Scroller& list);

private:
    void onWheel(const platform::Wheel& wheel);

    Inject<platform::NativeStage> native_;
    std::vector<std::weak_ptr<platform::DisplayObject>> lists_;
    platform::Lifetime life_;
};

/// A list that is drawn along by a finger, coasts on when it is let go, and springs back beyond its
/// ends.
class Scroller : public BaseCustomList {
public:
    void postConstruct();

    /// Stands still where it is.
    void stopScroll();
    /// The touch that is going on neither selects nor moves anything any more.
    void letGo();
    /// Back to the first row, for new data.
    void resetScroll();
    platform::Point scroll() const { return {x_.scroll, y_.scroll}; }
    /// Whether one sees the last row, or will when the list has stopped gliding there.
    bool isAtEnd() const;
    /// Whether there is more before what one sees, or behind it, where the list moves.
    bool hasMoreBefore() const;
    bool hasMoreBehind() const;
    /// Shows the last row, at once or gliding there.
    void scrollToEnd(bool glides);
    /// In a list of one column: the row is in the middle at once, as far as the ends allow.
    void scrollToRow(int row);
    /// In a list of one line: glides until the item of the row is seen whole, and says how far from
    /// the left edge its middle will be.
    double reveal(int row);

    // One step for arrow buttons beside the list.
    void buttonLeft() { page(x_, columnPitch(), width(), 1); }
    void buttonRight() { page(x_, columnPitch(), width(), -1); }
    void buttonUp() { page(y_, rowStep(), height(), 1); }
    void buttonDown() { page(y_, rowStep(), height(), -1); }
    /// Rows or columns for each step, and their height where it isn't that of a row.
    void setButtonScroll(int count, double rowHeight = 0);

    /// Among lists that lie over each other, the highest one hears the wheel.
    int globalSort = 0;
    /// Design units for a notch of the mouse wheel.
    double mouseWheelSpeed = 140;
    void turnWheel(double delta);

protected:
    void touchBegin(platform::Point place) override;
    void touchMove(platform::Point place) override { finger_ = place; }
    void touchEnd() override { touching_ = false; }

private:
    struct Axis {
        double scroll = 0;
        double velocity = 0;        // design units for each step
        std::deque<double> moves;   // the last ones of the finger
        std::optional<double> aim;  // of a push that is going on
    };

    void onFrame(double seconds);
    void step();
    void move(Axis& axis, double finger, double minimum);
    void follow(Axis& axis, double way, double minimum);
    void coast(Axis& axis, double minimum);
    void page(Axis& axis, double pitch, double size, int direction);
    void push(Axis& axis, double to);
    /// The player has taken over.
    void forgetAims();
    double rowStep() const;

    Inject<MouseWheelRegistration> wheels_;

    Axis x_;
    Axis y_;
    bool touching_ = false;
    platform::Point finger_;
    platform::Point lastFinger_;
    double resistance_ = 0;
    double wheel_ = 0;  // a push that waits for the next step
    double time_ = 0;
    int quietSteps_ = 0;
    int buttonCount_ = 1;
    double buttonRowHeight_ = 0;
    platform::Lifetime push_;
};

}  // namespace quill
