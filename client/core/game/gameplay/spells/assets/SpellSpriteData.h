#pragma once

#include <cstdint>
#include <string>

namespace client {

/// How one component of a card is animated.
struct SpellSpriteData {
    std::string spell;
    std::int32_t compNum = 0;  // from 1
    std::string animationName;
    std::string type = "center";
    std::string sound;
};

}  // namespace client
