#pragma once

#include <cstdint>
#include <optional>
#include <string>
#include <string_view>

#include "rules/state/map/BooleanMap2D.h"

namespace quill {

/// On whom a component of a card acts, read from its texts.
struct SpellComponentTargetData {
    /// All but the tiles, which depend on a point.
    static SpellComponentTargetData read(std::string_view area, std::string_view targets,
                                         std::string_view v2TargetOptions);

    std::optional<BooleanMap2D> area;  // the tiles; none for `everywhere`, `chain` and mere flags
    bool everywhere = false;
    bool chain = false;
    bool previous_list = false;  // whom earlier components hit
    bool units = false;
    bool buildings = false;
    bool friendly = false;
    bool enemy = false;
    bool castle = false;
    bool excludePrimary = false;
    bool excludeOriginal = false;
    bool autoTargetCastle = false;
    bool stealthed = false;
    std::string creatureType;
    std::string creatureName;
    bool random = false;       // the first target is drawn
    bool random_area = false;  // one piece of the area is drawn
    bool castleMagnet = false;
    bool injured = false;
    bool unique = false;
    bool statHealth = false;
    std::string statHealthType;
    std::int32_t statHealthValue = 0;
};

}  // namespace quill
