#pragma once

#include <string>

namespace platform {

/// What the layout of texts has to know about single characters.

/// A blank at which a line may end; a no-break space is none.
bool isBlank(char32_t code);

/// Belongs to the character before it: an accent, a vowel sign, a joiner, a skin colour.
bool joinsPrevious(char32_t code);

/// Is never seen by itself: control characters, direction marks, joiners.
bool isHidden(char32_t code);

/// Written from right to left, or orders others to be.
bool isRightToLeft(char32_t code);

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
