#pragma once

#include <cstdint>
#include <string>

namespace quill {

/// How one component of a card is animated.
struct SpellSpriteData {
    std::string spell;
    std::int32_t compNum = 0;   // from 1
    std::string animationName;  // in the table of animations
    /// "center", "tiles" for every affected tile, anything else for every target.
    std::string type = "center";
    std::string sound;        // for a component, or a whole card, without an animation
    std::string comp;         // the component's name
    double chainTime = 0.08;  // seconds between the links of a chain
    bool fadeIn = false;
    bool fadeOut = false;
    bool hideDamage = false;
    bool skipSummonSound = false;
    bool noWaitForFlyup = false;

    bool hasAnimation() const { return !animationName.empty(); }
    bool isOfCard() const { return comp.empty() && compNum == 0; }
};

}  // namespace quill
