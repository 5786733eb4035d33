#pragma once

#include <cstdint>
#include <string>

#include "platform/data/JsonFwd.h"

namespace server {

class Database;

/// What players have got out of their matches. Each match counts once, however often they ask.
class Results {
public:
    explicit Results(Database& database);

    /// The message that tells the player of the result.
    json::object redeem(const std::string& match, const std::string& user,
                        const std::string& scenario, const std::string& winner);
    bool isRedeemed(const std::string& match, const std::string& user) const;
    // For the start of a session.
    json::array wonScenarios(const std::string& user) const;
    json::object levelOf(const std::string& user) const;

private:
    Database& database_;
};

}  // namespace server
