#include <fmt/format.h>

#include <algorithm>

#include "content/pack/ContentCheck.h"
#include "content/pack/Source.h"

namespace pack {

namespace {

const Meaning* findMeaning(const std::vector<Meaning>& meanings, std::string_view name) {
    for (const Meaning& meaning : meanings)
        if (hasWord(meaning.names, name)) return &meaning;
    return nullptr;
}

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

}  // namespace

void ContentCheck::checkMeaning(const std::vector<Meaning>& meanings, std::string_view name,
                                const std::string& value, const ContentRow& row) {
    const Meaning* meaning = findMeaning(meanings, name);
    if (!meaning) return fault(row, fmt::format("the rules know no \"{}\"", name));
    const Rule& rule = meaning->value;
    if (rule.kind != Rule::WHOLE && rule.kind != Rule::REAL) {
        checkText(name, rule, row, value);
    } else if (const auto number = toNumber(value)) {
        checkNumber(name, rule, row, *number);
    } else {
        fault(row, fmt::format("\"{}\" takes a number, not \"{}\"", name, value));
    }
}

void ContentCheck::checkType(const ContentRow& row, const std::string& type) {
    if (!creatureTypes_.contains(type))
        fault(row, fmt::format("no unit has the creature type \"{}\"", type));
}

void ContentCheck::checkTextOf(const ContentRow& row, const std::string& key) {
    if (!textKeys_.contains(key)) fault(row, fmt::format("there is no text \"{}\"", key));
}

void ContentCheck::checkPiece(const ContentRow& piece) {
    const auto specials = piece.list("special");
    const auto values = piece.list("special_value");
    if (specials.size() != values.size())
        return fault(piece, "\"special\" and \"special_value\" differ in length");
    for (std::size_t i = 0; i < specials.size(); ++i)
        checkMeaning(pieceSpecials(), specials[i], values[i], piece);

    for (const std::string& type : piece.list("bonusCreatureType")) checkType(piece, type);
    for (const std::string& condition : piece.list("bonusCondition")) {
        const auto parts = splitText(condition, '|');
        const bool good = condition.empty() || condition == "notSelf" || condition == "charge" ||
                          condition == "awaken" || condition == "aura_5" ||
                          (parts.size() == 2 && parts[0] == "faction" &&
                           (parts[1] == "neutral" || exists("Team", parts[1])));
        if (!good) fault(piece, fmt::format("the rules know no condition \"{}\"", condition));
    }
    const auto synergy = splitText(piece.text("synergy_bonus"), ',');
    if (!synergy.empty()) {
        if (synergy[0] != "any") checkType(piece, synergy[0]);
        checkText("synergy_bonus", {.kind = Rule::NAME, .allowed = "Effect"}, piece,
                  synergy.size() > 1 ? synergy[1] : "");
    }
    for (const std::string& type : splitText(piece.text("creatureType"), ','))
        checkTextOf(piece, "unit.creatureType." + type);
    if (!piece.text("spell_display").empty()) checkShown(piece, piece.text("spell_display"));
}

void ContentCheck::checkCard(const ContentRow& card) {
    checkAim(card);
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
    for (const std::string& restriction : splitText(card.text("restrictions"), ',')) {
        const auto parts = splitText(restriction, '|');
        if (parts.size() > 1 && parts[0] == "requireUnitType") {
            checkType(card, parts[1]);
        } else if (parts.size() != 2 || parts[0] != "requireSacrificeFromTurn") {
            fault(card, fmt::format("the rules know no restriction \"{}\"", restriction));
        }
    }
    const std::string rebound = card.text("name") + "_rebound";
    if (card.text("rebound") == "1" && !exists("Spell", rebound))
        fault(card, "a card that rebounds needs another, named so and \"_rebound\"");
    if (card.text("rebound") == "1") checkShown(card, rebound);
    if (!card.text("trapReveal").empty()) checkShown(card, card.text("trapReveal"));
    for (const std::string& ability : card.list("abilityText"))
        checkTextOf(card, "card.augment." + ability);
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
    for (const std::string& option : splitText(component.text("v2TargetOptions"), ',')) {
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

void ContentCheck::checkEffect(const ContentRow& effect) {
    const auto kinds = effect.list("effect");
    const auto values = effect.list("value");
    if (kinds.size() != values.size())
        return fault(effect, "\"effect\" and \"value\" differ in length");
    for (std::size_t i = 0; i < kinds.size(); ++i)
        checkMeaning(effectKinds(), kinds[i], values[i], effect);
    for (const char* column : {"duration", "stack", "charges"})
        if (effect.list(column).size() > kinds.size())
            fault(effect, fmt::format("\"{}\" is longer than \"effect\"", column));
}

void ContentCheck::checkCollectible(const ContentRow& card) {
    const std::string name = card.text("spell_name");
    checkShown(card, name);
    const auto spells = tables_.find("Spell");
    if (spells == tables_.end()) return;
    for (const ContentRow& spell : spells->second)
        if (spell.text("name") == name &&
            (spell.list("component").empty() || spell.text("target_type") == "random"))
            fault(card, fmt::format("nobody can play \"{}\"", name));
}

void ContentCheck::checkShown(const ContentRow& row, const std::string& card) {
    checkTextOf(row, "spell.title." + card);
    checkTextOf(row, "spell.longText." + card);
}

void ContentCheck::checkDeck(const ContentRow& deck) {
    const auto limits = tables_.find("MetaGameConfig");
    if (limits == tables_.end() || limits->second.empty()) return;
    const ContentRow& limit = limits->second[0];
    const double copies = toNumber(limit.text("individualSpellLimit")).value_or(0);
    const double smallest = toNumber(limit.text("deckSizeMinimum")).value_or(0);
    double size = 0;
    for (const std::string& entry : deck.list("cards")) {
        const auto parts = splitText(entry, ',');
        const double count = parts.size() == 2 ? toNumber(parts[1]).value_or(0) : 0;
        if (count < 1 || count > copies || !exists("Spell", parts[0]))
            fault(deck, fmt::format("\"{}\" is no card with a number from 1 to {}", entry, copies));
        size += count;
    }
    if (size < smallest)
        fault(deck, fmt::format("the deck has {} cards, but needs {}", size, smallest));
}

void ContentCheck::checkNeededRows() {
    // Rows that the game asks for by their names.
    constexpr struct {
        const char* table;
        const char* name;
    } NEEDED[] = {
        {"Building", "castle"},
        {"CustomCastle", "neutral"},
        {"GameMode", "standard"},
        {"SpellComponent", "rebound"},
        {"Effect", "attack_100"},
        {"Effect", "freeze"},
        {"Effect", "permanent_attack_reduce"},
        {"Effect", "permanent_health_reduce"},
        {"Effect", "permanent_max_health"},
        {"Effect", "permanent_move_increase"},
        {"Effect", "summon_sick_attack"},
        {"Effect", "summon_sick_move"},
    };
    for (const auto& [table, name] : NEEDED)
        if (!exists(table, name))
            faults_.push_back(fmt::format("the table \"{}\" needs a row \"{}\"", table, name));
}

}  // namespace pack
