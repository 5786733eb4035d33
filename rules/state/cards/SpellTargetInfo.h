#pragma once

#include <string>
#include <string_view>
#include <vector>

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

}  // namespace quill
