#include "server/decks/Decks.h"

#include <algorithm>
#include <map>

#include "base/JsonLists.h"
#include "economy/DeckRules.h"
#include "platform/data/Random.h"
#include "rules/state/cards/GetCardInfo.h"
#include "server/belongings/Acts.h"
#include "server/content/CardTable.h"
#include "server/content/Newest.h"
#include "server/content/TableRows.h"
#include "server/sessions/StartData.h"
#include "server/storage/Database.h"
#include "wire/VerifyInput.h"
#include "wire/messages/Api.h"

namespace server {

using std::string_literals::operator""s;

namespace {

constexpr std::size_t ID_LENGTH = 16;
constexpr std::size_t LONGEST_LABEL = 100;
constexpr std::size_t MOST_TEAMS = 2;
constexpr const char* PLAIN_CASTLE = "neutral";
constexpr const char* COLUMNS =
    "id, account, label, castle, standard, teams, cards, "
    "(SELECT saves FROM deck_saves WHERE deck = id)";
constexpr const char* UNNAMED = "__auto";  // the client finds a name

std::string writeTexts(const std::vector<std::string>& texts) {
    return platform::writeJson(json::value(quill::writeList(texts)));
}

OwnDeck readDeck(const Row& row) {
    const auto texts = [&row](std::size_t column) {
        return quill::readTexts(readKept(row.text(column)));
    };
    return {.id = row.text(0),
            .account = row.text(1),
            .label = row.text(2),
            .castle = row.text(3),
            .isStandardMode = row.number(4) != 0,
            .teams = texts(5),
            .cards = texts(6),
            .saves = row.number(7)};
}

json::object describe(const OwnDeck& deck) {
    return {{"_id", deck.id},
            {"label", deck.label},
            {"castleName", deck.castle},
            {"isStandardMode", deck.isStandardMode},
            // Players are ranked, not their decks.
            {"isPlacementsComplete", true},
            {"placementMatchCount", 0},
            {"placementRequired", 0},
            {"stars", 0},
            {"rank", 0},
            {"teams", quill::writeList(deck.teams)},
            {"cards", quill::writeList(deck.cards)},
            {"saves", deck.saves}};
}

Refusal refusal(const std::string& deckId, const char* error) {
    return Refusal(wire::DeckSaved{.deckId = deckId, .error = error});
}

/// The factions that somebody can play.
struct ActiveTeams {
    explicit ActiveTeams(const json::object& tables) : names(namesWith(tables, "Team", "active")) {}
    std::vector<std::string> names;
};

}  // namespace

Decks::Decks(Database& database, Book& book, Versions& versions, Acts& acts, StartData& startData)
    : database_(database), book_(book), versions_(versions) {
    database_.run(
        "CREATE TABLE IF NOT EXISTS decks (number INTEGER PRIMARY KEY, id TEXT UNIQUE NOT NULL, "
        "account TEXT NOT NULL, label TEXT NOT NULL, castle TEXT NOT NULL, "
        "standard INTEGER NOT NULL, teams TEXT NOT NULL, cards TEXT NOT NULL)");
    database_.run("CREATE INDEX IF NOT EXISTS decks_of_account ON decks (account)");
    database_.run(
        "CREATE TABLE IF NOT EXISTS deck_saves (deck TEXT PRIMARY KEY, saves INTEGER NOT NULL)");
    startData.add(wire::Api::DECKS, [this](const std::string& account, wire::StartData& data) {
        json::array decks;
        for (const OwnDeck& deck : all(account)) decks.push_back(describe(deck));
        if (!data.decksAndLevels) data.decksAndLevels.emplace();
        (*data.decksAndLevels)["decks"] = std::move(decks);
    });
    // Shelves of old may be too full.
    startData.before([this](const std::string& account) { makeRoom(account); });
    acts.add(this, &Decks::save);
    acts.add(this, &Decks::create);
    acts.add(this, &Decks::remove);
    acts.add(this, &Decks::setCastle);
}

// ---- What is kept ----

std::vector<OwnDeck> Decks::all(const std::string& account) {
    return database_.readAll("SELECT "s + COLUMNS + " FROM decks WHERE account = ? ORDER BY number",
                             {account}, readDeck);
}

std::optional<OwnDeck> Decks::find(const std::string& id) {
    return database_.readFirst("SELECT "s + COLUMNS + " FROM decks WHERE id = ?", {id}, readDeck);
}

void Decks::insert(const OwnDeck& deck) {
    database_.run(
        "INSERT INTO decks (id, account, label, castle, standard, teams, cards) "
        "VALUES (?, ?, ?, ?, ?, ?, ?)",
        {deck.id, deck.account, deck.label, deck.castle, std::int64_t(deck.isStandardMode),
         writeTexts(deck.teams), writeTexts(deck.cards)});
}

void Decks::setCards(const OwnDeck& deck) {
    database_.run("UPDATE decks SET label = ?, teams = ?, cards = ? WHERE id = ?",
                  {deck.label, writeTexts(deck.teams), writeTexts(deck.cards), deck.id});
}

void Decks::add(const std::string& account, std::vector<std::string> teams,
                std::vector<std::string> cards, const std::string& label) {
    std::map<std::string, std::int64_t> copies;
    std::erase_if(cards, [&](const std::string& card) {
        return ++copies[card] > book_.amount(account, Goods::CARD, card);
    });
    insert({.id = platform::secretText(ID_LENGTH),
            .account = account,
            .label = label.empty() ? UNNAMED : label,
            .castle = PLAIN_CASTLE,
            .teams = std::move(teams),
            .cards = std::move(cards)});
    makeRoom(account);
}

void Decks::makeRoom(const std::string& account) {
    const std::int64_t decks = std::ssize(all(account));
    const std::int64_t places = book_.amount(account, Goods::DECK_SLOT);
    if (places >= decks) return;
    book_.change(account, {Goods::DECK_SLOT, "", decks - places}, {"decks", std::to_string(decks)});
}

void Decks::trim(const std::string& account, std::string_view card, std::int64_t copies) {
    for (OwnDeck& deck : all(account)) {
        std::int64_t kept = 0;
        // As the client does, which keeps those at the end.
        const auto begin = std::remove_if(
            deck.cards.rbegin(), deck.cards.rend(),
            [&](const std::string& each) { return each == card && ++kept > copies; });
        if (begin == deck.cards.rend()) continue;
        deck.cards.erase(deck.cards.begin(), begin.base());
        setCards(deck);
    }
}

// ---- The rules ----

bool Decks::isAllowed(const OwnDeck& deck) {
    const auto& table = newest<CardTable>(versions_);
    if (std::ssize(deck.cards) > table.limits().deckSizeMinimum) return false;
    std::map<std::string, std::int64_t> ofSource;
    for (const std::string& name : deck.cards) {
        const quill::Spell* card = table.spell(name);
        if (!card || quill::DeckRules::isTooProud(*card, deck.teams) ||
            !quill::DeckRules::fits(*card, table.card(name), deck.teams, deck.isStandardMode)) {
            return false;
        }
        const std::int64_t alike = ++ofSource[quill::GetCardInfo::getSourceNameFromSpell(*card)];
        if (alike > table.limits().individualSpellLimit) return false;
    }
    return missing(deck).empty();
}

json::object Decks::missing(const OwnDeck& deck) const {
    std::map<std::string_view, std::int64_t> copies;
    for (const std::string& name : deck.cards) ++copies[name];
    json::object missing;
    for (const auto& [name, count] : copies) {
        const std::int64_t owned = book_.amount(deck.account, Goods::CARD, name);
        if (owned < count) missing[name] = owned;
    }
    return missing;
}

std::optional<OwnDeck> Decks::playable(const std::string& account, const std::string& id) {
    auto deck = find(id);
    const auto& limits = newest<CardTable>(versions_).limits();
    const bool isWhole = deck && deck->account == account &&
                         std::ssize(deck->cards) == limits.deckSizeMinimum && isAllowed(*deck);
    return isWhole ? std::move(deck) : std::nullopt;
}

// ---- What players ask for ----

OwnDeck Decks::ownOf(const Act& act, const std::string& deckId) {
    auto deck = find(deckId);
    if (deck && deck->account == act.account) return std::move(*deck);
    throw Refusal(wire::DeckSaved{.deckId = deckId, .error = "invalid_deck", .isGone = true});
}

wire::DeckSaved Decks::save(const Act& act, const wire::SaveDeck& wish) {
    OwnDeck deck = ownOf(act, wish.deckId);
    // Or a message that was cut short would empty it.
    if (!wish.cardList) throw refusal(wish.deckId, "invalid_deck");
    const OwnDeck before = deck;
    deck.label = wish.label;
    deck.cards = *wish.cardList;
    if (deck.label.size() > LONGEST_LABEL || !quill::VerifyName::validCharacters(deck.label)) {
        throw refusal(deck.id, "invalid_name");
    }
    // The client may only have put another one first.
    if (!std::ranges::is_permutation(wish.teams, deck.teams)) {
        throw refusal(deck.id, "invalid_deck");
    }
    deck.teams = wish.teams;
    // The answer to the first time may have got lost.
    if (deck.label == before.label && deck.teams == before.teams && deck.cards == before.cards) {
        return {.deckId = deck.id, .saves = deck.saves};
    }
    // A device that was away must not undo what was changed elsewhere meanwhile.
    if (wish.saves && *wish.saves != deck.saves) throw refusal(deck.id, "changed");
    if (!isAllowed(deck)) {
        throw Refusal(
            wire::DeckSaved{.deckId = deck.id, .error = "invalid_deck", .missing = missing(deck)});
    }
    setCards(deck);
    ++deck.saves;
    database_.run("INSERT OR REPLACE INTO deck_saves VALUES (?, ?)", {deck.id, deck.saves});
    return {.deckId = deck.id, .saves = deck.saves};
}

wire::DeckCreated Decks::create(const Act& act, const wire::CreateDeck& wish) {
    const auto& teams = wish.teams;
    const auto& known = newest<ActiveTeams>(versions_).names;
    const bool isKnown = std::ranges::all_of(teams, [&](const std::string& team) {
        return std::ranges::count(known, team) > 0 && std::ranges::count(teams, team) == 1 &&
               book_.amount(act.account, Goods::FACTION, team) > 0;
    });
    if (teams.empty() || teams.size() > MOST_TEAMS || !isKnown) {
        throw refusal({}, "invalid_teams");
    }
    if (std::ssize(all(act.account)) >= book_.amount(act.account, Goods::DECK_SLOT)) {
        throw refusal({}, "no_slot");
    }
    const OwnDeck deck{.id = platform::secretText(ID_LENGTH),
                       .account = act.account,
                       .label = UNNAMED,
                       .castle = PLAIN_CASTLE,
                       .isStandardMode = wish.standardMode,
                       .teams = teams};
    insert(deck);
    return {deck.id, describe(deck)};
}

wire::DeckDeleted Decks::remove(const Act& act, const wire::DeleteDeck& wish) {
    const std::string& id = wish.deckId;
    // One that isn't there any more is deleted already.
    if (find(id)) {
        database_.run("DELETE FROM decks WHERE id = ?", {ownOf(act, id).id});
        database_.run("DELETE FROM deck_saves WHERE deck = ?", {id});
    }
    return {id};
}

wire::CastleSet Decks::setCastle(const Act& act, const wire::UpdateCastle& wish) {
    const std::string& castle = wish.castleName;
    const OwnDeck deck = ownOf(act, wish.deckId);
    if (castle != PLAIN_CASTLE && book_.amount(act.account, Goods::CASTLE, castle) == 0) {
        throw refusal(deck.id, "not_owned");
    }
    database_.run("UPDATE decks SET castle = ? WHERE id = ?", {castle, deck.id});
    return {deck.id, castle};
}

}  // namespace server
