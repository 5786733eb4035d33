#pragma once

#include <cstdint>
#include <map>
#include <string>
#include <vector>

#include "platform/data/Json.h"
#include "server/ranks/RankTable.h"
#include "tests/support/LocalServer.h"

namespace lab {

class Villager;

/// What the server has kept of its players.
class Truth {
public:
    Truth(const test::LocalServer& server, const json::object& content)
        : server_(server), ranks_(content) {}

    /// What the client must show of its player, named as there.
    std::map<std::string, std::int64_t> of(Villager& villager) const;

    struct Fault {
        enum Kind { WRONG, LOST, DOUBLED } kind;
        std::string what;
    };
    /// What doesn't add up in the book. That takes longer with each day.
    std::vector<Fault> faults() const;
    /// How often players got or gave something for each reason. One that is missing has never
    /// succeeded in their lives.
    std::string reasons() const;

private:
    using Amounts = std::map<std::string, std::int64_t>;
    void addDecks(const std::string& account, Amounts& amounts) const;
    void addLevel(const std::string& account, Amounts& amounts) const;
    void addRank(const std::string& account, Amounts& amounts) const;
    void addTournament(const std::string& account, Amounts& amounts) const;

    const test::LocalServer& server_;
    const server::RankTable ranks_;
};

}  // namespace lab
