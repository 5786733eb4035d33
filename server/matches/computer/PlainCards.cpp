#include "server/matches/computer/PlainCards.h"

#include <cstdlib>

#include "server/content/TableRows.h"

namespace server {

PlainCards::PlainCards(const json::object& tables) {
    for (const quill::Received& row : rowsOf(tables, "Spell")) {
        const std::string category = row.text("category");
        cards_[row.text("name")] = {.team = row.text("team"),
                                    .cost = row.whole("cost"),
                                    .isPlain = category == "starter" || category == "common",
                                    .isUnit = row.text("spell_type") == "unit"};
    }
}

std::vector<std::string> PlainCards::simplify(const std::vector<std::string>& deck) const {
    std::vector<std::string> plain;
    std::map<std::string, int> copies;
    for (const std::string& card : deck) {
        if (cards_.at(card).isPlain) ++copies[card];
    }
    for (const std::string& card : deck) {
        plain.push_back(cards_.at(card).isPlain ? card : insteadOf(card, copies));
        if (plain.back() != card) ++copies[plain.back()];
    }
    return plain;
}

/// One of the same faction if there is any left, else one that serves everybody.
std::string PlainCards::insteadOf(const std::string& card,
                                  const std::map<std::string, int>& copies) const {
    constexpr int MOST_COPIES = 3;
    constexpr int STRANGER = 100;  // worse than any difference of cost
    const Card& old = cards_.at(card);
    const std::string* best = &card;
    int least = 2 * STRANGER;
    for (const auto& [name, other] : cards_) {
        const auto taken = copies.find(name);
        const bool isLeft = taken == copies.end() || taken->second < MOST_COPIES;
        if (!other.isPlain || !other.isUnit || !isLeft) continue;
        if (!other.team.empty() && other.team != old.team) continue;
        const int distance =
            std::abs(other.cost - old.cost) + (other.team == old.team ? 0 : STRANGER);
        if (distance >= least) continue;
        least = distance;
        best = &name;
    }
    return *best;
}

}  // namespace server
