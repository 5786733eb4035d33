#include <algorithm>

#include "content/pack/ContentTables.h"
#include "content/pack/Kinds.h"

namespace pack {

namespace fs = std::filesystem;

namespace {

/// What is seen when a card does something to a piece.
struct Look {
    std::string_view words;  // see hasWord()
    std::string_view gain;
    std::string_view loss;
};

constexpr Look HANDLERS[] = {
    {"SummonSpell", "summon-unit", ""},
    {"ConstructSpell", "summon-building", ""},
    {"HealSpell", "heal-1x1", ""},
    {"DamageSpell", "explode-1x1", ""},
    {"FearSpell KnockbackSpell", "feathers-1x1", ""},
    {"MindControlSpell RemoveEffectSpell ReturnToHandSpell TransformSpell", "pages-1x1", ""},
};

constexpr Look EFFECT_KINDS[] = {
    {"attack attack_count damage first_strike rally rampage", "buff-attack", "debuff-attack"},
    {"healthRegen max_health", "buff-health", "debuff-health"},
    {"flying haste movement movement_count range", "buff-movement", "debuff-movement"},
    {"armor armorV2 armor_multi block immunity resist resolve", "defense-buff", "defense-debuff"},
};

constexpr Look EFFECTS[] = {
    {"freeze freeze_alt freeze_next permafreeze", "cold-1x1", "cold-1x1"},
    {"stun", "chain-lightning", "chain-lightning"},
};

constexpr Look OTHER_EFFECT = {"", "light-1x1", "ink-1x1"};

/// The icon of pieces on which an effect of this kind lies.
constexpr struct {
    std::string_view kinds;  // see hasWord()
    const char* icon;
} ICONS[] = {
    {"armor armorV2 armor_multi block deflect immunity resist resist_multi resolve",
     "effect_shield"},
    {"aura_enemy aura_everything aura_friendly", "effect_crown"},
    {"dot", "effect_drop"},
    {"flying", "effect_wing"},
    {"stealth2", "effect_mask"},
    {"spirit_link", "effect_chain"},
    {"healthRegen", "effect_heart"},
    {"castBeforeDeath castOnDeath", "effect_will"},
    {"castAtEnemyTurnBegin castAtTurnBegin castAtTurnBeginAfterDecrement", "effect_hourglass"},
    {"aoe explosive_flat pierce thunder whirlwind", "effect_whirl"},
    {"knockback_immune", "effect_anchor"},
    {"goldOnHitEnemy upkeep", "effect_coin"},
    {"castOnSpellCard drawCard enemySpellCost returnToHandMod spellDamage", "effect_book"},
    {"castOnEnemySummon castOnFriendlySummon rally", "effect_horn"},
    {"awaken beforeHit castOnKill castSpellOnAttacker castSpellOnSelfAfterAttack combo onHit "
     "onHitBase onHitEnemy onHitOnTarget onHitUnit onHitUnitOnTarget onMovement siege victory_rush",
     "effect_star"},
};

/// What stands round such pieces.
constexpr struct {
    std::string_view kinds;  // see hasWord()
    const char* skeleton;
    bool isBehind;
} SPRITES[] = {
    {"aura_friendly", "aura-of-command", true},
    {"aura_enemy aura_everything", "aura-of-night", true},
    {"stealth2", "effect-mist", false},
};

using Effects = std::map<std::string, const ContentRow*>;

bool isAgainstEnemies(const ContentRow& component) {
    const auto targets = splitText(component.text("v2TargetOptions"), ',');
    const auto has = [&](const char* word) {
        return std::count(targets.begin(), targets.end(), word);
    };
    return has("enemy") && !has("friendly");
}

std::string_view lookOfEffect(const ContentRow& component, const Effects& effects) {
    const auto names = component.list("value");
    const auto effect = effects.find(names.empty() ? "" : splitText(names.front(), '|').front());
    if (effect == effects.end()) return "";
    const bool isLoss = isAgainstEnemies(component);
    for (const Look& look : EFFECTS)
        if (hasWord(look.words, effect->first)) return isLoss ? look.loss : look.gain;
    for (const std::string& kind : effect->second->list("effect"))
        for (const Look& look : EFFECT_KINDS)
            if (hasWord(look.words, kind)) return isLoss ? look.loss : look.gain;
    return isLoss ? OTHER_EFFECT.loss : OTHER_EFFECT.gain;
}

std::string_view lookOf(const ContentRow& component, const Effects& effects) {
    // What happens to a player has no place on the board.
    if (component.text("targets") == "player") return "";
    const std::string handler = component.text("handler");
    if (handler == "EffectSpell") return lookOfEffect(component, effects);
    if (handler == "DamageSpell" && component.text("area") == "3") return "explode-3x3";
    for (const Look& look : HANDLERS)
        if (hasWord(look.words, handler)) return look.gain;
    return "";
}

void addAnimation(const ContentRow& component, const Effects& effects, Plan& plan) {
    const std::string look(lookOf(component, effects));
    if (look.empty()) return;
    Values row{{"comp", component.text("name")}, {"animationName", look}};
    if (look.starts_with("summon"))
        row["type"] = "tiles";
    else if (component.text("area") != "3")
        row["type"] = "targets";
    // One sees how it spreads.
    if (component.text("area") == "chain") row["chainTime"] = "0.08";
    plan.tableRows["spellAnimations"].push_back(row);
}

/// The first of the table's rows that fits one of the effect's kinds, or null.
template <typename Row, std::size_t Count>
const Row* findFor(const ContentRow& effect, const Row (&table)[Count]) {
    for (const std::string& kind : effect.list("effect"))
        for (const Row& row : table)
            if (hasWord(row.kinds, kind)) return &row;
    return nullptr;
}

void addMarks(const ContentRow& effect, Plan& plan) {
    const std::string name = effect.text("name");
    const auto* icon = findFor(effect, ICONS);
    if (icon && effect.text("icon").empty())
        plan.tableRows["effectIcons"].push_back(
            {{"name", name}, {"sheet", "ui-effectIcon"}, {"asset", icon->icon}});
    if (const auto* sprite = findFor(effect, SPRITES))
        plan.tableRows["effectSprites"].push_back({{"name", name},
                                                   {"boneAnimation", sprite->skeleton},
                                                   {"behind", sprite->isBehind ? "1" : ""}});
}

/// The client would wait for ever for a picture that isn't there.
void checkPictures(const ContentTables& tables, Plan& plan) {
    // Without any there is a fault in the drawings, which is told already.
    if (plan.pictures.empty()) return;
    const auto check = [&](const char* table, const auto& nameOf) {
        if (!tables.count(table)) return;
        for (const ContentRow& row : tables.at(table))
            if (const std::string name = nameOf(row); !name.empty() && !plan.pictures.count(name))
                plan.faults.push_back(row.place + ": there is no picture \"" + name + '"');
    };
    const auto pieceOf = [](const ContentRow& row) {
        const std::string name = row.text("name"), other = row.text("graphicOverride");
        return name == "castle" ? "" : "unit-" + (other.empty() ? name : other) + "-blue";
    };
    check("Unit", pieceOf);
    check("Building", pieceOf);
    check("SpellComponent", [&](const ContentRow& row) {
        const auto names = row.list("value");
        if (row.text("command") != "obstacle" || names.empty()) return std::string();
        return "unit-" + figureOf(tables, names[0]) + "-npc";
    });
    check("CustomCastle",
          [](const ContentRow& row) { return "castle-" + row.text("name") + "-blue"; });
    check("Effect", [](const ContentRow& row) {
        const std::string icon = row.text("icon");
        return icon.empty() ? "" : "ui-effectIcon/" + icon;
    });
    check("Map", [](const ContentRow& row) {
        const std::string picture = row.text("background_image");
        return picture.empty() ? "" : "img/maps/" + picture;
    });
    check("Pack", [](const ContentRow& row) {
        const std::string picture = row.text("graphic");
        return picture.empty() ? "" : "img/" + picture + ".png";
    });
    check("Store", [](const ContentRow& row) {
        const std::string picture = row.text("img");
        return picture.empty() ? "" : "img/store/" + picture + ".png";
    });
}

/// Who attacks has a sound for it, and each unit another with which it comes. Who looks like
/// somebody else sounds like them too. All heal with the same sound.
void addSounds(const ContentTables& tables, Plan& plan) {
    const auto check = [&](const ContentRow& row, const std::string& sound) {
        if (!plan.sounds.contains(sound))
            plan.faults.push_back(row.place + ": there is no sound \"" + sound + '"');
    };
    for (const char* table : {"Unit", "Building"}) {
        if (!tables.count(table)) continue;
        for (const ContentRow& row : tables.at(table)) {
            const std::string name = row.text("name"), other = row.text("graphicOverride"),
                              own = row.text("sound_override");
            const std::string look = other.empty() ? name : other;
            const auto has = [&row](const char* number) {
                const auto* value = row.data.if_contains(number);
                return value && *value != boost::json::value(0);
            };
            if (has("physical_damage")) check(row, own.empty() ? "attack_" + look : own);
            if (table == std::string("Unit") && name != "castle") check(row, "summon_" + look);
            // Who shoots is heard as it does, and a blow from its beginning.
            const auto shot = plan.shots.find(look);
            if (!other.empty() || has("heal") || shot != plan.shots.end())
                plan.tableRows["objectSounds"].push_back(
                    {{"name", look},
                     {"attackStart", "attack_" + look},
                     {"attackStartDelay", shot != plan.shots.end() ? shot->second : "200"},
                     {"healImpact", has("heal") ? "impact_heal" : ""},
                     {"summon", table == std::string("Unit") ? "summon_" + look : ""}});
        }
    }
}

}  // namespace

void planLooks(const fs::path& sources, Plan& plan) {
    if (!fs::is_directory(sources / "game")) return;
    plan.attempt([&] {
        const ContentTables tables = readContentTables(sources / "game");
        checkPictures(tables, plan);
        addSounds(tables, plan);
        const auto rows = [&](const char* table) {
            const auto found = tables.find(table);
            return found == tables.end() ? std::vector<ContentRow>() : found->second;
        };
        const auto effectRows = rows("Effect");
        Effects effects;
        for (const ContentRow& effect : effectRows) effects[effect.text("name")] = &effect;
        for (const ContentRow& effect : effectRows) addMarks(effect, plan);
        for (const ContentRow& component : rows("SpellComponent"))
            addAnimation(component, effects, plan);
    });
}

}  // namespace pack
