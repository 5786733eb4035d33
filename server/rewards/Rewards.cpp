/*
 * Sends rewards to a player's connections on the meta server, and again until the client confirms
 * them. show stores a reward under a random key that travels with it as "_key"; the client's
 * confirmation names that key, and forget deletes the row. Joining brings the oldest waiting
 * rewards, and each confirmation the next in line.
 */
#include "server/rewards/Rewards.h"

#include "base/Received.h"
#include "base/ServerLoaded.h"
#include "platform/data/Random.h"
#include "server/sockets/Sockets.h"
#include "server/storage/Database.h"
#include "wire/messages/Quests.h"

namespace server {

namespace {

// Whoever has hundreds would hold up everybody else. The next one comes when one was seen.
constexpr std::int64_t MOST_AT_ONCE = 20;

}  // namespace

Rewards::Rewards(Database& database, Sockets& sockets) : database_(database), sockets_(sockets) {
    database_.run(
        "CREATE TABLE IF NOT EXISTS rewards (number INTEGER PRIMARY KEY, account TEXT NOT NULL, "
        "key TEXT NOT NULL, reward TEXT NOT NULL, UNIQUE (account, key))");
    sockets.whenJoined(META_SERVER, [this](Peer& peer) { showAgain(peer, 0); });
    sockets.add(Access::PLAYERS, this, &Rewards::forget);
}

void Rewards::show(const std::string& account, json::object reward) {
    const std::string key = platform::secretText(16);
    // Set before the reward is stored, so that it carries the same key when it is shown again.
    reward["_key"] = key;
    database_.run("INSERT INTO rewards (account, key, reward) VALUES (?, ?, ?)",
                  {account, key, platform::writeJson(reward)});
    showOnce(account, reward);
}

void Rewards::showOnce(const std::string& account, const json::object& reward) {
    // The connections are looked up when this runs, and the reward is copied because the caller's
    // may be gone by then.
    database_.afterwards([this, account, reward] {
        for (const auto& peer : sockets_.peersOf(account, META_SERVER)) send(*peer, reward);
    });
}

void Rewards::forget(Peer& peer, const wire::RewardReceived& seen) {
    // The account is part of the condition, so nobody can delete another player's reward.
    database_.run("DELETE FROM rewards WHERE account = ? AND key = ?", {peer.account(), seen.key});
    // Offset 19 and limit 20 - 19 = 1: the reward that has just moved up to the twentieth place,
    // if there is one.
    showAgain(peer, MOST_AT_ONCE - 1);
}

void Rewards::showAgain(Peer& peer, std::int64_t first) {
    const auto rewards = database_.readAll(
        "SELECT reward FROM rewards WHERE account = ? ORDER BY number LIMIT ? OFFSET ?",
        {peer.account(), MOST_AT_ONCE - first, first},
        [](const Row& row) { return readKeptObject(row.text(0)); });
    for (const json::object& reward : rewards) send(peer, reward);
}

void Rewards::send(Peer& peer, json::object reward) const {
    const std::string type = quill::toPlainText(platform::member(reward, "type"));
    const auto completion = completions_.find(type);
    // Changes this copy; the stored reward stays as it was.
    if (completion != completions_.end()) completion->second(peer.account(), reward);
    const bool hasOwnMessage = type == wire::QuestComplete::TYPE ||
                               type == wire::RankedResults::ROUTE ||
                               type == wire::FactionUnlocked::TYPE;
    peer.send(hasOwnMessage ? type : wire::ShowReward::ROUTE, std::move(reward));
}

}  // namespace server
