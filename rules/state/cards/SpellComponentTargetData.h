#pragma once

#include <cstdint>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "rules/state/map/BooleanMap2D.h"

namespace quill {

/// At what a card is aimed: its kind of target, whose, and which of them.
struct SpellTargetInfo {
    static constexpr const char* TYPE_IMMEDIATE = "immediate";
    static constexpr const char* TYPE_AREA = "area";
    static constexpr const char* TYPE_UNIT = "unit";
    static constexpr const char* TYPE_BUILDING = "building";
    static constexpr const char* TYPE_UNIT_OR_BUILDING = "unit_or_building";
    static constexpr const char* TYPE_UNIT_OR_SUMMONED_BUILDING = "unit_or_summoned_building";
    static constexpr const char* TYPE_CASTLE = "castle";
    static constexpr const char* ALIGNMENT_EITHER = "either";
    static constexpr const char* ALIGNMENT_FRIEND = "friend";
    static constexpr const char* ALIGNMENT_ENEMY = "enemy";

    /// From the texts of a card's row.
    static SpellTargetInfo read(std::string_view targetType, std::string_view targetValue);

    /// Whether the card is aimed at a piece.
    bool isCombatTargetType() const {
        return type == TYPE_BUILDING || type == TYPE_UNIT || type == TYPE_UNIT_OR_BUILDING ||
               type == TYPE_UNIT_OR_SUMMONED_BUILDING || type == TYPE_CASTLE;
    }

    std::string type;  // empty for a card that no player can aim
    std::string alignment;
    std::string value;                 // filters for pieces, or the zone of an area card
    std::vector<std::string> filters;  // the single ones
};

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
