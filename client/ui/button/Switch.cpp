/*
 * Shows its state through the background, and a flip between equal pictures changes the state
 * without drawing anew.
 */
#include "client/ui/button/Switch.h"

namespace quill {

INJECTABLE(Switch)

void Switch::setOn(bool on) {
    if (on == on_) return;
    on_ = on;
    if (pictures_.on != pictures_.off) setPictures(pictures_);
}

void Switch::setPictures(const SwitchPictures& pictures) {
    pictures_ = pictures;
    setBackground(drawer_->image(on_ ? pictures_.on : pictures_.off));
}

}  // namespace quill
