#include <fmt/format.h>

#include <algorithm>
#include <cmath>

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
    if (!textKeys_.contains("spell.joke." + card)) checkTextOf(row, "spell.longText." + card);
}

void ContentCheck::checkDeck(const ContentRow& deck) {
    const double needed = limit("deckSizeMinimum");
    const double size = checkCards(deck, "cards", "team");
    if (size != needed) fault(deck, fmt::format("the deck has {} cards, not {}", size, needed));
}

void ContentCheck::checkBundled(const ContentRow& item) {
    std::vector<std::string> teams;
    for (const ContentRow& other : tables_.at("CardBundleItem")) {
        const ContentRow* card = find("Spell", other.text("item"));
        if (!card || other.text("bundle_name") != item.text("bundle_name")) continue;
        const std::string team = card->text("team");
        if (!team.empty() && !std::count(teams.begin(), teams.end(), team)) teams.push_back(team);
    }
    if (const ContentRow* card = find("Spell", item.text("item"))) checkInDeck(*card, item, teams);
}

double ContentCheck::limit(std::string_view name) const {
    const auto limits = tables_.find("MetaGameConfig");
    if (limits == tables_.end() || limits->second.empty()) return 0;
    return toNumber(limits->second[0].text(name)).value_or(0);
}

double ContentCheck::checkCards(const ContentRow& row, std::string_view cards,
                                std::string_view team) {
    const double copies = limit("individualSpellLimit");
    double size = 0;
    for (const std::string& entry : row.list(cards)) {
        const auto parts = splitText(entry, ',');
        const double count = parts.size() == 2 ? toNumber(parts[1]).value_or(0) : 0;
        const ContentRow* card = parts.empty() ? nullptr : find("Spell", parts[0]);
        if (count < 1 || count > copies || !card)
            fault(row, fmt::format("\"{}\" is no card with a number from 1 to {}", entry, copies));
        else
            checkInDeck(*card, row, row.list(team));
        size += count;
    }
    return size;
}

void ContentCheck::checkInDeck(const ContentRow& card, const ContentRow& deck,
                               const std::vector<std::string>& teams) {
    const std::string name = card.text("name"), team = card.text("team");
    if (!team.empty() && std::count(teams.begin(), teams.end(), team) == 0)
        fault(deck, fmt::format("\"{}\" is of another faction", name));
    if (card.text("mono_faction") == "1" && teams.size() > 1)
        fault(deck, fmt::format("\"{}\" goes only into decks of one faction", name));
}

void ContentCheck::checkScenario(const ContentRow& scenario) {
    Names tiles;
    for (const std::string side : {"side1_", "side2_"}) {
        const double size = checkCards(scenario, side + "cards", side + "team");
        if (size < toNumber(scenario.text(side + "hand")).value_or(1))
            fault(scenario, fmt::format("\"{}cards\" has too few cards", side));
        for (const std::string& entry : scenario.list(side + "pieces"))
            checkPlace(scenario, entry, tiles);
    }
}

void ContentCheck::checkPlace(const ContentRow& scenario, const std::string& entry, Names& tiles) {
    const auto parts = splitText(entry, ',');
    const auto isWithin = [&](std::size_t part, double least, double most) {
        const auto number = toNumber(parts[part]);
        return number && *number >= least && *number <= most && *number == std::trunc(*number);
    };
    const bool isPiece = (parts.size() == 3 || parts.size() == 4) &&
                         (parts[0] == "castle" || exists("Unit", parts[0])) &&
                         isWithin(1, 12, 20) && isWithin(2, 10, 14) &&
                         (parts.size() == 3 || isWithin(3, 1, 200));
    if (!isPiece)
        fault(scenario, fmt::format("\"{}\" is no unit or castle with its tile", entry));
    else if (!tiles.insert(parts[1] + ',' + parts[2]).second)
        fault(scenario, fmt::format("\"{}\" stands where another piece is", entry));
}

bool ContentCheck::areCopies(const std::string& text) const {
    const auto parts = splitText(text, ',');
    return parts.size() == 2 && exists("Spell", parts[0]) && toNumber(parts[1]).value_or(0) >= 1;
}

bool ContentCheck::isReward(const std::string& text) const {
    // What players get by number, and what by its name in a table.
    constexpr std::string_view AMOUNTS = "cardPoints shards silverAward";
    constexpr std::pair<std::string_view, std::string_view> THINGS[] = {
        {"cards", "Spell"},
        {"pack", "Pack"},
        {"castleEarned", "CustomCastle"},
        {"factionUnlocked", "Team"},
    };
    const auto parts = splitText(text, ',');
    if (parts.size() != 2) return false;
    if (hasWord(AMOUNTS, parts[0])) return toNumber(parts[1]).value_or(0) >= 1;
    return std::ranges::any_of(THINGS, [&](const auto& thing) {
        return parts[0] == thing.first && exists(thing.second, parts[1]);
    });
}

void ContentCheck::checkTexts() {
    constexpr struct {
        const char* table;
        const char* keys;  // each followed by the name
    } SHOWN[] = {
        {"Quest", "quest.title. quest.body."},
        {"Pack", "pack.name."},
        {"CustomCastle", "_castle."},
        {"Ranks", "rank."},
        {"TournamentMode", "tournamentMode.title. tournamentMode.body."},
        {"SpecialEvent", "specialEvent.title. specialEvent.body."},
        {"StoreEvent", "store.event.title. storeEvent.body."},
        {"Store", "store.title. store.desc."},
    };
    // They show what they stand for.
    constexpr std::string_view SILENT = "castle daily_deal __timed_deal";
    for (const auto& [table, keys] : SHOWN) {
        const auto found = tables_.find(table);
        if (found == tables_.end()) continue;
        for (const ContentRow& row : found->second) {
            if (hasWord(SILENT, row.text("type")) && found->first == "Store") continue;
            for (const std::string& key : splitText(keys, ' '))
                checkTextOf(row, key + row.text("name"));
        }
    }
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
