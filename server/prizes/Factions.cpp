/*
 * Lets an account join a faction: books the faction and its gift cards, builds a deck of them and
 * may have the client celebrate. The gifts come from the "Team" rows of the newest content, which
 * also decide whether a faction exists. The constructor registers two callbacks, which list a
 * player's factions at the start and add the cards to the announcement.
 */
#include "server/prizes/Factions.h"

#include "base/JsonLists.h"
#include "economy/Card.h"
#include "server/belongings/Book.h"
#include "server/collection/Collection.h"
#include "server/content/Economy.h"
#include "server/content/Newest.h"
#include "server/content/TableRows.h"
#include "server/decks/Decks.h"
#include "server/rewards/Rewards.h"
#include "server/sessions/StartData.h"

namespace server {

namespace {

/// The cards that each faction brings.
struct Gifts {
    // Keyed by the faction's name; if two rows share one, the later row counts.
    explicit Gifts(const json::object& tables) {
        for (const quill::Received& row : rowsOf(tables, "Team")) {
            ofFaction[row.text("name")] = quill::readCards(row.texts("gift"));
        }
    }
    std::map<std::string, std::vector<std::string>> ofFaction;
};

}  // namespace

Factions::Factions(Book& book, Decks& decks, Versions& versions, Rewards& rewards,
                   StartData& startData)
    : book_(book), decks_(decks), versions_(versions), rewards_(rewards) {
    startData.add([this](const std::string& account, wire::StartData& data) {
        // Created even when the player has no faction, so the list is then empty rather than
        // absent.
        auto& factions = data.factions.emplace();
        for (const auto& [name, amount] : book_.all(account, Goods::FACTION)) {
            factions.push_back(name);
        }
    });
    rewards_.complete<wire::FactionUnlocked>([this](const std::string& account, auto& unlocked) {
        const auto& gifts = newest<Gifts>(versions_).ofFaction;
        const auto gift = gifts.find(unlocked.factionName);
        if (gift == gifts.end()) return;  // the content has lost it
        // Counted from the book when the announcement is completed, so it includes copies that the
        // player had before.
        unlocked.cardUpdates = {gift->second, countCards(book_, account, gift->second)};
    });
}

bool Factions::exists(const std::string& faction) const {
    return newest<Gifts>(versions_).ofFaction.contains(faction);
}

void Factions::join(const std::string& account, const std::string& faction, const Cause& cause,
                    bool isShown) {
    const auto& gifts = newest<Gifts>(versions_).ofFaction;
    const auto gift = gifts.find(faction);
    // Must come before anything is booked: joining twice would otherwise give the cards and the
    // deck again.
    if (gift == gifts.end() || book_.amount(account, Goods::FACTION, faction) > 0) return;
    book_.change(account, {Goods::FACTION, faction}, cause);
    addCards(book_, account, gift->second, cause);
    // Together with what all players begin with, its cards are a whole deck.
    auto deck = quill::readCards(newest<Economy>(versions_).newPlayerCards);
    // The faction's own cards go to the front, ahead of those that everybody begins with.
    deck.insert(deck.begin(), gift->second.begin(), gift->second.end());
    decks_.add(account, {faction}, std::move(deck));
    if (isShown) rewards_.show(account, wire::FactionUnlocked{faction}, cause);
}

}  // namespace server
