/*
 * Derives a card's set name and release times when its row is loaded, and expands lists of card
 * entries into one name for each copy.
 */
#include "economy/Card.h"

#include <algorithm>

#include "base/Dates.h"
#include "platform/data/Numbers.h"

namespace quill {

void Card::load(const json::object& row) {
    ServerLoaded::load(row);
    setString = set.empty() ? "__special" : set;
    craftingReleaseTime_ = readDate(craftingReleaseDate);
    releaseTime_ = readContentDate(releaseDate);
}

// A releaseTime_ of 0 counts as released at any time.
bool Card::isReleased(double now) const { return releaseTime_ == 0 || now >= releaseTime_; }

std::vector<std::string> readCards(const std::vector<std::string>& entries) {
    std::vector<std::string> cards;
    for (const std::string& entry : entries) {
        const auto comma = entry.find(',');
        const int count = comma == entry.npos ? 1 : platform::toInt32(entry.substr(comma + 1));
        // "imp,3" gives imp three times and "imp" once; a count below 0 is raised to 0 before it
        // becomes an unsigned size.
        cards.insert(cards.end(), std::max(count, 0), entry.substr(0, comma));
    }
    return cards;
}

}  // namespace quill
