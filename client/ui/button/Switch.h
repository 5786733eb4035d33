#pragma once

#include "client/ui/Drawer.h"
#include "client/ui/button/BitmapTextButton.h"

namespace quill {

/// A button that is chosen or not, and has a picture for each. A tap alone changes nothing: whoever
/// hears it knows what is chosen.
class Switch : public BitmapTextButton {
public:
    using BitmapTextButton::BitmapTextButton;

    bool isOn() const { return on_; }
    void setOn(bool on);
    void setPictures(const SwitchPictures& pictures);

private:
    SwitchPictures pictures_;
    bool on_ = false;
};

}  // namespace quill
