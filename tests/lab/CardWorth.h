#pragma once

#include <map>
#include <span>
#include <string>
#include <string_view>
#include <vector>

#include "platform/data/Random.h"

namespace lab {

/// Learns from matches what one copy of each card is worth to its deck, and how sure that is.
class CardWorth {
public:
    /// How probably the first deck wins against the second.
    double chance(const std::vector<std::string>& one, const std::vector<std::string>& other) const;
    void learn(const std::vector<std::string>& one, const std::vector<std::string>& other,
               bool isWon);
    double of(std::string_view card) const { return find(card).worth; }
    /// What the card may be worth, as far as anybody knows: the less, the wider the guess.
    double guess(std::string_view card, platform::Random& dice) const;

private:
    // In the logarithm of the odds to win.
    struct Rating {
        double worth = 0;
        double variance = 0.06 * 0.06;
    };

    static std::map<std::string, int> difference(const std::vector<std::string>& one,
                                                 const std::vector<std::string>& other);
    Rating find(std::string_view card) const;
    double odds(const std::map<std::string, int>& cards) const;

    std::map<std::string, Rating, std::less<>> ratings_;
};

}  // namespace lab
