/*
 * Splits a card modifier at its first bar, so "gain_attack|2" gives the name gain_attack and the
 * number 2.
 */
#include "rules/play/spells/CardMod.h"

#include "platform/data/Numbers.h"

namespace quill {

CardMod CardMod::read(std::string_view text, std::int32_t withoutNumber) {
    const std::size_t bar = text.find('|');
    if (bar == text.npos) return {std::string(text), withoutNumber};
    return {std::string(text.substr(0, bar)), platform::toInt32(text.substr(bar + 1))};
}

}  // namespace quill
