#pragma once

#include <cstdint>
#include <string>
#include <string_view>

#include "platform/data/Geometry.h"
#include "platform/events/EventDispatcher.h"
#include "platform/text/Text.h"

namespace quill {

struct CustomTextInputOpts {
    std::string defaultText;
    platform::Point globalPt;  // the upper left corner, in pixels of the window
    // Pixels for each design point.
    double scaleX = 1;
    double scaleY = 1;
    // In design points.
    double width = 0;
    double height = 0;
    double fontSize = 0;
    platform::TextAlign align = platform::TextAlign::LEFT;
    std::uint32_t color = 0;
};

/// A field in which the player types one line, above the game's display. A view makes its own,
/// loads and activates it once, and deactivates it in the end.
class ICustomTextInput {
public:
    virtual ~ICustomTextInput() = default;

    virtual void load(const CustomTextInputOpts& options) = 0;
    /// Moves the loaded field to where the options say, at their size.
    virtual void moveTo(const CustomTextInputOpts& options) = 0;
    /// Shows the field at its place.
    virtual void activate() = 0;
    /// The field is gone.
    virtual void deactivate() = 0;

    /// A wish for the keyboard that a device shows; one on a desk has no use for it.
    virtual void setSoftKeyboardType(std::string_view) {}

    virtual void setDisplayAsPassword(bool hidden) = 0;
    virtual std::string text() const = 0;
    virtual void setText(const std::string& text) = 0;
    virtual std::int32_t maxChars() const = 0;
    virtual void setMaxChars(std::int32_t count) = 0;
    virtual void focus() = 0;
    virtual void selectAll() = 0;
    virtual void setVisible(bool visible) = 0;
    /// The characters that may be typed, as in "A-Za-z0-9 "; "^" turns to those that may not.
    virtual void setRestrict(std::string_view pattern) = 0;
    /// Of the loaded field: TextInput::KEY_DOWN, KEY_UP, FOCUS_IN and REFUSED.
    virtual platform::EventDispatcher& events() = 0;
};

}  // namespace quill
