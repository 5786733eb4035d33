#pragma once

#include <cstdint>
#include <map>
#include <string>
#include <vector>

#include "platform/data/JsonFwd.h"

namespace server {

/// Cards that need no explanation, which a gentle computer plays: those that everybody has soon.
class PlainCards {
public:
    explicit PlainCards(const json::object& tables);

    /// The deck with a plain unit of like cost in the place of each card that isn't plain.
    std::vector<std::string> simplify(const std::vector<std::string>& deck) const;

private:
    struct Card {
        std::string team;  // empty for a neutral one
        std::int32_t cost = 0;
        bool isPlain = false;
        bool isUnit = false;
    };
    std::string insteadOf(const std::string& card, const std::map<std::string, int>& copies) const;

    std::map<std::string, Card> cards_;
};

}  // namespace server
