/*
 * Estimates the worth of cards with a logistic model: the worths of a deck's copies are summed,
 * and the difference between two decks gives the chance to win. place() gives each card the index
 * that worth_ and covariance_ share, learn() corrects both after a match, and guess() draws a
 * random worth from them.
 */
#include "labs/match/CardWorth.h"

#include <cmath>

namespace lab {

namespace {

constexpr double FIRST_DOUBT = 0.06;

double toChance(double odds) { return 1 / (1 + std::exp(-odds)); }

}  // namespace

std::size_t CardWorth::place(const std::string& card) {
    const auto [found, isNew] = places_.emplace(card, worth_.size());
    if (isNew) {
        // worth_ grows first, so that the new row gets the full length and the matrix stays
        // square. A new card is tied to no other and starts with a variance of 0.06 * 0.06 =
        // 0.0036.
        worth_.push_back(0);
        for (auto& row : covariance_) row.push_back(0);
        covariance_.emplace_back(worth_.size()).back() = FIRST_DOUBT * FIRST_DOUBT;
    }
    return found->second;
}

double CardWorth::of(std::string_view card) const {
    const auto found = places_.find(card);
    return found == places_.end() ? 0 : worth_[found->second];
}

double CardWorth::doubt(std::string_view card) const {
    const auto found = places_.find(card);
    return found == places_.end() ? FIRST_DOUBT
                                  : std::sqrt(covariance_[found->second][found->second]);
}

double CardWorth::odds(const std::vector<std::string>& cards) const {
    double sum = 0;
    for (const std::string& card : cards) sum += of(card);
    return sum;
}

double CardWorth::chance(const std::vector<std::string>& one,
                         const std::vector<std::string>& other) const {
    return toChance(odds(one) - odds(other));
}

// A surprise moves the cards whose worth is least sure.
void CardWorth::learn(const std::vector<std::string>& one, const std::vector<std::string>& other,
                      bool isWon) {
    // Net copies: 3 against 1 count as 2, and equal numbers cancel out. All cards need their place
    // before doubts takes its size from worth_.
    std::map<std::size_t, int> cards;
    for (const std::string& card : one) ++cards[place(card)];
    for (const std::string& card : other) --cards[place(card)];
    const double expected = chance(one, other);
    const double weight = expected * (1 - expected);
    std::vector<double> doubts(worth_.size());
    double spread = 0;
    for (std::size_t i = 0; i < doubts.size(); ++i) {
        for (const auto& [card, count] : cards) doubts[i] += covariance_[i][card] * count;
    }
    for (const auto& [card, count] : cards) spread += doubts[card] * count;
    // If an even match differs by 3 copies of one new card, spread is 9 * 0.0036 = 0.0324 and
    // share 1 / 1.0081 = 0.992. A win then adds 0.0108 * 0.992 * 0.5 = 0.0054 to its worth.
    const double share = 1 / (1 + weight * spread);
    for (std::size_t i = 0; i < doubts.size(); ++i) {
        worth_[i] += doubts[i] * share * (isWon - expected);
        for (std::size_t j = 0; j < doubts.size(); ++j)
            covariance_[i][j] -= doubts[i] * doubts[j] * weight * share;
    }
}

double CardWorth::guess(std::string_view card, platform::Random& dice, double taste) const {
    // Twelve even draws from 0 to 1, less 6, come close to a normal distribution with mean 0 and
    // variance 1.
    double bell = -6;
    for (int i = 0; i < 12; ++i) bell += dice.uniform();
    return of(card) + bell * (doubt(card) + taste);
}

}  // namespace lab
