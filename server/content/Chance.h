#pragma once

#include <vector>

#include "platform/data/Random.h"
#include "wire/messages/Match.h"

namespace quill {
class MatchData;
}

namespace server {

wire::TurnChance dealLists(const quill::MatchData& state, platform::Random& random);

template <class Element>
void shuffle(std::vector<Element>& elements, platform::Random& random) {
    for (std::size_t left = elements.size(); left > 1; --left) {
        std::swap(elements[left - 1], elements[random.below(left)]);
    }
}

}  // namespace server
