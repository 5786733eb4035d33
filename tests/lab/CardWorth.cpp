/*
 * Predicts a match from card ratings added up as log-odds, and corrects those ratings by results.
 * Predicting and learning both reduce two decks to signed copy counts first, so cards held equally
 * cancel out. Learning shifts the ratings that later predictions and guesses read.
 */
#include "tests/lab/CardWorth.h"

#include <cmath>

namespace lab {

namespace {
double toChance(double odds) { return 1 / (1 + std::exp(-odds)); }
}  // namespace

// Three copies against one give 2, and equal numbers leave an entry of 0.
std::map<std::string, int> CardWorth::difference(const std::vector<std::string>& one,
                                                 const std::vector<std::string>& other) {
    std::map<std::string, int> cards;
    for (const std::string& card : one) ++cards[card];
    for (const std::string& card : other) --cards[card];
    return cards;
}

CardWorth::Rating CardWorth::find(std::string_view card) const {
    const auto found = ratings_.find(card);
    return found == ratings_.end() ? Rating() : found->second;
}

double CardWorth::odds(const std::map<std::string, int>& cards) const {
    double sum = 0;
    for (const auto& [card, count] : cards) sum += count * of(card);
    return sum;
}

double CardWorth::chance(const std::vector<std::string>& one,
                         const std::vector<std::string>& other) const {
    return toChance(odds(difference(one, other)));
}

// A surprise moves the cards whose worth is least sure.
void CardWorth::learn(const std::vector<std::string>& one, const std::vector<std::string>& other,
                      bool isWon) {
    const std::map<std::string, int> cards = difference(one, other);
    const double expected = toChance(odds(cards));
    const double weight = expected * (1 - expected);
    double spread = 0;
    // Summed before the loop below lowers any variance, so all cards are scaled alike.
    for (const auto& [card, count] : cards) spread += count * count * find(card).variance;
    const double share = 1 / (1 + weight * spread);
    for (const auto& [card, count] : cards) {
        Rating& rating = ratings_[card];
        const double step = rating.variance * count * share;
        // From fresh ratings, a win with three extra copies of one card has spread 0.0324 and step
        // 0.0107, adding about 0.0054.
        rating.worth += step * (isWon - expected);
        rating.variance -= step * step * weight / share;
    }
}

double CardWorth::guess(std::string_view card, platform::Random& dice) const {
    const Rating rating = find(card);
    double bell = -6;
    // Twelve uniform draws from 0 to 1, less 6, approximate a normal deviate with variance 1.
    for (int i = 0; i < 12; ++i) bell += dice.uniform();
    return rating.worth + bell * std::sqrt(rating.variance);
}

}  // namespace lab
