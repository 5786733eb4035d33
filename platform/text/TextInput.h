#pragma once

#include <cstdint>
#include <memory>
#include <string>
#include <string_view>

#include "platform/data/Geometry.h"
#include "platform/events/EventDispatcher.h"
#include "platform/text/Text.h"

namespace platform {

class Display;
class NativeStage;
struct Key;

struct TextInputOptions {
    /// In pixels of the window.
    Rectangle place;
    double fontSize = 12;
    std::string font = "default";
    std::uint32_t color = 0x000000;
    TextAlign align = TextAlign::LEFT;
    int maxChars = 0;  // 0: no limit
    /// The characters that may be typed: "A-Z0-9" names ranges, "^" turns allowed into forbidden
    /// for what follows, a backslash takes the next character as it is; empty allows all. Neither
    /// this nor maxChars binds setText().
    std::string restrict;
    bool password = false;
};

/// A field in which the player types one line, above everything that the display draws.
class TextInput : public EventDispatcher {
public:
    static constexpr Event<Key> KEY_DOWN{"keyDown"};
    static constexpr Event<Key> KEY_UP{"keyUp"};
    static constexpr Event<> FOCUS_IN{"focusIn"};
    /// Something was typed that the field doesn't take.
    static constexpr Event<> REFUSED{"refused"};

    TextInput(NativeStage& native, Display& display, Fonts& fonts, TextInputOptions options);
    ~TextInput();

    std::string text() const;
    void setText(std::string text);
    void setPlace(Rectangle place, double fontSize);
    int maxChars() const;
    void setMaxChars(int count);
    void setRestrict(std::string_view pattern);
    void setPassword(bool password);
    void setVisible(bool visible);
    bool visible() const;
    void focus();
    void selectAll();
    void blur();
    bool hasFocus() const;

private:
    struct Parts;
    std::unique_ptr<Parts> parts_;
};

}  // namespace platform
