#pragma once

#include <string>

namespace platform {

/// What the layout of texts has to know about single characters. Letters of Europe come first and
/// are answered at once, since most texts have no others.

/// A blank at which a line may end; a no-break space is none.
bool isRareBlank(char32_t code);
inline bool isBlank(char32_t code) {
    return code == ' ' || code == '\t' || (code >= 0x1680 && isRareBlank(code));
}

/// Belongs to the character before it: an accent, a vowel sign, a joiner, a skin colour.
bool isMark(char32_t code);
inline bool joinsPrevious(char32_t code) { return code >= 0x300 && isMark(code); }

/// Is never seen by itself: control characters, direction marks, joiners.
bool isHidden(char32_t code);

/// Written from right to left, or orders others to be.
bool isOfScriptFromRight(char32_t code);
inline bool isRightToLeft(char32_t code) { return code >= 0x590 && isOfScriptFromRight(code); }

/// Drawn in colour where both a plain and a coloured picture exist.
bool isEmoji(char32_t code);

/// The code is given to a character that all may know; others are boxes in every font.
bool isAssigned(char32_t code);

/// Whether a line may end between two characters without a blank between them, as in languages
/// that write none.
bool mayBreakBetween(char32_t before, char32_t after);

/// The letter with the accent in it, 0 when there is no such character.
char32_t compose(char32_t letter, char32_t accent);

/// The bracket that opens where this one closes.
char32_t mirrored(char32_t code);

}  // namespace platform
