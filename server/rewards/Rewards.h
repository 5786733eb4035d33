#pragma once

#include <functional>
#include <map>
#include <string>
#include <string_view>
#include <utility>

#include "platform/data/Json.h"
#include "server/belongings/Book.h"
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

    /// `reward` is the message "showReward", with its "type".
    void show(const std::string& account, json::object reward);
    /// The same for the record of a gift. Players read for what they get it, if there is a cause.
    template <class Gift>
    requires requires { Gift::TYPE; }
    void show(const std::string& account, Gift gift, const Cause& cause = {}) {
        json::object reward{{"type", Gift::TYPE}};
        wire::write(std::move(gift), reward);
        if (!cause.why.empty()) {
            reward["why"] = cause.why;
            reward["whyValue"] = cause.act;
        }
        show(account, std::move(reward));
    }
    /// The same for what clients never confirm, such as "deckResync".
    void showOnce(const std::string& account, const json::object& reward);

    /// Adds to each gift of the kind what is true only at the moment in which it is sent.
    template <class Gift>
    void complete(std::function<void(const std::string& account, Gift& gift)> completion) {
        completions_[Gift::TYPE] = [completion](const std::string& account, json::object& reward) {
            auto gift = wire::read<Gift>(reward);
            completion(account, gift);
            wire::write(std::move(gift), reward);
        };
    }

private:
    void send(Peer& peer, json::object reward) const;
    /// Those that wait, from that one on.
    void showAgain(Peer& peer, std::int64_t first);
    void forget(Peer& peer, const wire::RewardReceived& seen);

    Database& database_;
    Sockets& sockets_;
    using Completion = std::function<void(const std::string& account, json::object& reward)>;
    std::map<std::string, Completion, std::less<>> completions_;  // by type
};

}  // namespace server
