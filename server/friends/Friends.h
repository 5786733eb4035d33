#pragma once

#include <functional>
#include <set>
#include <string>
#include <string_view>
#include <unordered_set>
#include <utility>
#include <vector>

#include "platform/data/JsonFwd.h"
#include "platform/events/Lifetime.h"
#include "server/machine/Machine.h"
#include "wire/messages/Friends.h"

namespace server {

class Accounts;
class Database;
class Peer;
class Sockets;

/// Who is whose friend, who asks to be, and who of them is here.
class Friends {
public:
    Friends(const Machine& machine, Database& database, Sockets& sockets, Accounts& accounts);

    bool areFriends(std::string_view one, std::string_view other) const;
    std::vector<std::string> of(std::string_view account) const;

    /// Adds to a friend in somebody's list what else there is to know of them.
    using Detail = std::function<void(wire::ListedFriend& listed)>;
    void describeWith(Detail detail) { details_.push_back(std::move(detail)); }

private:
    void ask(Peer& peer, const wire::SendFriendRequest& wish);
    void answer(Peer& peer, const wire::HandleFriendRequest& message);
    void remove(Peer& peer, const wire::RemoveFriend& wish);
    json::object statusFor(const Peer& peer) const;

    /// Empty when the other player is to be asked.
    std::string reasonAgainst(const std::string& account, const std::string& other) const;
    void request(const std::string& account, const std::string& other);
    void befriend(const std::string& one, const std::string& other);

    wire::FriendList listFor(const std::string& account) const;
    void renewList(const std::string& account) const;
    bool isHere(std::string_view account) const;
    /// The same for friends. Whose line broke a moment ago still is: nobody hears when it is back.
    bool isSeenHere(const std::string& account) const;
    /// Says whether the account is here, if that is new to them.
    void tellFriends(const std::string& account);
    void onLeft(const std::string& account);

    const Machine& machine_;
    Database& database_;
    Sockets& sockets_;
    Accounts& accounts_;
    std::vector<Detail> details_;
    std::unordered_set<std::string> shownHere_;  // as their friends know
    /// Who was refused by whom, as long as the latter is here.
    std::set<std::pair<std::string, std::string>> refused_;
    platform::Lifetime life_;
};

}  // namespace server
