#include "server/chat/Chat.h"

#include <algorithm>
#include <map>
#include <vector>

#include "platform/data/Json.h"
#include "platform/tween/Clock.h"
#include "server/friends/Friends.h"
#include "server/sockets/Sockets.h"
#include "server/storage/Database.h"

namespace server {

namespace {

// The client's field takes 1024 characters, of up to four bytes each.
constexpr std::size_t LONGEST_MESSAGE = 4096;
// Clients show the latest 50 messages of two players.
constexpr std::int64_t MOST_KEPT = 100;
// What a client can be told at once of all its chats, the latest first.
constexpr std::size_t MOST_BYTES = 2 << 20;
constexpr double SECONDS_A_MESSAGE = 0.05;
constexpr double SECONDS_A_LIST = 0.2;

/// The same for both.
std::string pairOf(const std::string& one, const std::string& other) {
    return std::min(one, other) + " " + std::max(one, other);
}

constexpr std::string_view ALL =
    "SELECT sender, target, guid, message, time, is_read FROM chat "
    "WHERE sender = ?1 OR target = ?1 ORDER BY number DESC LIMIT 2000";
constexpr std::string_view ONE =
    "SELECT sender, target, guid, message, time, is_read FROM chat WHERE sender = ? AND guid = ?";
constexpr std::string_view UNDELIVERED =
    "SELECT sender, target, guid, message, time, is_read FROM chat "
    "WHERE target = ? AND is_delivered = 0 ORDER BY number";

json::object messageOf(const Row& row) {
    return {{"sender", row.text(0)},
            {"target", row.text(1)},
            {"guid", row.text(2)},
            {"message", row.text(3)},
            {"timestamp", double(row.number(4)) / 1000},
            {"markedAsRead", row.number(5) != 0}};
}

}  // namespace

Chat::Chat(const platform::Clock& clock, Database& database, Sockets& sockets, Friends& friends)
    : clock_(clock), database_(database), sockets_(sockets), friends_(friends) {
    database_.run(
        "CREATE TABLE IF NOT EXISTS chat (number INTEGER PRIMARY KEY, pair TEXT NOT NULL, "
        "sender TEXT NOT NULL, target TEXT NOT NULL, guid TEXT NOT NULL, message TEXT NOT NULL, "
        "time INTEGER NOT NULL, is_delivered INTEGER NOT NULL DEFAULT 0, "
        "is_read INTEGER NOT NULL DEFAULT 0, UNIQUE (sender, guid))");
    database_.run("CREATE INDEX IF NOT EXISTS chat_pairs ON chat (pair, number)");
    database_.run("CREATE INDEX IF NOT EXISTS chat_targets ON chat (target, is_delivered)");
    // One message of a client may name thousands that were read.
    database_.run("CREATE INDEX IF NOT EXISTS chat_readers ON chat (target, guid)");
    sockets.add(Access::PLAYERS, this, &Chat::take);
    sockets.answer<wire::RequestAllChats>([this](Peer& peer) { return allFor(peer); });
    sockets.add(Access::PLAYERS, this, &Chat::markRead);
    sockets.add(Access::PLAYERS, this, &Chat::markDelivered);
    sockets.whenJoined(CHAT_SERVER, [this](Peer& peer) { catchUp(peer); });
}

void Chat::take(Peer& peer, const wire::SendChatMessage& message) {
    peer.charge(SECONDS_A_MESSAGE);
    const std::string sender = peer.account();
    const bool isNew = isWelcome(sender, message) && keep(sender, message);
    // Also for what nobody will read, or the writer's client would wait for ever.
    peer.send(wire::ChatMessageSent{message.guid, message.targetUser});
    if (!isNew) return;
    const auto row = database_.row(ONE, {sender, message.guid});
    sockets_.tell(message.targetUser, CHAT_SERVER, wire::NewChatMessage{messageOf(*row)});
}

bool Chat::isWelcome(const std::string& sender, const wire::SendChatMessage& message) const {
    const std::string& text = message.message;
    const std::string& guid = message.guid;
    return !text.empty() && text.size() <= LONGEST_MESSAGE && !guid.empty() &&
           guid.size() <= LONGEST_ID && friends_.areFriends(sender, message.targetUser);
}

bool Chat::keep(const std::string& sender, const wire::SendChatMessage& message) {
    const std::string& target = message.targetUser;
    const std::string pair = pairOf(sender, target);
    const int added = database_.run(
        "INSERT OR IGNORE INTO chat (pair, sender, target, guid, message, time) "
        "VALUES (?, ?, ?, ?, ?, ?)",
        {pair, sender, target, message.guid, message.message, clock_.wallTime()});
    if (added == 0) return false;
    database_.run(
        "DELETE FROM chat WHERE pair = ?1 AND number <= "
        "(SELECT number FROM chat WHERE pair = ?1 ORDER BY number DESC LIMIT 1 OFFSET ?2)",
        {pair, MOST_KEPT});
    return true;
}

void Chat::catchUp(Peer& peer) const {
    std::size_t bytes = 0;
    for (const Row& row : database_.rows(UNDELIVERED, {peer.account()})) {
        if (!friends_.areFriends(peer.account(), row.text(0))) continue;
        // The others come next time: who is sent more than they can read is cut off.
        bytes += row.text(3).size();
        if (bytes > MOST_BYTES) break;
        peer.send(wire::NewChatMessage{messageOf(row)});
    }
}

wire::AllChats Chat::allFor(Peer& peer) {
    peer.charge(SECONDS_A_LIST);
    const std::string account = peer.account();
    std::map<std::string, std::vector<json::value>> chats;
    for (const std::string& id : friends_.of(account)) chats[id];
    std::size_t bytes = 0;
    for (const Row& row : database_.rows(ALL, {account})) {
        const auto chat = chats.find(row.text(0) == account ? row.text(1) : row.text(0));
        if (chat == chats.end()) continue;
        bytes += row.text(3).size();
        if (bytes > MOST_BYTES) break;
        chat->second.push_back(messageOf(row));
    }
    json::object all;
    for (const auto& [id, latestFirst] : chats) {
        if (!latestFirst.empty()) all[id] = json::array(latestFirst.rbegin(), latestFirst.rend());
    }
    return {account, std::move(all)};
}

void Chat::markDelivered(Peer& peer, const wire::ChatMessageReceived& message) {
    database_.run("UPDATE chat SET is_delivered = 1 WHERE target = ? AND guid = ?",
                  {peer.account(), message.guid});
}

void Chat::markRead(Peer& peer, const wire::MarkChatsRead& message) {
    database_.atomically([&] {
        for (const std::string& guid : message.guidList) {
            database_.run("UPDATE chat SET is_read = 1 WHERE target = ? AND guid = ?",
                          {peer.account(), guid});
        }
    });
}

}  // namespace server
