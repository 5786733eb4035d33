#include "server/collection/Factions.h"

#include "base/JsonLists.h"
#include "server/belongings/Book.h"
#include "server/collection/Collection.h"
#include "server/content/Economy.h"
#include "server/content/Newest.h"
#include "server/decks/Decks.h"
#include "server/matches/TableRows.h"
#include "server/sessions/StartData.h"
#include "server/sockets/Sockets.h"
#include "server/storage/Database.h"

namespace server {

namespace {

/// The cards that each faction brings.
struct Gifts {
    explicit Gifts(const json::object& tables) {
        const json::value& rows = platform::member(tables, "Team");
        if (!rows.is_array()) return;
        for (const json::value& row : rows.get_array()) {
            ofFaction[quill::toPlainText(platform::member(row, "name"))] =
                readCards(platform::member(row, "gift"));
        }
    }
    std::map<std::string, std::vector<std::string>> ofFaction;
};

}  // namespace

Factions::Factions(Database& database, Book& book, Decks& decks, Versions& versions,
                   Sockets& sockets, StartData& startData)
    : database_(database), book_(book), decks_(decks), versions_(versions), sockets_(sockets) {
    // Those that a client may not know of yet.
    database_.run(
        "CREATE TABLE IF NOT EXISTS new_factions (account TEXT NOT NULL, faction TEXT NOT NULL, "
        "PRIMARY KEY (account, faction)) WITHOUT ROWID");
    startData.add([this](const std::string& account, json::object& data) {
        json::array names;
        for (const auto& [name, amount] : book_.all(account, Goods::FACTION)) {
            names.emplace_back(name);
        }
        data["factions"] = std::move(names);
        database_.run("DELETE FROM new_factions WHERE account = ?", {account});
    });
    sockets.whenJoined([this](Peer& peer) {
        if (peer.serverName() != "meta") return;
        for (const Row& row : database_.rows("SELECT faction FROM new_factions WHERE account = ?",
                                             {peer.account()})) {
            if (exists(row.text(0))) tell(peer, row.text(0));
        }
    });
}

bool Factions::exists(const std::string& faction) const {
    return newest<Gifts>(versions_).ofFaction.contains(faction);
}

void Factions::join(const std::string& account, const std::string& faction, const Cause& cause,
                    bool isShown) {
    const auto& gifts = newest<Gifts>(versions_).ofFaction;
    const auto gift = gifts.find(faction);
    if (gift == gifts.end() || book_.amount(account, Goods::FACTION, faction) > 0) return;
    book_.change(account, {Goods::FACTION, faction}, cause);
    addCards(book_, account, gift->second, cause);
    // Together with what all players begin with, its cards are a whole deck.
    auto deck = readCards(newest<Economy>(versions_).newPlayerCards);
    deck.insert(deck.begin(), gift->second.begin(), gift->second.end());
    decks_.add(account, {faction}, std::move(deck));
    if (!isShown) return;
    database_.run("INSERT OR IGNORE INTO new_factions VALUES (?, ?)", {account, faction});
    database_.afterwards([this, account, faction] {
        for (const auto& peer : sockets_.peersOf(account, "meta")) tell(*peer, faction);
    });
}

void Factions::tell(Peer& peer, const std::string& faction) const {
    const auto& cards = newest<Gifts>(versions_).ofFaction.at(faction);
    peer.send("factionUnlocked", {{"factionName", faction},
                                  {"cardUpdates",
                                   {{"cards", quill::writeList(cards)},
                                    {"updates", countCards(book_, peer.account(), cards)}}}});
}

}  // namespace server
