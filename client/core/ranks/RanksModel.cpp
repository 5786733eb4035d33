/*
 * Looks up card rewards on the ladder of one content version by walking its ranks, and reads a
 * rank's number and card out of their text form.
 */
#include "client/core/ranks/RanksModel.h"

#include <charconv>

namespace quill {

INJECTABLE(RanksModel)

std::int32_t Rank::number() const {
    std::int32_t number = 0;
    // The 0 stays when the name doesn't start with a number or is too large; "12" gives 12.
    std::from_chars(name.data(), name.data() + name.size(), number);
    return number;
}

std::string Rank::rewardedCard() const {
    constexpr std::string_view CARD = "cards,";
    for (const std::string& one : reward) {
        if (one.starts_with(CARD)) return one.substr(CARD.size());
    }
    return {};
}

std::int32_t RanksModel::getRankForCard(std::string_view card, std::string_view version) {
    // A rank without a card yields an empty string too, and would match here.
    if (card.empty()) return 0;
    for (const Rank* rank : all(version)) {
        if (rank->rewardedCard() == card) return rank->number();
    }
    return 0;
}

std::optional<RanksModel::KeyReward> RanksModel::findKeyReward(std::string_view version) {
    std::optional<KeyReward> best;
    for (const Rank* rank : all(version)) {
        const std::string card = rank->rewardedCard();
        // Each later rank with a card overwrites the earlier one, so the last in the table's order
        // wins.
        if (!card.empty()) best = {card, rank->number()};
    }
    return best;
}

}  // namespace quill
