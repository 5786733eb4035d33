/*
 * Counts a deck's cards by cost and draws a bar and a label for each cost, with the tallest bar
 * filling HEIGHT. Each call of show throws away the old drawing and starts anew.
 */
#include "client/views/decks/CostCurve.h"

#include <algorithm>
#include <array>

#include "client/core/collection/UserCard.h"
#include "rules/state/cards/Spell.h"
#include "rules/state/cards/SpellModel.h"

namespace quill {

INJECTABLE(CostCurve)

namespace {

constexpr std::size_t COSTS = 8;  // the last one is for all that cost more, too
constexpr double PITCH = CostCurve::WIDTH / COSTS;
constexpr std::uint32_t GOLD = 0xE9A227;

}  // namespace

void CostCurve::show(const std::vector<UserCard>& cards, const std::string& version) {
    std::array<std::int32_t, COSTS> counts{};
    for (const UserCard& card : cards) {
        const Spell* spell = spells_->getSpell(card.name, version);
        // Costs of 7, 9 and 12 all land in the last slot, index 7. Copies count singly, and cards
        // without a known spell are left out.
        if (spell) counts[std::clamp<std::size_t>(spell->cost, 0, COSTS - 1)] += card.quantity;
    }
    // At least 1, so that an empty deck doesn't divide by zero. With a most of 6, a count of 3
    // gives a bar 13 high.
    const double most = std::max(1, *std::ranges::max_element(counts));
    removeChildren(true);
    for (std::size_t cost = 0; cost < COSTS; ++cost) {
        const double x = static_cast<double>(cost) * PITCH;
        const double height = HEIGHT * counts[cost] / most;
        if (height > 0) {
            add(std::make_shared<platform::Quad>(PITCH - 3, height, GOLD), x, HEIGHT - height);
        }
        // Only the last label gets the plus: "7+".
        const std::string label = std::to_string(cost) + (cost + 1 == COSTS ? "+" : "");
        addLabel(label, x + PITCH / 2 - 1, HEIGHT - 7, {.size = 15, .color = Letters::BROWN});
    }
}

}  // namespace quill
