#pragma once

#include <string>
#include <vector>

#include "base/Listed.h"

namespace quill {

/// A deck that everybody may use: one row of the content table "DefaultDeck".
class DefaultDeck : public Listed<DefaultDeck> {
public:
    std::string name;
    std::string label;  // of a development deck
    bool ai = false;    // the computer's alone
    bool dev = false;   // for development alone
    std::int32_t ordinal = 0;
    std::vector<std::string> team;  // factions
    std::string castle;
    std::vector<std::string> cards;  // each as "card,count"
};
BOOST_DESCRIBE_STRUCT(DefaultDeck, (), (name, label, ai, dev, ordinal, team, castle, cards))

}  // namespace quill
