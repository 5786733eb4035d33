/*
 * Keeps friendships and open requests in the database, and who is online or was refused in memory.
 * A player's wish arrives as a message, ask, answer or remove changes the tables, and whoever is
 * affected and here gets a message or a fresh list. Joining and leaving META_SERVER go through
 * tellFriends, which compares the sockets with shownHere_, so that friends hear of changes only. A
 * leave is looked at a second late, and by then it may have become none.
 */
#include "server/friends/Friends.h"

#include "platform/tween/Clock.h"
#include "platform/tween/Tweener.h"
#include "server/accounts/Accounts.h"
#include "server/sockets/Sockets.h"
#include "server/storage/Database.h"

namespace server {

namespace {

constexpr double SECONDS_A_REQUEST = 0.3;
// A line that breaks is back by then, and nobody has to hear of it.
constexpr double SECONDS_TO_COME_BACK = 1;

}  // namespace

Friends::Friends(const Machine& machine, Database& database, Sockets& sockets, Accounts& accounts)
    : machine_(machine), database_(database), sockets_(sockets), accounts_(accounts) {
    // A friendship is two rows, one for each.
    database_.run(
        "CREATE TABLE IF NOT EXISTS friends (account TEXT NOT NULL, friend TEXT NOT NULL, "
        "since INTEGER NOT NULL, PRIMARY KEY (account, friend)) WITHOUT ROWID");
    // One row for each direction. The UNIQUE pair lets request() tell a repeated wish from a new
    // one, and number, which SQLite counts up from the largest in the table, puts the newest first
    // in listFor.
    database_.run(
        "CREATE TABLE IF NOT EXISTS friend_requests (number INTEGER PRIMARY KEY, "
        "target TEXT NOT NULL, sender TEXT NOT NULL, UNIQUE (target, sender))");
    sockets.answer<wire::GetFriends>([this](Peer& peer) { return listFor(peer.account()); });
    // They have heard it when the player came.
    sockets.ignore<wire::InformFriends>();
    sockets.answer<wire::RequestOnlineStatus>([this](Peer& peer) { return statusFor(peer); });
    sockets.add(Access::PLAYERS, this, &Friends::ask);
    sockets.add(Access::PLAYERS, this, &Friends::answer);
    sockets.add(Access::PLAYERS, this, &Friends::remove);
    sockets.whenJoined(META_SERVER, [this](Peer& peer) {
        // What has changed while the line was down.
        const json::object status = statusFor(peer);
        // Empty for a player without friends, who is sent nothing.
        if (!status.empty()) peer.send(wire::OnlineStatus::ROUTE, status);
        tellFriends(peer.account());
    });
    sockets.whenLeft([this](const std::string& account) {
        machine_.tweener.after(SECONDS_TO_COME_BACK, life_, [this, account] { onLeft(account); });
    });
}

// One direction is enough to look at, because befriend writes both rows in one transaction and
// remove deletes both in one statement.
bool Friends::areFriends(std::string_view one, std::string_view other) const {
    return database_.row("SELECT 1 FROM friends WHERE account = ? AND friend = ?", {one, other})
        .has_value();
}

std::vector<std::string> Friends::of(std::string_view account) const {
    std::vector<std::string> friends;
    // Friendships of the same time are ordered by id, so that the list doesn't change its order
    // between two calls.
    for (const Row& row : database_.rows(
             "SELECT friend FROM friends WHERE account = ? ORDER BY since, friend", {account})) {
        friends.push_back(row.text(0));
    }
    return friends;
}

bool Friends::isHere(std::string_view account) const {
    return sockets_.isHere(account, META_SERVER);
}

bool Friends::isSeenHere(const std::string& account) const {
    return isHere(account) || shownHere_.contains(account);
}

wire::FriendList Friends::listFor(const std::string& account) const {
    wire::FriendList news;
    for (const Row& row :
         database_.rows("SELECT id, name FROM friends JOIN accounts ON id = friend "
                        "WHERE account = ? ORDER BY since, friend",
                        {account})) {
        auto& listed = news.list.emplace_back(
            wire::ListedFriend{row.text(0), row.text(1), isSeenHere(row.text(0))});
        // These run in the order in which they were registered, on the entry that is already in
        // the list and has its id, name and status.
        for (const Detail& detail : details_) detail(listed);
    }
    // Who has played before comes first, or a crowd of made-up players could hide them.
    for (const Row& row : database_.rows(
             "SELECT sender, accounts.name FROM friend_requests JOIN accounts ON id = sender "
             "LEFT JOIN belongings ON account = sender AND kind = 'experience' "
             "WHERE target = ? ORDER BY coalesce(amount, 0) = 0, number DESC LIMIT 50",
             {account})) {
        // The comparison in ORDER BY is 0 for senders with some experience and 1 for those with
        // none or without such a row. So the former come first, the newest first within each
        // group, and what is beyond 50 stays in the table unseen.
        news.requests.push_back({row.text(0), row.text(1)});
    }
    return news;
}

// Whoever is away needs no push: GetFriends builds the same list from the tables when they ask.
void Friends::renewList(const std::string& account) const {
    if (isHere(account)) sockets_.tell(account, META_SERVER, listFor(account));
}

json::object Friends::statusFor(const Peer& peer) const {
    json::object status;
    for (const std::string& id : of(peer.account())) status[id] = isSeenHere(id) ? "1" : "0";
    return status;
}

void Friends::tellFriends(const std::string& account) {
    const bool isHere = this->isHere(account);
    // insert and erase both change what friends know and say whether it was a change. If a line
    // breaks and is back after 0.6 seconds, the account is still in shownHere_, so insert adds
    // nothing, and onLeft finds the player here at 1 second: friends hear neither.
    const bool isNews = isHere ? shownHere_.insert(account).second : shownHere_.erase(account) > 0;
    if (!isNews) return;
    const char* status = isHere ? "1" : "0";
    for (const std::string& id : of(account)) {
        sockets_.tell(id, META_SERVER, wire::OnlineStatus::ROUTE, {{account, status}});
    }
}

void Friends::onLeft(const std::string& account) {
    // They may have come back while the timer ran.
    if (isHere(account)) return;
    // Not when the other one goes, or they would come back at once and ask again.
    std::erase_if(refused_, [&](const auto& pair) { return pair.second == account; });
    tellFriends(account);
}

// The answer has an empty reason whether the request is new, repeated, held back after a refusal
// or has made a friendship at once, so the sender can't tell these apart.
void Friends::ask(Peer& peer, const wire::SendFriendRequest& wish) {
    // Comes before the search, so that a name that doesn't exist costs as much as one that does.
    peer.charge(SECONDS_A_REQUEST);
    const auto other = accounts_.findByName(wish.username);
    const std::string reason =
        other ? reasonAgainst(peer.account(), other->id) : std::string("not_found");
    // An empty reason also means that the name was found, which makes other->id valid here.
    if (reason.empty()) request(peer.account(), other->id);
    peer.send(wire::FriendRequestSent{other ? other->name : wish.username, reason});
}

// The first reason that applies is given. The name that must not be empty is that of the asking
// player, since it is shown to the other one.
std::string Friends::reasonAgainst(const std::string& account, const std::string& other) const {
    return account == other                        ? "self"
           : areFriends(account, other)            ? "alreadyFriend"
           : accounts_.find(account)->name.empty() ? "noName"
                                                   : "";
}

void Friends::request(const std::string& account, const std::string& other) {
    const auto crossing = database_.row(
        "SELECT 1 FROM friend_requests WHERE target = ? AND sender = ?", {account, other});
    // Both want it, so nobody has to answer: if A has asked B and B now asks A, they are friends
    // at once. This comes before the look at refused_, so an earlier refusal doesn't stand in the
    // way.
    if (crossing) return befriend(account, other);
    // Whoever was refused doesn't learn it from this.
    if (refused_.contains({account, other})) return;
    const int added = database_.run(
        "INSERT OR IGNORE INTO friend_requests (target, sender) VALUES (?, ?)", {other, account});
    // The same request is waiting already, and its target isn't told a second time.
    if (added == 0) return;
    sockets_.tell(other, META_SERVER,
                  wire::FriendRequested{account, accounts_.find(account)->name});
}

// Only a request that is in the table can make a friendship, whatever id the message names.
// Accepting one that is gone is no error if the two are friends by now, as when the answer is sent
// twice. Refusing one that is gone does nothing.
void Friends::answer(Peer& peer, const wire::HandleFriendRequest& message) {
    const std::string& account = peer.account();
    const std::string& sender = message.userId;
    const bool isAccepted = message.accept;
    const bool wasAsked =
        database_
            .row("SELECT 1 FROM friend_requests WHERE target = ? AND sender = ?", {account, sender})
            .has_value();
    wire::FriendRequestHandled result{isAccepted, message.userName};
    if (isAccepted && wasAsked) {
        befriend(account, sender);
    } else if (isAccepted && !areFriends(account, sender)) {
        result.error = "not_found";
    } else if (wasAsked) {
        database_.run("DELETE FROM friend_requests WHERE target = ? AND sender = ?",
                      {account, sender});
        // Sender first, then who refused: request() looks for the pair in this order, and onLeft
        // drops it by its second half.
        refused_.insert({sender, account});
    }
    peer.send(std::move(result));
}

void Friends::befriend(const std::string& one, const std::string& other) {
    const std::int64_t now = machine_.clock.wallTime();
    // The requests in both directions go and both rows of the friendship come together, or not at
    // all. An existing row keeps its old time, because the insert ignores it.
    database_.atomically([&] {
        for (const auto& [account, friendOf] : {std::pair(one, other), std::pair(other, one)}) {
            database_.run("DELETE FROM friend_requests WHERE target = ? AND sender = ?",
                          {account, friendOf});
            database_.run("INSERT OR IGNORE INTO friends VALUES (?, ?, ?)",
                          {account, friendOf, now});
        }
    });
    refused_.erase({one, other});
    refused_.erase({other, one});
    // Only after the transaction, as the lists are read from the tables.
    renewList(one);
    renewList(other);
}

void Friends::remove(Peer& peer, const wire::RemoveFriend& wish) {
    const std::string& account = peer.account();
    const std::string& other = wish.targetId;
    const int removed = database_.run(
        "DELETE FROM friends WHERE (account = ?1 AND friend = ?2) OR "
        "(account = ?2 AND friend = ?1)",
        {account, other});
    peer.send(wire::FriendRemoved{other});
    // The one who removes gets FriendRemoved even if there was nothing to remove. The other one
    // gets a new list, and only if a friendship has ended.
    if (removed > 0) renewList(other);
}

}  // namespace server
