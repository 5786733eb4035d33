#include <fmt/format.h>

#include <algorithm>

#include "content/pack/ContentCheck.h"
#include "content/pack/Source.h"

namespace pack {

namespace {

/// Which pieces a card may be played on.
bool isFilter(const std::string& text) {
    constexpr std::string_view WORDS =
        "ranged melee attackNotUsed moveNotUsed summoned meleeCast stealthed unstealthed awaken "
        "surround flank damaged frozen obstacle knockback hasInitiative creatureType| "
        "notCreatureType|";
    if (!text.starts_with("stat|")) return hasWord(WORDS, text);
    const auto parts = splitText(text.substr(5), ':');
    return parts.size() == 3 && hasWord("move attack range maxHealth health", parts[0]) &&
           hasWord("min max", parts[1]) && toNumber(parts[2]);
}

/// Tiles around the target: "3" for a square, "3x1" for a width and a height.
bool isArea(const std::string& text) {
    const auto sides = splitText(text, 'x');
    const auto isSide = [](const std::string& side) { return hasWord("1 2 3 4 5 6 7 8 9", side); };
    return text.empty() || hasWord("everywhere chain", text) ||
           (sides.size() <= 2 && std::all_of(sides.begin(), sides.end(), isSide));
}

/// The older way to say on whom a component acts: one word, or whose and which pieces.
bool areTargets(const std::string& text) {
    constexpr std::string_view SINGLE =
        "player enemyPlayer random friendly enemy units buildings castle allExceptCastle "
        "allExceptPrimary allExceptCastleAndPrimary randomExceptCastle";
    constexpr std::string_view KINDS =
        "units buildings castle all allExceptCastle allExceptPrimary random randomExceptCastle";
    const auto items = splitText(text, ',');
    if (items.empty()) return true;
    const auto words = splitText(items[0], '_');
    const bool isPair =
        words.size() == 2 && hasWord("friendly enemy all", words[0]) && hasWord(KINDS, words[1]);
    return (isPair || hasWord(SINGLE, items[0])) &&
           std::all_of(items.begin() + 1, items.end(), [](const std::string& item) {
               return hasWord("stealthed creatureType:", item);
           });
}

/// Whose and which pieces something may hit.
struct Reach {
    bool friendly = false, enemy = false;
    bool units = false, buildings = false, castle = false;

