/*
 * Stores scale and screen before it sends SCALED, so that listeners lay out with the new values.
 */
#include "client/framework/display/UIScaling.h"

namespace quill {

INJECTABLE(UIScaling)

void UIScaling::setScale(double scaleX, double scaleY, const platform::Rectangle& screen) {
    scaleX_ = scaleX;
    scaleY_ = scaleY;
    screen_ = screen;
    fastBus_->send(UIEvent::SCALED);
}

}  // namespace quill
