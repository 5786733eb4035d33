/*
 * Translates the two target texts of a card's row into a SpellTargetInfo. A constant table maps
 * each known target type to a kind and an alignment, while the value text is kept whole and also
 * split at commas. An unknown type isn't reported; it shows only as an empty `type`.
 */
#include "rules/state/cards/SpellTargetInfo.h"

#include <algorithm>

#include "base/Split.h"

namespace quill {

namespace {

using Info = SpellTargetInfo;

// Keys are matched whole and by case. "target" and "all" give the same result.
constexpr struct {
    std::string_view targetType;
    const char* type;
    const char* alignment;
} KINDS[] = {
    {"", Info::TYPE_IMMEDIATE, Info::ALIGNMENT_EITHER},
    {"unit", Info::TYPE_UNIT, Info::ALIGNMENT_EITHER},
    {"friendlyUnit", Info::TYPE_UNIT, Info::ALIGNMENT_FRIEND},
    {"enemyUnit", Info::TYPE_UNIT, Info::ALIGNMENT_ENEMY},
    {"building", Info::TYPE_BUILDING, Info::ALIGNMENT_EITHER},
    {"friendlyBuilding", Info::TYPE_BUILDING, Info::ALIGNMENT_FRIEND},
    {"enemyBuilding", Info::TYPE_BUILDING, Info::ALIGNMENT_ENEMY},
    {"target", Info::TYPE_UNIT_OR_BUILDING, Info::ALIGNMENT_EITHER},
    {"all", Info::TYPE_UNIT_OR_BUILDING, Info::ALIGNMENT_EITHER},
    {"friendlyTarget", Info::TYPE_UNIT_OR_BUILDING, Info::ALIGNMENT_FRIEND},
    {"enemyTarget", Info::TYPE_UNIT_OR_BUILDING, Info::ALIGNMENT_ENEMY},
    {"summoned", Info::TYPE_UNIT_OR_SUMMONED_BUILDING, Info::ALIGNMENT_EITHER},
    {"friendlySummoned", Info::TYPE_UNIT_OR_SUMMONED_BUILDING, Info::ALIGNMENT_FRIEND},
    {"enemySummoned", Info::TYPE_UNIT_OR_SUMMONED_BUILDING, Info::ALIGNMENT_ENEMY},
    {"friendlyCastle", Info::TYPE_CASTLE, Info::ALIGNMENT_FRIEND},
    {"enemyCastle", Info::TYPE_CASTLE, Info::ALIGNMENT_ENEMY},
    {"area", Info::TYPE_AREA, Info::ALIGNMENT_EITHER},
};

}  // namespace

// "friendlyTarget" gives the type "unit_or_building" and the alignment "friend".
SpellTargetInfo SpellTargetInfo::read(std::string_view targetType, std::string_view targetValue) {
    SpellTargetInfo info{.type = {},
                         .alignment = ALIGNMENT_EITHER,
                         .value = std::string(targetValue),
                         .filters = split(targetValue, ',')};
    // The keys are distinct, so at most one entry applies. Without a match the alignment stays
    // "either".
    for (const auto& kind : KINDS) {
        if (kind.targetType != targetType) continue;
        info.type = kind.type;
        info.alignment = kind.alignment;
    }
    return info;
}

}  // namespace quill
