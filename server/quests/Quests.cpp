/*
 * Hands out quests, counts deeds from matches towards them and pays when one is full. The quests
 * table keeps only name, progress and start time for each account; what a quest asks and pays is
 * looked up in the newest QuestTable whenever it is needed. A client's request for the list first
 * brings what is due and then describes what is held, while replace() and buy() answer acts of the
 * player. Deeds go through count(), advance() and finish(), and finish() takes the quest away
 * before it pays.
 */
#include "server/quests/Quests.h"

#include <algorithm>

#include "economy/Days.h"
#include "platform/tween/Clock.h"
#include "rules/state/match/Match.h"
#include "server/belongings/Acts.h"
#include "server/content/Economy.h"
#include "server/content/Newest.h"
#include "server/matches/MatchNews.h"
#include "server/prizes/Prizes.h"
#include "server/quests/QuestTable.h"
#include "server/rewards/Rewards.h"
#include "server/sockets/Sockets.h"
#include "server/storage/Database.h"

namespace server {

namespace {

constexpr std::int64_t SECONDS_AN_HOUR = 3600;
constexpr std::int64_t NEW_FOR = 24 * SECONDS_AN_HOUR;  // as long as nobody has looked at it
constexpr int SATURDAY = 5;

}  // namespace

Quests::Quests(const Host& host, Acts& acts, MatchNews& news, std::uint64_t seed)
    : host_(host), random_(seed) {
    // The key lets an account hold a quest of one name only once at a time.
    host_.database.run(
        "CREATE TABLE IF NOT EXISTS quests (account TEXT NOT NULL, name TEXT NOT NULL, "
        "done INTEGER NOT NULL, since INTEGER NOT NULL, PRIMARY KEY (account, name)) "
        "WITHOUT ROWID");
    // Of those that come only once.
    host_.database.run(
        "CREATE TABLE IF NOT EXISTS done_quests (account TEXT NOT NULL, name TEXT NOT NULL, "
        "PRIMARY KEY (account, name)) WITHOUT ROWID");
    // When the next one comes, and on which day the last one was sent away.
    host_.database.run(
        "CREATE TABLE IF NOT EXISTS quest_times (account TEXT PRIMARY KEY, "
        "next INTEGER NOT NULL DEFAULT 0, replaced INTEGER NOT NULL DEFAULT 0) WITHOUT ROWID");

    // Only this request calls bringNew(), so no timer brings quests: one whose wait is over comes
    // when the client next asks. Describing must come second, or the answer would lack what has
    // just come.
    host_.sockets.answer<wire::GetQuests>([this](Peer& peer) {
        bringNew(peer.account());
        return describe(peer.account());
    });
    acts.add(this, &Quests::replace,
             [this](const std::string& account, auto& answer) { answer = describe(account); });
    acts.add(this, &Quests::buy);
    news.whenDone([this](const std::string& account, const quill::Match& match, const Deed& deed) {
        count(account, match, deed);
    });
}

// The clock counts in milliseconds, while since, next and all waits are in seconds.
std::int64_t Quests::now() const { return host_.clock.wallTime() / 1000; }

// The quest pointers lead into the newest content table, so a Held is for use at once and not for
// keeping. Rows come oldest first. A row whose quest has left the content is skipped but not
// deleted, so it takes up no room in hasRoom() and shows again if the quest returns.
std::vector<Quests::Held> Quests::heldBy(const std::string& account) const {
    std::vector<Held> held;
    const auto& table = newest<QuestTable>(host_.versions);
    for (const Row& row : host_.database.rows(
             "SELECT name, done, since FROM quests WHERE account = ? ORDER BY since", {account})) {
        // The content may have lost it.
        if (const Quest* quest = table.find(row.text(0))) {
            held.push_back({quest, row.number(1), row.number(2)});
        }
    }
    return held;
}

bool Quests::hasRoom(const std::string& account) const {
    return std::ssize(heldBy(account)) < newest<Economy>(host_.versions).questsHeld;
}

std::int64_t Quests::longestWait() const {
    return newest<Economy>(host_.versions).questHours * SECONDS_AN_HOUR;
}

std::int64_t Quests::untilNext(const std::string& account) const {
    const auto row =
        host_.database.row("SELECT next FROM quest_times WHERE account = ?", {account});
    // An account without a row has never waited, so its first quest may come at once. A row that
    // replace() has made has next = 0 by default.
    if (!row) return 0;
    return std::int64_t(
        quill::Days::waitLeft(double(row->number(0)), double(now()), double(longestWait())));
}

// One may be sent away each day. What is compared is the number of the day, so the right comes
// back when the date changes and not 24 hours later.
bool Quests::mayReplace(const std::string& account) const {
    const auto row =
        host_.database.row("SELECT replaced FROM quest_times WHERE account = ?", {account});
    return !row || row->number(0) != quill::Days::today(host_.clock);
}

// ---- What the player sees ----

wire::QuestList Quests::describe(const std::string& account) const {
    wire::QuestList list{.canDelete = mayReplace(account)};
    auto& quests = list.quests.emplace();
    // Whether a quest is shown as new depends on its age alone: with since = 1000 it is new up to
    // second 87399. If the clock has been put back to before since, it isn't.
    for (const Held& held : heldBy(account)) {
        const Quest& quest = *held.quest;
        quests.push_back({.name = quest.name,
                          .quantity = quest.quantity,
                          .quantityComplete = std::int32_t(held.done),
                          .cpReward = quest.cpReward,
                          .packReward = quest.packReward,
                          .priority = quest.priority,
                          .displayAsNew = held.since <= now() && now() < held.since + NEW_FOR,
                          .forbidReplace = quest.forbidReplace,
                          .isElite = quest.isElite});
    }
    // Where there is no room, nothing comes.
    const std::int64_t wait = untilNext(account);
    if (wait > 0 && hasRoom(account)) list.nextQuestTime = wait;
    return list;
}

void Quests::tellAll(const std::string& account) const {
    // The list is put together inside the callback, so it shows what is stored by then and not
    // what was stored at the call.
    host_.database.afterwards(
        [this, account] { host_.sockets.tell(account, META_SERVER, describe(account)); });
}

// ---- How they come and go ----

void Quests::bringNew(const std::string& account) {
    // A quest that comes once goes first and ignores the wait. With room for 3 and 2 held, it
    // takes the last place, the second hasRoom() stops the other one, and next stays as it was, so
    // the other comes at the first request after a place is free.
    host_.database.atomically([&] {
        const Quest* once = nextOnce(account);
        if (once && hasRoom(account)) add(account, *once);
        if (untilNext(account) > 0 || !hasRoom(account)) return;
        // On Saturdays only elite quests come this way, on other days only the rest.
        const Quest* other =
            anyOther(account, [&](const Quest& quest) { return quest.isElite == isSaturday(); });
        // The wait starts only when a quest was really added, so after a failed search the next
        // request tries again.
        if (!other) return;
        add(account, *other);
        // Only next is changed in a row that exists. Replacing the whole row would set replaced
        // back to 0 and allow another replacement on the same day.
        host_.database.run(
            "INSERT INTO quest_times (account, next) VALUES (?1, ?2) "
            "ON CONFLICT (account) DO UPDATE SET next = ?2",
            {account, now() + longestWait()});
    });
}

const Quest* Quests::nextOnce(const std::string& account) const {
    const auto held = heldBy(account);
    // One at a time: while such a quest is held, no further one follows.
    if (std::ranges::any_of(held, [](const Held& each) { return each.quest->once; })) return {};
    // The order of the content decides. A quest for which the player lacks the faction is passed
    // over and not waited for, so a later one can come before it.
    for (const Quest& quest : newest<QuestTable>(host_.versions).all()) {
        if (!quest.once || !canDo(account, quest)) continue;
        if (!host_.database.row("SELECT 1 FROM done_quests WHERE account = ? AND name = ?",
                                {account, quest.name})) {
            return &quest;
        }
    }
    return nullptr;
}

const Quest* Quests::anyOther(const std::string& account, const Choice& isWanted) {
    const auto held = heldBy(account);
    std::vector<const Quest*> choice;
    for (const Quest& quest : newest<QuestTable>(host_.versions).all()) {
        // Comparing addresses works because heldBy() and this loop both take their quests from the
        // newest table.
        const bool isHeld = std::ranges::count(held, &quest, &Held::quest) > 0;
        if (quest.once || isHeld || !isWanted(quest) || !canDo(account, quest)) continue;
        choice.push_back(&quest);
    }
    // With nothing to choose from, there is no valid index to draw.
    return choice.empty() ? nullptr : choice[random_.below(choice.size())];
}

// One unit of the faction in the book is enough. The faction asked for is the quest's team, if it
// has one.
bool Quests::canDo(const std::string& account, const Quest& quest) const {
    const std::string& faction = quest.wantedFaction();
    return faction.empty() || host_.book.amount(account, Goods::FACTION, faction) > 0;
}

bool Quests::isSaturday() const {
    return quill::Days::weekday(quill::Days::today(host_.clock)) == SATURDAY;
}

void Quests::add(const std::string& account, const Quest& quest) {
    // Progress starts at 0, and a row of the same name would start over too.
    host_.database.run("INSERT OR REPLACE INTO quests VALUES (?, ?, 0, ?)",
                       {account, quest.name, now()});
}

void Quests::remove(const std::string& account, const Quest& quest) {
    host_.database.run("DELETE FROM quests WHERE account = ? AND name = ?", {account, quest.name});
}

wire::QuestList Quests::replace(const Act& act, const wire::DeleteQuest& wish) {
    const auto held = heldBy(act.account);
    const auto found =
        std::ranges::find(held, wish.questName,
                          [](const Held& each) -> const std::string& { return each.quest->name; });
    // A wish that can't be granted is no error: the client gets the list as it stands.
    if (found == held.end() || found->quest->forbidReplace || !mayReplace(act.account)) {
        return describe(act.account);
    }
    // Another one of its worth.
    const Quest* other = anyOther(
        act.account, [&](const Quest& quest) { return quest.isElite == found->quest->isElite; });
    if (!other) return describe(act.account);
    remove(act.account, *found->quest);
    add(act.account, *other);
    host_.database.run(
        "INSERT INTO quest_times (account, replaced) VALUES (?1, ?2) "
        "ON CONFLICT (account) DO UPDATE SET replaced = ?2",
        {act.account, quill::Days::today(host_.clock)});
    return describe(act.account);
}

// A bought quest needs a free place like any other, but leaves quest_times alone, so the wait for
// the next one goes on unchanged. A price of 0 or less means that none are sold.
wire::QuestBought Quests::buy(const Act& act, const wire::BuyQuest&) {
    const std::int32_t price = newest<Economy>(host_.versions).newQuestSilverPrice;
    if (price <= 0 || !hasRoom(act.account)) throw Refusal("notForSale");
    // Chosen before the silver is taken, so nobody pays when there is nothing left to get.
    const Quest* quest = anyOther(act.account, [](const Quest& each) { return !each.isElite; });
    if (!quest) throw Refusal("notForSale");
    host_.book.change(act.account, {Goods::SILVER, "", -price}, act.because("buyQuest"));
    add(act.account, *quest);
    tellAll(act.account);
    return {};
}

// ---- What is done for them ----

void Quests::count(const std::string& account, const quill::Match& match, const Deed& deed) {
    if (!match.scenario.empty()) return;  // a lesson
    // heldBy() returns a list of its own, so finish() can delete rows while this loop runs.
    for (const Held& held : heldBy(account)) {
        if (held.quest->counts(deed, match)) advance(account, held, deed);
    }
}

void Quests::advance(const std::string& account, const Held& held, const Deed& deed) {
    const Quest& quest = *held.quest;
    // Capped at what is asked: with 4 of 5 done, a deed of 3 gives 5 and not 7. If newer content
    // asks for less than is already done, the next deed that counts finishes the quest.
    const std::int64_t done = std::min<std::int64_t>(held.done + deed.amount, quest.quantity);
    host_.database.run("UPDATE quests SET done = ? WHERE account = ? AND name = ?",
                       {done, account, quest.name});
    wire::QuestUpdate step{quest.name, quest.quantity, std::int32_t(done)};
    // The player may still be watching the turn that ends it.
    if (deed.tellsEnd()) step.tellsEnd = true;
    host_.database.afterwards(
        [this, account, step] { host_.sockets.tell(account, META_SERVER, step); });
    // Equality is enough because done can't go beyond the quantity.
    if (done == quest.quantity) finish(account, held);
}

void Quests::finish(const std::string& account, const Held& held) {
    const Quest& quest = *held.quest;
    remove(account, quest);
    if (quest.once) {
        // nextOnce() looks here, so without this row the same quest would come again.
        host_.database.run("INSERT OR IGNORE INTO done_quests VALUES (?, ?)",
                           {account, quest.name});
    }
    const Cause cause{"quest", quest.name};
    // One window shows the quest and what it has brought.
    std::vector<std::string> prizes;
    if (quest.cpReward > 0) prizes.push_back("cardPoints," + std::to_string(quest.cpReward));
    const std::string& pack = newest<Economy>(host_.versions).questPack;
    // Adds one entry for each pack: cpReward 50 and packReward 2 give "cardPoints,50" and then two
    // equal pack entries.
    prizes.resize(prizes.size() + std::size_t(quest.packReward), "pack," + pack);
    // Silent, because the messages below tell the player about the same prizes.
    host_.prizes.give(account, prizes, cause, Prizes::Telling::SILENT);
    if (quest.packReward > 0) {
        host_.rewards.show(
            account, wire::PackGift{.packName = pack, .count = quest.packReward, .syncOnly = true});
    }
    host_.rewards.show(account,
                       wire::QuestComplete{quest.name, quest.quantity, quest.once ? "0" : "1",
                                           quest.cpReward, quest.packReward > 0, quest.packReward});
}

}  // namespace server
