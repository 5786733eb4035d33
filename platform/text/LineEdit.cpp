#include "platform/text/LineEdit.h"

#include <algorithm>

#include "platform/data/Encoding.h"

namespace platform {

TypingRule::TypingRule(std::string_view pattern) {
    const std::u32string codes = toCodePoints(pattern);
    others_ = codes.empty() || codes.front() == '^';
    bool allowed = true;
    const auto take = [&](std::size_t& place) {
        if (codes[place] == '\\' && place + 1 < codes.size()) ++place;
        return codes[place++];
    };
    for (std::size_t place = 0; place < codes.size();) {
        if (codes[place] == '^') {
            allowed = !allowed;
            ++place;
            continue;
        }
        const char32_t first = take(place);
        char32_t last = first;
        if (place + 1 < codes.size() && codes[place] == '-') last = take(++place);
        ranges_.push_back({first, last, allowed});
    }
}

bool TypingRule::allows(char32_t code) const {
    const auto range = std::find_if(ranges_.rbegin(), ranges_.rend(), [=](const Range& r) {
        return code >= r.first && code <= r.last;
    });
    return range == ranges_.rend() ? others_ : range->allowed;
}

void LineEdit::setText(std::u32string text) {
    text_ = std::move(text);
    caret_ = anchor_ = static_cast<int>(text_.size());
}

int LineEdit::selectionBegin() const { return std::min(caret_, anchor_); }
int LineEdit::selectionEnd() const { return std::max(caret_, anchor_); }

std::u32string LineEdit::selected() const {
    return text_.substr(selectionBegin(), selectionEnd() - selectionBegin());
}

void LineEdit::moveTo(int place, bool select) {
    caret_ = std::clamp(place, 0, static_cast<int>(text_.size()));
    if (!select) anchor_ = caret_;
}

void LineEdit::selectAll() {
    anchor_ = 0;
    caret_ = static_cast<int>(text_.size());
}

bool LineEdit::type(std::u32string_view typed) {
    constexpr std::u32string_view BREAKS = U"\r\n\t";
    // Whoever copies a line often copies its end, too.
    typed = typed.substr(0, typed.find_last_not_of(BREAKS) + 1);
    typed.remove_prefix(std::min(typed.find_first_not_of(BREAKS), typed.size()));
    std::u32string allowed;
    bool isAllAllowed = true;
    for (const char32_t code : typed) {
        // A line has no breaks; pasted ones become blanks.
        const char32_t kept = code == '\n' || code == '\t' ? U' ' : code;
        if (kept < ' ' || kept == 0x7F) continue;
        if (rule.allows(kept)) {
            allowed += kept;
        } else {
            isAllAllowed = false;
        }
    }
    if (allowed.empty()) return isAllAllowed;
    eraseSelection();
    if (maxChars > 0) {
        const int room = std::max(0, maxChars - static_cast<int>(text_.size()));
        allowed.resize(std::min<std::size_t>(allowed.size(), room));
    }
    text_.insert(caret_, allowed);
    moveTo(caret_ + static_cast<int>(allowed.size()), false);
    return isAllAllowed;
}

void LineEdit::erase(int begin, int end) {
    text_.erase(begin, end - begin);
    moveTo(begin, false);
}

}  // namespace platform
