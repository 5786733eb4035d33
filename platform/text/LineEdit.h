#pragma once

#include <string>
#include <string_view>
#include <vector>

namespace platform {

/// Which characters may be typed; TextInputOptions describes the pattern.
class TypingRule {
public:
    explicit TypingRule(std::string_view pattern = {});

    bool allows(char32_t code) const;

private:
    struct Range {
        char32_t first;
        char32_t last;
        bool allowed;
    };

    bool others_ = true;
    std::vector<Range> ranges_;  // a later one overrules the earlier
};

/// A line of text that is being edited, with its caret and its selection. Places count characters.
class LineEdit {
public:
    const std::u32string& text() const { return text_; }
    /// Any text; the limits are for the player.
    void setText(std::u32string text);

    int caret() const { return caret_; }
    int selectionBegin() const;
    int selectionEnd() const;
    bool hasSelection() const { return caret_ != anchor_; }
    std::u32string selected() const;

    void moveTo(int place, bool select);
    void selectAll();
    /// Puts what may be typed, as far as there is room, in place of the selection. False when
    /// something may not.
    bool type(std::u32string_view typed);
    void erase(int begin, int end);
    void eraseSelection() { erase(selectionBegin(), selectionEnd()); }

    TypingRule rule;
    int maxChars = 0;  // 0: no limit

private:
    std::u32string text_;
    int caret_ = 0;
    int anchor_ = 0;
};

}  // namespace platform
