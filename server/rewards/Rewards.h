#pragma once

#include <functional>
#include <map>
#include <string>
#include <string_view>
#include <utility>

#include "platform/data/Json.h"
#include "wire/messages/Rewards.h"

namespace server {

class Database;
class Peer;
class Sockets;

/// Shows players what they have got. A reward is in the book before it is shown, and shown again
/// after each login until the client has said that the player saw it.
class Rewards {
public:
    Rewards(Database& database, Sockets& sockets);

    // These types have messages of their own.
    static constexpr const char* QUEST = "questComplete";
    static constexpr const char* RANK = "rankedResults";
    static constexpr const char* FACTION = "factionUnlocked";

    /// `reward` is the message "showReward", with its "type".
    void show(const std::string& account, json::object reward);
    /// The same for what clients never confirm, such as "deckResync".
    void showOnce(const std::string& account, const json::object& reward);

    /// Adds to each reward of the type what is true only at the moment in which it is sent.
    using Completion = std::function<void(const std::string& account, json::object& reward)>;
    void complete(std::string_view type, Completion completion) {
        completions_[std::string(type)] = std::move(completion);
    }

private:
    void send(Peer& peer, json::object reward) const;
    /// Those that wait, from that one on.
    void showAgain(Peer& peer, std::int64_t first);
    void forget(Peer& peer, const wire::RewardReceived& seen);

    Database& database_;
    Sockets& sockets_;
    std::map<std::string, Completion, std::less<>> completions_;
};

}  // namespace server
