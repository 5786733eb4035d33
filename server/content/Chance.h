#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "platform/data/JsonFwd.h"
#include "platform/data/Random.h"

namespace quill {
class MatchData;
}

namespace server {

/// What is left to chance in a turn. The server deals it to both players alike, so nobody draws
/// anything alone.
struct TurnLists {
    std::vector<std::string> targets;  // of the turn that ends
    std::vector<std::string> enemies;  // of the next turn
    std::vector<std::int32_t> cards;   // places in a hand, from 1

    /// Adds the lists to a message, under the names that clients know.
    void writeTo(json::object& message) const;
};

TurnLists dealLists(const quill::MatchData& state, platform::Random& random);

template <class Element>
void shuffle(std::vector<Element>& elements, platform::Random& random) {
    for (std::size_t left = elements.size(); left > 1; --left) {
        std::swap(elements[left - 1], elements[random.below(left)]);
    }
}

}  // namespace server
