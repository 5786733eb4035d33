/*
 * Answers questions about single characters for the layout of texts, some from fixed ranges and
 * lists, the others from HarfBuzz's Unicode tables. Nothing is kept between calls. The inline
 * functions of the header answer for low codes themselves and call isRareBlank(), isMark() and
 * isOfScriptFromRight() for the rest.
 */
#include "platform/text/Characters.h"

#include <hb.h>

#include <algorithm>
#include <iterator>
#include <string_view>

namespace platform {

namespace {

struct Range {
    char32_t first;
    char32_t last;
};

// Scripts, and characters with marks of their own, that read from the right; and the marks that
// turn any text.
constexpr Range RIGHT_TO_LEFT[] = {
    {0x590, 0x8FF},   {0x200F, 0x200F}, {0x202A, 0x202E},   {0x2066, 0x2069},
    {0xFB1D, 0xFDFF}, {0xFE70, 0xFEFE}, {0x10800, 0x10FFF}, {0x1E800, 0x1EFFF},
};

constexpr Range EMOJI[] = {{0x2600, 0x27BF}, {0x2B00, 0x2BFF}, {0x1F000, 0x1FBFF}};

// Korean isn't here, since it is written with blanks.
constexpr hb_script_t WITHOUT_BLANKS[] = {
    HB_SCRIPT_HAN,     HB_SCRIPT_HIRAGANA, HB_SCRIPT_KATAKANA, HB_SCRIPT_BOPOMOFO,
    HB_SCRIPT_YI,      HB_SCRIPT_THAI,     HB_SCRIPT_LAO,      HB_SCRIPT_KHMER,
    HB_SCRIPT_MYANMAR, HB_SCRIPT_TIBETAN,  HB_SCRIPT_JAVANESE, HB_SCRIPT_BALINESE,
};

// What stays with the character before it, and with the one after it.
constexpr std::u32string_view NOT_FIRST =
    U"、。，．：；？！）］｝」』】〉》〕〗〙〛”’…‥・ーぁぃぅぇぉっゃゅょゎァィゥェォッャュョヮヵヶ"
    U"々〻ゝゞヽヾ"
    U"!),.:;?]}%ะาำๅๆฯະາຳ។";
constexpr std::u32string_view NOT_LAST = U"（［｛「『【〈《〔〖〘〚“‘([{เแโใไເແໂໃໄ";

template <std::size_t count>
bool isIn(const Range (&ranges)[count], char32_t code) {
    return std::ranges::any_of(
        ranges, [=](const Range& range) { return code >= range.first && code <= range.last; });
}

hb_unicode_funcs_t* unicode() { return hb_unicode_funcs_get_default(); }

hb_unicode_general_category_t categoryOf(char32_t code) {
    return hb_unicode_general_category(unicode(), code);
}

bool isWrittenWithoutBlanks(char32_t code) {
    // Codes below 0xE00, where Thai begins, skip the lookup of the script.
    if (code < 0xE00) return false;
    // Ideographic punctuation and full-width letters belong to no single script.
    if ((code >= 0x3000 && code <= 0x303F) || (code >= 0xFF00 && code <= 0xFFEF)) return true;
    const hb_script_t script = hb_unicode_script(unicode(), code);
    return std::ranges::find(WITHOUT_BLANKS, script) != std::end(WITHOUT_BLANKS);
}

}  // namespace

bool isRareBlank(char32_t code) {
    // 0x2007 is a no-break space in the midst of the others; 0x200B has no width but lets a line
    // end.
    return code == 0x1680 || (code >= 0x2000 && code <= 0x200B && code != 0x2007) ||
           code == 0x205F || code == 0x3000;
}

bool isMark(char32_t code) {
    // These need naming, for by category the joiners are format characters and the skin colours
    // symbols, not marks.
    if (code == 0x200C || code == 0x200D || (code >= 0x1F3FB && code <= 0x1F3FF)) return true;
    const auto category = categoryOf(code);
    return category == HB_UNICODE_GENERAL_CATEGORY_NON_SPACING_MARK ||
           category == HB_UNICODE_GENERAL_CATEGORY_SPACING_MARK ||
           category == HB_UNICODE_GENERAL_CATEGORY_ENCLOSING_MARK;
}

bool isHidden(char32_t code) {
    if (code < 0x20 || (code >= 0x7F && code < 0xA0) || code == 0xAD) return true;
    // Of the codes below this one, the soft hyphen 0xAD, caught above, is the only format
    // character, so the others need no lookup.
    if (code < 0x300) return false;
    // Variation selectors are marks that choose a picture.
    if ((code >= 0xFE00 && code <= 0xFE0F) || (code >= 0xE0000 && code <= 0xE01EF)) return true;
    return categoryOf(code) == HB_UNICODE_GENERAL_CATEGORY_FORMAT;
}

bool isOfScriptFromRight(char32_t code) { return isIn(RIGHT_TO_LEFT, code); }

bool isEmoji(char32_t code) { return code >= 0x2600 && isIn(EMOJI, code); }

bool isAssigned(char32_t code) {
    const auto category = categoryOf(code);
    return category != HB_UNICODE_GENERAL_CATEGORY_UNASSIGNED &&
           category != HB_UNICODE_GENERAL_CATEGORY_PRIVATE_USE &&
           category != HB_UNICODE_GENERAL_CATEGORY_SURROGATE;
}

// One neighbour from such a script is enough: a line may end between a and 日 or between 日 and 本,
// but not between a and b. The two lists then take back places such as before 。 or after 「.
bool mayBreakBetween(char32_t before, char32_t after) {
    if (!isWrittenWithoutBlanks(before) && !isWrittenWithoutBlanks(after)) return false;
    return NOT_FIRST.find(after) == std::u32string_view::npos &&
           NOT_LAST.find(before) == std::u32string_view::npos;
}

// The letter e and the accent 0x301 give 0xE9.
char32_t compose(char32_t letter, char32_t accent) {
    hb_codepoint_t composed = 0;
    return hb_unicode_compose(unicode(), letter, accent, &composed) ? composed : 0;
}

// A character without a mirror image comes back unchanged.
char32_t mirrored(char32_t code) { return hb_unicode_mirroring(unicode(), code); }

}  // namespace platform