    bool meets(const Reach& other) const {
        return ((friendly && other.friendly) || (enemy && other.enemy)) &&
               ((units && other.units) || (buildings && other.buildings) ||
                (castle && other.castle));
    }
};

/// Of a target type such as "enemyUnit".
Reach reachOfCard(const std::string& type) {
    const auto ends = [&](const char* upper, const char* lower) {
        return type.ends_with(upper) || type == lower;
    };
    const bool all = ends("Target", "target") || type == "all";
    const bool summoned = all || ends("Summoned", "summoned");
    const bool building = ends("Building", "building");
    return {.friendly = !type.starts_with("enemy"),
            .enemy = !type.starts_with("friendly"),
            .units = summoned || ends("Unit", "unit"),
            .buildings = summoned || building,
            .castle = all || building || ends("Castle", "castle")};
}

Reach reachOfComponent(const ContentRow& component) {
    const std::string options = component.text("v2TargetOptions");
    const auto words = splitText(options, ',');
    const auto has = [&](const char* word) {
        return options.empty() || std::count(words.begin(), words.end(), word) > 0;
    };
    return {has("friendly"), has("enemy"), has("units"), has("buildings"), has("castle")};
}

/// Whether the component hits the card's target alone.
bool actsOnTarget(const ContentRow& component) {
    constexpr std::string_view HANDLERS =
        "DamageSpell EffectSpell FearSpell HealSpell KnockbackSpell MindControlSpell "
        "RemoveEffectSpell ReturnToHandSpell TransformSpell";
    constexpr std::string_view ELSEWHERE =
        "previous_list random random_area autoTargetCastle castleMagnet";
    const auto options = splitText(component.text("v2TargetOptions"), ',');
    return hasWord(HANDLERS, component.text("handler")) &&
           (component.text("area").empty() || hasWord("1 2", component.text("area"))) &&
           std::none_of(options.begin(), options.end(),
                        [&](const std::string& option) { return hasWord(ELSEWHERE, option); });
}

}  // namespace

void ContentCheck::checkCard(const ContentRow& card) {
    checkAim(card);
    checkReach(card);
    checkConditions(card);
    const std::string rebound = card.text("name") + "_rebound";
    if (card.text("rebound") == "1" && !exists("Spell", rebound))
        fault(card, "a card that rebounds needs another, named so and \"_rebound\"");
    if (card.text("rebound") == "1") checkShown(card, rebound);
    if (!card.text("trapReveal").empty()) checkShown(card, card.text("trapReveal"));
    for (const std::string& ability : card.list("abilityText"))
        checkTextOf(card, "card.augment." + ability);
}

/// What a player must have to play the card, or for some of its components.
void ContentCheck::checkConditions(const ContentRow& card) {
    for (const char* column : {"faction_component", "unitType_component"}) {
        const bool isFaction = column[0] == 'f';
        for (const std::string& entry : card.list(column)) {
            const auto parts = splitText(entry, ',');
            if (parts.size() != 2 || !exists("SpellComponent", parts[1])) {
                fault(card, fmt::format("\"{}\" holds \"{}\" and a component, not \"{}\"", column,
                                        isFaction ? "faction" : "creature type", entry));
            } else if (!isFaction) {
                checkType(card, parts[0]);
            } else if (!exists("Team", parts[0])) {
                fault(card, fmt::format("there is no faction \"{}\"", parts[0]));
            }
        }
    }
    constexpr std::string_view PLAIN = "requireAttack requireDeath requireHit requireRisingIncome";
    for (const std::string& restriction : splitText(card.text("restrictions"), ',')) {
        const auto parts = splitText(restriction, '|');
        if (hasWord(PLAIN, restriction)) continue;
        if (parts.size() > 1 && parts[0] == "requireUnitType") {
            checkType(card, parts[1]);
        } else if (parts.size() != 2 || parts[0] != "requireSacrificeFromTurn") {
            fault(card, fmt::format("the rules know no restriction \"{}\"", restriction));
        }
    }
}

void ContentCheck::checkAim(const ContentRow& card) {
    constexpr std::string_view PLACES =
        "__base __enemy_base __unit __companion __mid __directmid __teleport __tower force_center";
    const std::string value = card.text("target_value");
    if (card.text("target_type") == "area") {
        if (!value.empty() && !hasWord(PLACES, value) && !exists("Unit Building", value))
            fault(card, fmt::format("no card can be put on \"{}\"", value));
        return;
    }
    for (const std::string& filter : splitText(value, ',')) {
        if (!isFilter(filter))
            fault(card, fmt::format("no card can be aimed at pieces that are \"{}\"", filter));
        if (filter.find("reatureType|") == filter.npos) continue;
        for (const std::string& type : splitText(filter.substr(filter.find('|') + 1), ':'))
            if (type != "any") checkType(card, type);
    }
}

/// A component that acts where the card is aimed must be able to hit what stands there.
void ContentCheck::checkReach(const ContentRow& card) {
    const std::string type = card.text("target_type");
    if (type.empty() || type == "area" || type == "random") return;
    const Reach aimed = reachOfCard(type);
    for (const std::string& name : card.list("component")) {
        const ContentRow* component = find("SpellComponent", name);
        if (component && actsOnTarget(*component) && !aimed.meets(reachOfComponent(*component)))
            fault(card, fmt::format("\"{}\" never hits what the card is aimed at", name));
    }
}

void ContentCheck::checkComponent(const ContentRow& component) {
    const std::string handler = component.text("handler");
    const std::string command = component.text("command");
    const HandlerForm* form = nullptr;
    bool isHandler = false;
    for (const HandlerForm& one : spellHandlers()) {
        if (one.handler != handler) continue;
        isHandler = true;
        if (hasWord(one.commands, command.empty() ? "none" : command)) form = &one;
    }
    if (!isHandler) return fault(component, fmt::format("there is no handler \"{}\"", handler));
    if (!form) return fault(component, fmt::format("{} knows no command \"{}\"", handler, command));

    const auto values = component.list("value");
    if (values.empty() && form->value.isNeeded)
        fault(component, fmt::format("{} needs a value", handler));
    if (!values.empty()) checkHandlerValue(*form, values[0], component);

    if (!isArea(component.text("area")))
        fault(component, fmt::format("\"{}\" is no area", component.text("area")));
    if (!areTargets(component.text("targets")))
        fault(component, fmt::format("\"{}\" are no targets", component.text("targets")));
    // The area lies around the one that chance has picked.
    const auto options = splitText(component.text("v2TargetOptions"), ',');
    if (component.text("area") == "everywhere" && std::ranges::count(options, "random"))
        fault(component, "\"everywhere\" hits all, not a random one");
    for (const std::string& option : options) {
        const std::string value = option.substr(std::min(option.find(':'), option.size() - 1) + 1);
        if (option.starts_with("creatureType:") && value != "any") checkType(component, value);
        if (option.starts_with("creatureName:") && !exists("Unit Building", value))
            fault(component, fmt::format("there is no piece \"{}\"", value));
    }
}

void ContentCheck::checkHandlerValue(const HandlerForm& form, const std::string& value,
                                     const ContentRow& component) {
    // After a name a "|" and more may follow.
    const bool isName = form.value.kind == Rule::NAME;
    const std::string name = isName ? splitText(value + '|', '|')[0] : value;
    if (name == "__spell_name") return;
    checkText("value", form.value, component, name);
    // The card comes to a hand, where it is seen.
    if (isName && form.value.allowed == "Spell") checkShown(component, name);
}

}  // namespace pack
