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
    const ContentRow* spell = find("Spell", name);
    if (spell && (spell->list("component").empty() || spell->text("target_type") == "random"))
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
    const double needed = toNumber(limit.text("deckSizeMinimum")).value_or(0);
    double size = 0;
    for (const std::string& entry : deck.list("cards")) {
        const auto parts = splitText(entry, ',');
        const double count = parts.size() == 2 ? toNumber(parts[1]).value_or(0) : 0;
        const ContentRow* card = parts.empty() ? nullptr : find("Spell", parts[0]);
        if (count < 1 || count > copies || !card)
            fault(deck, fmt::format("\"{}\" is no card with a number from 1 to {}", entry, copies));
        else
            checkInDeck(*card, deck);
        size += count;
    }
    if (size != needed) fault(deck, fmt::format("the deck has {} cards, not {}", size, needed));
}

void ContentCheck::checkInDeck(const ContentRow& card, const ContentRow& deck) {
    const auto teams = deck.list("team");
    const std::string name = card.text("name"), team = card.text("team");
    if (!team.empty() && std::count(teams.begin(), teams.end(), team) == 0)
        fault(deck, fmt::format("\"{}\" is of another faction", name));
    if (card.text("mono_faction") == "1" && teams.size() > 1)
        fault(deck, fmt::format("\"{}\" goes only into decks of one faction", name));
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
