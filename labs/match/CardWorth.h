#pragma once

#include <map>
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
    // In the logarithm of the odds to win.
    double of(std::string_view card) const;
    double doubt(std::string_view card) const;
    /// What the card may be worth, as far as anybody knows: the less, the wider the guess. `taste`
    /// widens it always.
    double guess(std::string_view card, platform::Random& dice, double taste = 0) const;

private:
    std::size_t place(const std::string& card);
    double odds(const std::vector<std::string>& cards) const;

    std::map<std::string, std::size_t, std::less<>> places_;
    std::vector<double> worth_;
    // Cards that come together share what is known of them.
    std::vector<std::vector<double>> covariance_;
};

}  // namespace lab
