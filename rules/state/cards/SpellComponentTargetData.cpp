/*
 * Turns the content's targeting texts into typed data by looking words up in constant tables. A
 * card's aim becomes a kind and an alignment; a component's texts become a set of flags plus a few
 * conditions. For a component either the newer option list or the older targets text is read, not
 * both, and both paths end in the same flag setters. Words that no table holds change nothing, so
 * a misspelt one passes without an error.
 */
#include "rules/state/cards/SpellComponentTargetData.h"

#include <algorithm>

#include "base/Split.h"
#include "platform/data/Numbers.h"

namespace quill {

namespace {

using Info = SpellTargetInfo;

constexpr struct {
    std::string_view targetType;
    const char* type;
    const char* alignment;
} TARGETS[] = {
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

// Looks the target type up by its exact text: "enemyUnit" with the value "a,b" gives the type
// "unit", the alignment "enemy" and the filters "a" and "b".
SpellTargetInfo SpellTargetInfo::read(std::string_view targetType, std::string_view targetValue) {
    SpellTargetInfo info{.type = {},
                         .alignment = ALIGNMENT_EITHER,
                         .value = std::string(targetValue),
                         .filters = split(targetValue, ',')};
    // An unlisted type leaves `type` empty, for which isCombatTargetType() is false. An empty
    // target type is listed, though, and means immediate.
    for (const auto& kind : TARGETS) {
        if (kind.targetType != targetType) continue;
        info.type = kind.type;
        info.alignment = kind.alignment;
    }
    return info;
}

namespace {

using Data = SpellComponentTargetData;
using Flag = bool Data::*;

// Pointers to members let one word switch on several flags, and let all the word tables share
// set().
struct Word {
    std::string_view word;
    std::vector<Flag> flags;
};

/// The newer texts, where each word stands for itself.
const Word OPTIONS[] = {
    {"previous_list", {&Data::previous_list}},
    {"random", {&Data::random}},
    {"random_area", {&Data::random_area}},
    {"units", {&Data::units}},
    {"buildings", {&Data::buildings}},
    {"castle", {&Data::castle}},
    {"friendly", {&Data::friendly}},
    {"enemy", {&Data::enemy}},
    {"excludePrimary", {&Data::excludePrimary}},
    {"autoTargetCastle", {&Data::autoTargetCastle}},
    {"castleMagnet", {&Data::castleMagnet}},
    {"excludeOriginal", {&Data::excludeOriginal}},
    {"injured", {&Data::injured}},
    {"unique", {&Data::unique}},
    {"stealthed", {&Data::stealthed}},
};

// The older texts: one word, or whose and which pieces, like "enemy_units".
const Word SINGLE_WORDS[] = {
    {"friendly", {&Data::friendly, &Data::units, &Data::buildings, &Data::castle}},
    {"enemy", {&Data::enemy, &Data::units, &Data::buildings, &Data::castle}},
    {"units", {&Data::units, &Data::friendly, &Data::enemy}},
    {"buildings", {&Data::buildings, &Data::castle, &Data::friendly, &Data::enemy}},
    {"castle", {&Data::castle, &Data::friendly, &Data::enemy}},
    {"allExceptCastle", {&Data::units, &Data::buildings, &Data::friendly, &Data::enemy}},
    {"allExceptPrimary",
     {&Data::units, &Data::buildings, &Data::castle, &Data::friendly, &Data::enemy,
      &Data::excludePrimary}},
    {"allExceptCastleAndPrimary",
     {&Data::units, &Data::buildings, &Data::friendly, &Data::enemy, &Data::excludePrimary}},
    {"randomExceptCastle",
     {&Data::random, &Data::units, &Data::buildings, &Data::friendly, &Data::enemy}},
};
// For the part before the underscore; "all" stands for both sides.
const Word SIDES[] = {
    {"friendly", {&Data::friendly}},
    {"enemy", {&Data::enemy}},
    {"all", {&Data::friendly, &Data::enemy}},
};
// For the part after the underscore. "castle" also sets autoTargetCastle here, so "enemy_castle"
// sets it while the single word "castle" does not.
const Word KINDS[] = {
    {"units", {&Data::units}},
    {"buildings", {&Data::buildings, &Data::castle}},
    {"castle", {&Data::castle, &Data::autoTargetCastle}},
    {"all", {&Data::units, &Data::buildings, &Data::castle}},
    {"allExceptCastle", {&Data::units, &Data::buildings}},
    {"allExceptPrimary", {&Data::units, &Data::buildings, &Data::castle, &Data::excludePrimary}},
    {"random", {&Data::random, &Data::units, &Data::buildings, &Data::castle}},
    {"randomExceptCastle", {&Data::random, &Data::units, &Data::buildings}},
};

// Only switches flags on, so several words add up and their order doesn't matter.
template <std::size_t COUNT>
void set(Data& data, const Word (&words)[COUNT], std::string_view word) {
    const Word* found = std::ranges::find(words, word, &Word::word);
    if (found == std::end(words)) return;
    for (const Flag flag : found->flags) data.*flag = true;
}

/// "creatureType:type", "creatureName:name" or "health:word:number".
void setCondition(Data& data, std::string_view item) {
    auto parts = split(item, ':');
    // Pads a short item, so that "creatureType" alone gives an empty type instead of a read past
    // the end. Parts after the third are dropped.
    parts.resize(3);
    if (item.starts_with("creatureType")) data.creatureType = parts[1];
    if (item.starts_with("creatureName")) data.creatureName = parts[1];
    if (!item.starts_with("health")) return;
    // "health:x:3" sets the flag, the type "x" and the value 3.
    data.statHealth = true;
    data.statHealthType = parts[1];
    data.statHealthValue = platform::toInt32(parts[2]);
}

// Sets just what is named: "units" alone leaves friendly and enemy false, whereas the older text
// "units" sets both.
void readOptions(Data& data, std::string_view options) {
    for (const std::string& item : split(options, ',')) {
        set(data, OPTIONS, item);
        // Flag words and conditions share one list, so each item is offered to both.
        setCondition(data, item);
    }
}

void readTargets(Data& data, std::string_view targets) {
    // Empty text means units, buildings and castle of both sides; "random" means the same plus the
    // random flag.
    if (targets.empty() || targets == "random") {
        set(data, SIDES, "all");
        set(data, KINDS, targets.empty() ? "all" : "random");
        return;
    }
    const auto items = split(targets, ',');
    // The first item alone says whose and which. With an underscore its two halves are looked up
    // apart: "enemy_units" sets enemy and units.
    const auto words = split(items[0], '_');
    if (words.size() > 1) {
        set(data, SIDES, words[0]);
        set(data, KINDS, words[1]);
    } else {
        set(data, SINGLE_WORDS, items[0]);
    }
    // Later items can add just stealthed or a creature type; health and creatureName have no
    // effect in the older texts.
    for (std::size_t i = 1; i < items.size(); ++i) {
        if (items[i] == "stealthed") data.stealthed = true;
        if (items[i].starts_with("creatureType")) setCondition(data, items[i]);
    }
}

}  // namespace

SpellComponentTargetData SpellComponentTargetData::read(std::string_view area,
                                                        std::string_view targets,
                                                        std::string_view v2TargetOptions) {
    Data data;
    // Any other area text leaves both flags false; the optional tile map isn't filled here.
    data.everywhere = area == "everywhere";
    data.chain = area == "chain";
    // The newer text wins outright: when it is there, `targets` isn't looked at.
    if (v2TargetOptions.empty()) {
        readTargets(data, targets);
    } else {
        readOptions(data, v2TargetOptions);
    }
    return data;
}

}  // namespace quill
