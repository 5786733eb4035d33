#pragma once

#include "client/ui/Panel.h"

namespace quill {

/// Choices or options that open above their view, which is shaded meanwhile. A tap beside them
/// closes them. It is hidden until it is opened.
class Popover : public Panel {
public:
    /// It has begun to close, whatever the reason.
    static constexpr platform::Event<> CLOSED{"Popover.CLOSED"};

    explicit Popover(const Shroud& shroud = Shrouds::LIGHT) : shade_(shroud) {}
    void postConstruct();

    bool isOpen() const { return isOpen_; }
    void open();
    /// After a choice, which was heard already, it closes without a sound.
    void close(const char* sound = ClickSounds::BACK);

private:
    void coverScreen();

    Shroud shade_;
    std::shared_ptr<platform::DisplayObject> shroud_;
    bool isOpen_ = false;
};

}  // namespace quill
