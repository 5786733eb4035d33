#pragma once

#include <string>

#include "platform/data/Json.h"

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
    /// The same for what clients never confirm, such as "deckResync".
    void showOnce(const std::string& account, const json::object& reward);

private:
    void showAgain(Peer& peer);

    Database& database_;
    Sockets& sockets_;
};

}  // namespace server
