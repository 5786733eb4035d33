/*
 * Stores packs as database rows, opens them on request and removes them once the client has
 * confirmed that it showed them. Opening draws the content, books it for the player and keeps it
 * as JSON in the row, so that a repeated request reads the same content instead of drawing again.
 * Packs that were added have a row each and leave the book when they are seen. The free pack has
 * one row for each account, which also holds the time of the last opening and therefore outlives
 * the confirmation.
 */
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

// The count comes from the quest pack. If the content doesn't know that pack, the count keeps its
// initial value; with 0, players who join are sent nothing.
quill::PackInfo infoFor(Versions& versions) {
    const auto& table = newest<PackTable>(versions);
    quill::PackInfo info;
    static_cast<quill::PackChances&>(info) = table.odds();
    if (const quill::Pack* quire = table.find(newest<Economy>(versions).questPack)) {
        info.count = quire->cards;
    }
    return info;
}

/// What was in an opened pack.
wire::PackOpened readContent(const Row& row) {
    const json::object content = readKeptObject(row.text(0));
    // Without this check, a damaged row could pass for a pack that had no cards in it.
    if (!platform::member(content, "cards").is_array()) throw Damaged("a pack without cards");
    return wire::read<wire::PackOpened>(content);
}

std::string writeContent(const wire::PackOpened& opened) {
    return platform::writeJson(wire::write(opened));
}

// Repeats the name and id of the wish, so that the answer can be matched to the pack that was
// asked for.
Refusal refusal(const wire::OpenPack& wish, const char* status) {
    return Refusal(wire::PackOpened{status, wish.itemName, wish.id});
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
    // The account is the key, so a new opening replaces the row of the one before.
    host_.database.run(
        "CREATE TABLE IF NOT EXISTS free_packs (account TEXT PRIMARY KEY, opened INTEGER NOT NULL, "
        "content TEXT) WITHOUT ROWID");

    startData.add(wire::Api::PACKS, [this](const std::string& account, wire::StartData& data) {
        data.packs = list(account);
    });
    // The client gets the whole list and not just the new pack, so the pack must have been added
    // before the gift is completed.
    rewards.complete<wire::PackGift>([this](const std::string& account, wire::PackGift& gift) {
        gift.userAllPacks = list(account);
    });
    host_.sockets.whenJoined(META_SERVER, [this](Peer& peer) {
        const quill::PackInfo info = infoFor(host_.versions);
        if (info.count != 0) peer.send(wire::PackInfo{info.save()});
    });
    // Cards may have gone since the answer was given.
    acts.add(this, &Packs::open, [this](const std::string& account, wire::PackOpened& answer) {
        answer.updates = countCards(host_.book, account, answer.cards);
    });
    host_.sockets.add(Access::PLAYERS, this, &Packs::confirmSeen);
}

