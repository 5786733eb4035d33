/*
 * Turns draw points into cards, so that a gain can be worth less than a whole card. Each player's
 * points lie in the match data, where AdjustDrawCount changes them and DrawCountStrategy reads
 * them. DrawCardsFromCount adds the new points, asks how many whole cards they make, pays for
 * those and hands the number to DrawCards.
 */
#include "rules/play/hand/DrawCardsFromCount.h"

#include <cmath>
#include <string_view>

#include "platform/data/Numbers.h"
#include "rules/play/hand/DrawCards.h"
#include "rules/state/match/Match.h"
#include "rules/state/match/MatchData.h"
#include "rules/state/match/MatchModel.h"

namespace quill {

/// Gives and takes draw points; 120 are a card.
class AdjustDrawCount {
public:
    void execute(std::string_view userId, std::int32_t amount);

private:
    Inject<MatchModel> match_;
};

INJECTABLE(AdjustDrawCount)

void AdjustDrawCount::execute(std::string_view userId, std::int32_t amount) {
    MatchData* state = match_->matchData();
    if (!state) return;
    const bool isFirst = userId == match_->current()->player1;
    std::int32_t& points = isFirst ? state->player1_draw : state->player2_draw;
    // Adding as doubles keeps two large values from overflowing before the conversion.
    points = platform::toInt32(double(points) + amount);
}

/// How much a player may draw.
class DrawCountStrategy {
public:
    static constexpr std::int32_t POINTS_PER_CARD = 120;

    /// In whole cards; with a debt of points one fewer than none.
    std::int32_t get(std::string_view userId) const;
    /// In points.
    std::int32_t getDrawValue(std::string_view userId) const;

private:
    Inject<MatchModel> match_;
};

INJECTABLE(DrawCountStrategy)

std::int32_t DrawCountStrategy::get(std::string_view userId) const {
    // Floors, where a whole-number division would cut toward zero: 250 points are 2 cards, -30
    // points are -1 and not 0.
    return std::int32_t(std::floor(double(getDrawValue(userId)) / POINTS_PER_CARD));
}

std::int32_t DrawCountStrategy::getDrawValue(std::string_view userId) const {
    const MatchData* state = match_->matchData();
    if (!state) return 0;
    if (userId == match_->current()->player1) return state->player1_draw;
    return userId == match_->current()->player2 ? state->player2_draw : 0;
}

INJECTABLE(DrawCardsFromCount)

bool DrawCardsFromCount::hasPart(std::string_view owner) const {
    // The remainder of a debt is never positive, so a debt doesn't count as a part.
    return count_->getDrawValue(owner) % DrawCountStrategy::POINTS_PER_CARD > 0;
}

Chain<> DrawCardsFromCount::fromAction(std::string owner, Action source, std::int32_t points,
                                       PlayerSpell::Mods mods) {
    // The points are paid before the draw begins, since takeCards runs as its argument.
    co_await draw_->draw(owner, source, takeCards(owner, points), {}, mods);
}

// With 70 points and 200 new ones there are 270: 2 cards, 240 points paid, 30 left.
std::int32_t DrawCardsFromCount::takeCards(const std::string& owner, std::int32_t points) {
    adjust_->execute(owner, points);
    const std::int32_t cards = count_->get(owner);
    adjust_->execute(owner, -cards * DrawCountStrategy::POINTS_PER_CARD);
    return cards;
}

}  // namespace quill
