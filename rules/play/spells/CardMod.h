#pragma once

#include <cstdint>
#include <string>
#include <string_view>

namespace quill {

/// What a component does to a card that it gives: "gain_attack|2".
struct CardMod {
    static CardMod read(std::string_view text, std::int32_t withoutNumber);

    std::string name;
    std::int32_t number = 0;
};

}  // namespace quill
