#pragma once

#include "client/ui/button/BitmapTextButton.h"
#include "client/views/ViewComponent.h"

namespace quill {

/// What the screens around a match have in common: a ground, the way back at the upper left, the
/// latest content version and all its files. Places count from the upper left corner;
/// what keeps to another point of the screen hangs in `addDocked()`.
class MenuScreen : public ViewComponent {
protected:
    struct Frame {
        std::string ground;  // below "img/"
        const char* back = "backButton";
        Dock held = Dock::UPPER_CENTER;  // where the ground keeps to the screen
    };
    explicit MenuScreen(Frame frame) : frame_(std::move(frame)) {}

    void init() override;
    void compose() override;
    /// The player has tapped the way back.
    virtual void goBack();

    std::shared_ptr<BitmapTextButton> backButton_;

private:
    Frame frame_;
};

}  // namespace quill