void Packs::add(const std::string& account, const std::string& kind, std::int64_t count,
                const Cause& cause) {
    // The book holds a number of packs and the table a row for each; together in one transaction,
    // they can't come to differ halfway.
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

wire::OwnedPacks Packs::list(const std::string& account) const {
    wire::OwnedPacks packs;
    // Packs that were opened but not yet confirmed are listed too, so a client that lost the
    // answer can open them again.
    for (const Row& row : host_.database.rows(
             "SELECT id, kind FROM packs WHERE account = ? ORDER BY id", {account})) {
        packs.table[row.text(1)].push_back({.id = std::int32_t(row.number(0))});
    }
    return packs;
}

wire::PackOpened Packs::open(const Act& act, const wire::OpenPack& wish) {
    if (wish.id == FREE_PACK) return openFreePack(act, wish);
    const std::int64_t id = wish.id;
    const auto pack =
        host_.database.row("SELECT 1 FROM packs WHERE id = ? AND account = ? AND kind = ?",
                           {id, act.account, wish.itemName});
    // The id alone isn't enough: the pack must belong to this account and be of the kind named.
    // The kind must also still be in the content, because draw() relies on finding it.
    if (!pack || !exists(wish.itemName)) throw refusal(wish, "invalidPack");
    auto content = host_.database.readFirst(
        "SELECT content FROM packs WHERE id = ? AND content IS NOT NULL", {id}, readContent);
    if (!content) {
        content = draw(act, wish.itemName);
        // The cards are in the book by now. Unless the content is kept as well, the next request
        // would draw and book a second time.
        host_.database.run("UPDATE packs SET content = ? WHERE id = ?",
                           {writeContent(*content), id});
    }
    return answer(act.account, wish, std::move(*content));
}

wire::PackOpened Packs::openFreePack(const Act& act, const wire::OpenPack& wish) {
    const std::string& name = wish.itemName;
    if (name != newest<Economy>(host_.versions).freePack || !exists(name)) {
        throw refusal(wish, "invalidPack");
    }
    std::optional<wire::PackOpened> content;
    // With an hour left, the content of the last opening is repeated, or "notYet" is the answer
    // once that was confirmed. With 3 seconds left, a new pack is drawn, as the client's clock may
    // already show that it is due.
    if (untilFreePack(act.account) > IMPATIENCE) {
        content = host_.database.readFirst(
            "SELECT content FROM free_packs WHERE account = ? AND content IS NOT NULL",
            {act.account}, readContent);
        if (!content) throw refusal(wish, "notYet");
    } else {
        content = draw(act, name);
        // The clock counts milliseconds, the column seconds. Writing the new time starts the next
        // wait.
        host_.database.run(
            "INSERT OR REPLACE INTO free_packs (account, opened, content) VALUES (?, ?, ?)",
            {act.account, host_.clock.wallTime() / 1000, writeContent(*content)});
    }
    // Asked for after the row was written, so that a new pack reports the full wait and a repeated
    // one what is left of it. It isn't part of the kept content, where it would go stale.
    content->timedFreeUpdateSeconds = untilFreePack(act.account);
    return answer(act.account, wish, std::move(*content));
}

double Packs::untilFreePack(const std::string& account) const {
    const auto last =
        host_.database.row("SELECT opened FROM free_packs WHERE account = ?", {account});
    // Whoever has never opened one needn't wait.
    if (!last) return 0;
    // Opened at second 1000 with 4 hours between packs, the next one is due at 1000 + 14400 =
    // 15400. The hours are read from the newest content, so a change there also affects waits that
    // have begun.
    const double wait = newest<Economy>(host_.versions).freePackHours * SECONDS_AN_HOUR;
    const double now = quill::Days::now(host_.clock);
    return quill::Days::waitLeft(double(last->number(0)) + wait, now, wait);
}

/// What is in the pack belongs to the player from now on.
wire::PackOpened Packs::draw(const Act& act, const std::string& name) {
    const auto& table = newest<PackTable>(host_.versions);
    // The name must be known, or this would follow a null pointer; both callers ask exists()
    // first.
    const quill::Pack& kind = *table.find(name);
    const PackOdds& odds = table.odds();
    const Cause cause = act.because("openPack");
    wire::PackOpened content;
    content.cards = drawCards(kind, odds, newest<CardTable>(host_.versions), random_);
    addCards(host_.book, act.account, content.cards, cause);
    // Points and castles are kept to packs with a sure card, in line with how their odds are
    // meant.
    if (kind.sure > 0 && random_.uniform() < odds.points_per_pack) {
        host_.book.change(act.account, {Goods::POINTS, "", odds.points}, cause);
        content.loot.push_back({.type = "cp", .amount = odds.points});
    }
    // The list is checked before the dice, since there is no index to pick from an empty one.
    if (kind.sure > 0 && !table.castles().empty() && random_.uniform() < odds.castle_per_pack) {
        const std::string& castle = table.castles()[random_.below(table.castles().size())];
        // A castle that the player has already is left out of both the book and the loot; nothing
        // comes in its place.
        if (host_.book.amount(act.account, Goods::CASTLE, castle) == 0) {
            host_.book.change(act.account, {Goods::CASTLE, castle}, cause);
            content.loot.push_back({.type = "castle", .name = castle});
        }
    }
    return content;
}

wire::PackOpened Packs::answer(const std::string& account, const wire::OpenPack& wish,
                               wire::PackOpened content) const {
    // These fields depend on the request and on what the player has now, so they are filled in for
    // each answer, also when the content comes from the database.
    content.status = "success";
    content.packName = wish.itemName;
    content.packId = wish.id;
    content.updates = countCards(host_.book, account, content.cards);
    return content;
}

void Packs::confirmSeen(Peer& peer, const wire::PackSeen& pack) {
    if (pack.packId == FREE_PACK) {
        // The row stays, since it holds the time of the opening: deleting it would make the next
        // free pack available at once.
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
        // A pack that is still closed isn't deleted, whatever the client says. A second
        // confirmation finds no row, and thus doesn't take another pack from the book.
        const int seen = host_.database.run(
            "DELETE FROM packs WHERE id = ? AND account = ? AND kind = ? AND content IS NOT NULL",
            {id, account, name});
        if (seen == 0) return;
        host_.book.change(account, {Goods::PACK, name, -1},
                          {"userSawPackOpened", std::to_string(id)});
    });
}

}  // namespace server
