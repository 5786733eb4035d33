#pragma once

#include <memory>
#include <string>
#include <vector>

#include "platform/data/Json.h"

namespace client {
class Content;
}

namespace server {

/// A match as the server holds it when it is a computer's turn.
struct Situation {
    json::object record;
    json::object state;
    json::object support;
    std::string player;
};

/// What the computer does in its turn, in the form in which clients send their actions. It only
/// uses what a player at its place could know.
std::vector<json::object> planTurn(const Situation& situation,
                                   const std::shared_ptr<const client::Content>& content);

}  // namespace server
