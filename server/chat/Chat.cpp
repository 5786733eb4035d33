#include "server/chat/Chat.h"

#include <spdlog/spdlog.h>

#include <algorithm>
#include <map>
#include <vector>

#include "platform/data/Json.h"
#include "platform/net/Network.h"
#include "platform/tween/Clock.h"
#include "server/friends/Friends.h"
#include "server/sockets/Sockets.h"
#include "server/storage/Database.h"

namespace server {

namespace {

// The client's field takes 1024 characters, of up to four bytes each.
constexpr std::size_t LONGEST_MESSAGE = 4096;
constexpr std::int64_t MOST_KEPT = 100;  // of two players
// Clients show no more.
constexpr std::int64_t MOST_SHOWN = 50;
// What a client is told at once of all its chats, the latest first, and of what it has missed; both
// as JSON. More would take so long that others notice.
constexpr std::size_t MOST_BYTES = 256 << 10;
constexpr std::size_t MOST_BYTES_MISSED = 32 << 10;
constexpr double SECONDS_A_MESSAGE = 0.05;
constexpr double SECONDS_A_LIST = 0.2;

/// The same for both.
std::string pairOf(const std::string& one, const std::string& other) {
    return std::min(one, other) + " " + std::max(one, other);
}

constexpr std::string_view ONE =
    "SELECT sender, target, guid, message, time, is_read FROM chat WHERE sender = ? AND guid = ?";
constexpr std::string_view MESSAGE =
    "SELECT sender, target, guid, message, time, is_read FROM chat WHERE number = ?";
// These read no messages, which may be long.
constexpr std::string_view LATEST =
    "SELECT number FROM chat WHERE pair = ? ORDER BY number DESC LIMIT ?";
constexpr std::string_view UNDELIVERED =
    "SELECT number FROM chat WHERE target = ? AND is_delivered = 0 ORDER BY number";

wire::ChatMessage messageOf(const Row& row) {
    return {.sender = row.text(0),
            .target = row.text(1),
            .guid = row.text(2),
            .message = row.text(3),
            .timestamp = double(row.number(4)) / 1000,
            .markedAsRead = row.number(5) != 0};
}

/// As JSON.
std::size_t sizeOf(const wire::ChatMessage& message) {
    return platform::writeJson(wire::write(message)).size();
}

}  // namespace

Chat::Chat(const Machine& machine, Database& database, Sockets& sockets, Friends& friends)
    : machine_(machine), database_(database), sockets_(sockets), friends_(friends) {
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
    sockets.add(wire::RequestAllChats::ROUTE, Access::PLAYERS, [this](Peer& peer, const auto&) {
        peer.charge(SECONDS_A_LIST);
        inTurn(peer, &Chat::tellAll);
    });
    sockets.add(Access::PLAYERS, this, &Chat::markRead);
    sockets.add(Access::PLAYERS, this, &Chat::markDelivered);
    sockets.whenJoined(CHAT_SERVER, [this](Peer& peer) { inTurn(peer, &Chat::catchUp); });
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
        {pair, sender, target, message.guid, message.message, machine_.clock.wallTime()});
    if (added == 0) return false;
    database_.run(
        "DELETE FROM chat WHERE pair = ?1 AND number <= "
        "(SELECT number FROM chat WHERE pair = ?1 ORDER BY number DESC LIMIT 1 OFFSET ?2)",
        {pair, MOST_KEPT});
    return true;
}

void Chat::tellAll(Peer& peer) { peer.send(allFor(peer.account())); }

wire::AllChats Chat::allFor(const std::string& account) const {
    std::map<std::int64_t, std::string, std::greater<>> latest;  // friends, by their messages
    for (const std::string& id : friends_.of(account)) {
        for (const Row& row : database_.rows(LATEST, {pairOf(account, id), MOST_SHOWN})) {
            latest.emplace(row.number(0), id);
        }
    }
    std::map<std::string, std::vector<wire::ChatMessage>> chats;
    std::size_t bytes = 0;
    for (const auto& [number, id] : latest) {
        const auto row = database_.row(MESSAGE, {number});
        if (!row) continue;
        wire::ChatMessage message = messageOf(*row);
        bytes += sizeOf(message);
        if (bytes > MOST_BYTES) break;
        chats[id].push_back(std::move(message));
    }
    wire::AllChats all{account};
    for (const auto& [id, latestFirst] : chats) {
        all.chats[id].assign(latestFirst.rbegin(), latestFirst.rend());
    }
    return all;
}

void Chat::catchUp(Peer& peer) {
    const std::string account = peer.account();
    std::string last;
    std::size_t bytes = 0;
    for (const Row& missed : database_.rows(UNDELIVERED, {account})) {
        const auto row = database_.row(MESSAGE, {missed.number(0)});
        if (!row || !friends_.areFriends(account, row->text(0))) continue;
        wire::ChatMessage message = messageOf(*row);
        bytes += sizeOf(message);
        // The others come when these have arrived.
        if (bytes > MOST_BYTES_MISSED) {
            behind_[account] = last;
            return;
        }
        last = row->text(2);
        peer.send(wire::NewChatMessage{std::move(message)});
    }
}

void Chat::inTurn(Peer& peer, void (Chat::*work)(Peer&)) {
    turns_.push_back([this, work, waiting = peer.weak_from_this()] {
        const auto peer = waiting.lock();
        if (!peer || peer->account().empty()) return;
        const double before = machine_.worked();
        (this->*work)(*peer);
        peer->charge(Guests::SECONDS_PER_WORK * (machine_.worked() - before));
    });
    if (turns_.size() == 1) awaitTurn();
}

// What others have said meanwhile is found after the first step, and heard before the second.
void Chat::awaitTurn() {
    const auto next = life_.guard([this] { doNext(); });
    machine_.network.post(life_.guard([this, next] { machine_.network.post(next); }));
}

void Chat::doNext() {
    try {
        turns_.front()();
    } catch (const std::exception& error) {
        // The client asks again.
        machine_.log.error("a chat can't be told: {}", error.what());
    }
    turns_.pop_front();
    if (!turns_.empty()) awaitTurn();
}

void Chat::markDelivered(Peer& peer, const wire::ChatMessageReceived& message) {
    database_.run("UPDATE chat SET is_delivered = 1 WHERE target = ? AND guid = ?",
                  {peer.account(), message.guid});
    const auto behind = behind_.find(peer.account());
    if (behind == behind_.end() || behind->second != message.guid) return;
    behind_.erase(behind);
    inTurn(peer, &Chat::catchUp);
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
