#include "server/packs/Packs.h"

#include <algorithm>
#include <cmath>

#include "base/JsonLists.h"
#include "economy/Days.h"
#include "platform/tween/Clock.h"
#include "server/belongings/Acts.h"
#include "server/collection/Collection.h"
#include "server/content/CardTable.h"
#include "server/content/Economy.h"
#include "server/content/Newest.h"
#include "server/packs/PackTable.h"
#include "server/rewards/Rewards.h"
#include "server/sessions/StartData.h"
#include "server/sockets/Sockets.h"
#include "server/storage/Database.h"
#include "wire/messages/Api.h"

namespace server {

namespace {

constexpr std::int32_t FREE_PACK = -99;  // the id by which clients know it
constexpr double IMPATIENCE = 5;         // seconds by which a client's clock may be ahead
constexpr double SECONDS_AN_HOUR = 3600;

quill::PackInfo infoFor(Versions& versions) {
    const auto& table = newest<PackTable>(versions);
    quill::PackInfo info;
    static_cast<quill::PackChances&>(info) = table.odds();
    if (const PackKind* quire = table.find(newest<Economy>(versions).questPack)) {
        info.count = quire->cards;
    }
    return info;
}

/// What was in an opened pack.
json::object readContent(const Row& row) {
    json::object content = readKeptObject(row.text(0));
    if (!platform::member(content, "cards").is_array()) throw Damaged("a pack without cards");
    return content;
}

Refusal refusal(const wire::OpenPack& wish, const char* status) {
    return Refusal({{"status", status}, {"packName", wish.itemName}, {"packId", wish.id}});
}

}  // namespace

Packs::Packs(const Host& host, Acts& acts, Rewards& rewards, StartData& startData,
             std::uint64_t seed)
    : host_(host), random_(seed) {
    // `content` is what was in it, once it is open. A number is never used again: clients remember
    // which packs they have opened.
    host_.database.run(
        "CREATE TABLE IF NOT EXISTS packs (id INTEGER PRIMARY KEY AUTOINCREMENT, "
        "account TEXT NOT NULL, kind TEXT NOT NULL, content TEXT)");
    host_.database.run("CREATE INDEX IF NOT EXISTS packs_of_account ON packs (account)");
    host_.database.run(
        "CREATE TABLE IF NOT EXISTS free_packs (account TEXT PRIMARY KEY, opened INTEGER NOT NULL, "
        "content TEXT) WITHOUT ROWID");

    startData.add(wire::Api::PACKS, [this](const std::string& account, wire::StartData& data) {
        data.packs = list(account);
    });
    rewards.complete("pack", [this](const std::string& account, json::object& reward) {
        reward["userAllPacks"] = list(account);
    });
    host_.sockets.whenJoined(META_SERVER, [this](Peer& peer) {
        const quill::PackInfo info = infoFor(host_.versions);
        if (info.count != 0) peer.send(wire::PackInfo{info.save()});
    });
    // Cards may have gone since the answer was given.
    const auto renew = [this](const std::string& account, json::object& answer) {
        if (!answer.contains("cards")) return;
        answer["updates"] = countCards(host_.book, account, quill::readTexts(answer["cards"]));
    };
    acts.add(this, &Packs::open, renew);
    host_.sockets.add(Access::PLAYERS, this, &Packs::confirmSeen);
}

void Packs::add(const std::string& account, const std::string& kind, std::int64_t count,
                const Cause& cause) {
    host_.database.atomically([&] {
        host_.book.change(account, {Goods::PACK, kind, count}, cause);
        for (std::int64_t i = 0; i < count; ++i) {
            host_.database.run("INSERT INTO packs (account, kind) VALUES (?, ?)", {account, kind});
        }
    });
}

bool Packs::exists(std::string_view kind) const {
    return newest<PackTable>(host_.versions).find(kind) != nullptr;
}

json::object Packs::list(const std::string& account) const {
    json::object table;
    for (const Row& row : host_.database.rows(
             "SELECT id, kind FROM packs WHERE account = ? ORDER BY id", {account})) {
        json::value& packs = table[row.text(1)];
        if (!packs.is_array()) packs.emplace_array();
        packs.get_array().push_back({{"id", row.number(0)}, {"openPrice", 0}});
    }
    return {{"table", std::move(table)}};
}

json::object Packs::open(const Act& act, const wire::OpenPack& wish) {
    const std::string& name = wish.itemName;
    const std::int32_t id = wish.id;
    if (id == FREE_PACK) return openFreePack(act, wish);
    const auto pack =
        host_.database.row("SELECT 1 FROM packs WHERE id = ? AND account = ? AND kind = ?",
                           {std::int64_t(id), act.account, name});
    if (!pack || !exists(name)) throw refusal(wish, "invalidPack");
    auto content =
        host_.database.readFirst("SELECT content FROM packs WHERE id = ? AND content IS NOT NULL",
                                 {std::int64_t(id)}, readContent);
    if (!content) {
        content = draw(act, name);
        host_.database.run("UPDATE packs SET content = ? WHERE id = ?",
                           {platform::writeJson(*content), std::int64_t(id)});
    }
    return answer(act.account, name, id, std::move(*content));
}

json::object Packs::openFreePack(const Act& act, const wire::OpenPack& wish) {
    const std::string& name = wish.itemName;
    if (name != newest<Economy>(host_.versions).freePack || !exists(name)) {
        throw refusal(wish, "invalidPack");
    }
    std::optional<json::object> content;
    if (untilFreePack(act.account) > IMPATIENCE) {
        content = host_.database.readFirst(
            "SELECT content FROM free_packs WHERE account = ? AND content IS NOT NULL",
            {act.account}, readContent);
        if (!content) throw refusal(wish, "notYet");
    } else {
        content = draw(act, name);
        host_.database.run(
            "INSERT OR REPLACE INTO free_packs (account, opened, content) VALUES (?, ?, ?)",
            {act.account, host_.clock.wallTime() / 1000, platform::writeJson(*content)});
    }
    json::object opened = answer(act.account, name, FREE_PACK, std::move(*content));
    opened["timedFreeUpdateSeconds"] = untilFreePack(act.account);
    return opened;
}

double Packs::untilFreePack(const std::string& account) const {
    const auto last =
        host_.database.row("SELECT opened FROM free_packs WHERE account = ?", {account});
    if (!last) return 0;
    const double wait = newest<Economy>(host_.versions).freePackHours * SECONDS_AN_HOUR;
    const double now = double(host_.clock.wallTime()) / 1000;
    return quill::Days::waitLeft(double(last->number(0)) + wait, now, wait);
}

/// What is in the pack belongs to the player from now on.
json::object Packs::draw(const Act& act, const std::string& name) {
    const auto& table = newest<PackTable>(host_.versions);
    const PackKind& kind = *table.find(name);
    const PackOdds& odds = table.odds();
    const Cause cause = act.because("openPack");
    const auto cards = drawCards(kind, odds, newest<CardTable>(host_.versions), random_);
    addCards(host_.book, act.account, cards, cause);
    json::array loot;
    if (kind.sure > 0 && random_.uniform() < odds.points_per_pack) {
        host_.book.change(act.account, {Goods::POINTS, "", odds.points}, cause);
        loot.push_back({{"type", "cp"}, {"amount", odds.points}});
    }
    if (kind.sure > 0 && !table.castles().empty() && random_.uniform() < odds.castle_per_pack) {
        const std::string& castle = table.castles()[random_.below(table.castles().size())];
        if (host_.book.amount(act.account, Goods::CASTLE, castle) == 0) {
            host_.book.change(act.account, {Goods::CASTLE, castle}, cause);
            loot.push_back({{"type", "castle"}, {"name", castle}});
        }
    }
    return {{"cards", quill::writeList(cards)}, {"loot", std::move(loot)}};
}

json::object Packs::answer(const std::string& account, const std::string& name, std::int64_t id,
                           json::object content) const {
    json::object opened = std::move(content);
    opened["updates"] = countCards(host_.book, account, quill::readTexts(opened.at("cards")));
    opened["status"] = "success";
    opened["packName"] = name;
    opened["packId"] = id;
    return opened;
}

void Packs::confirmSeen(Peer& peer, const wire::PackSeen& pack) {
    if (pack.packId == FREE_PACK) {
        host_.database.run("UPDATE free_packs SET content = NULL WHERE account = ?",
                           {peer.account()});
    } else {
        takeAway(peer.account(), pack.packName, pack.packId);
    }
    // Also for one that went long ago, or the client says it for ever.
    peer.send(wire::PackSeenConfirmed{pack.packName, pack.packId});
}

void Packs::takeAway(const std::string& account, const std::string& name, std::int64_t id) {
    host_.database.atomically([&] {
        const int seen = host_.database.run(
            "DELETE FROM packs WHERE id = ? AND account = ? AND kind = ? AND content IS NOT NULL",
            {id, account, name});
        if (seen == 0) return;
        host_.book.change(account, {Goods::PACK, name, -1},
                          {"userSawPackOpened", std::to_string(id)});
    });
}

}  // namespace server
