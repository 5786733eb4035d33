/*
 * Keeps gold and treasure in a player's first purse and sends ResourceEvent::UPDATE after writing,
 * so that listeners find the new amounts. The changing methods look the purse up anew and write
 * into it directly; only gainGold asks MaxGoldStrategy and the match content for limits.
 */
#include "rules/play/hand/PlayerResourceModel.h"

#include <algorithm>

#include "platform/data/Numbers.h"
#include "rules/play/hand/MaxGoldStrategy.h"
#include "rules/state/match/IsTutorialStrategy.h"
#include "rules/state/match/MatchContent.h"
#include "rules/state/match/MatchModel.h"
#include "rules/state/match/ResourceEvent.h"
#include "rules/state/match/ResourceInstance.h"

namespace quill {

INJECTABLE(PlayerResourceModel)

namespace {

std::int32_t sum(std::int32_t a, std::int32_t b) { return platform::toInt32(double(a) + b); }

}  // namespace

ResourceInstance* PlayerResourceModel::purse(std::string_view owner) const {
    const auto purses = match_->getResources(owner);
    return purses.empty() ? nullptr : purses.front().get();
}

std::int32_t PlayerResourceModel::getGold(std::string_view owner) const {
    return match_->getGoldAmount(owner);
}

void PlayerResourceModel::setGold(std::string_view owner, std::int32_t goldAmount) {
    if (!match_->current()) return;
    // No limit applies here. Without a purse nothing is set, but the update is still sent.
    if (ResourceInstance* found = purse(owner)) found->amount = goldAmount;
    send(ResourceEvent::UPDATE);
}

void PlayerResourceModel::gainGold(std::string_view owner, std::int32_t goldAmount, bool overflow) {
    if (goldAmount == 0 || !match_->current()) return;
    if (ResourceInstance* found = purse(owner)) {
        std::int32_t& gold = found->amount;
        gold = sum(gold, goldAmount);
        // Caps the total, not the gain: 9 gold and a gain of 3 with a real maximum of 10 make 10.
        if (!overflow) gold = std::min(gold, maxGold_->getRealMax(owner));
        const std::int32_t limit = content_->number("goldLimit");
        // This limit holds even with overflow; 0 means that there is none.
        if (limit != 0) gold = std::min(gold, limit);
    }
    send(ResourceEvent::UPDATE);
}

void PlayerResourceModel::lose(std::string_view owner, std::int32_t amount) {
    if (amount == 0) return;
    if (ResourceInstance* found = purse(owner)) {
        // Losing 12 of 9 gold leaves 0.
        found->amount = std::max(0, platform::toInt32(double(found->amount) - amount));
    }
    send(ResourceEvent::UPDATE);
}

void PlayerResourceModel::gainTreasure(std::string_view owner, std::int32_t amount) {
    ResourceInstance* found = purse(owner);
    // Unlike with gold, no update is sent without a purse.
    if (!found) return;
    found->treasure = sum(found->treasure, amount);
    send(ResourceEvent::UPDATE);
}

bool PlayerResourceModel::goldCheck(std::string_view user, std::int32_t amount) const {
    // While the tutorial hides gold, any amount passes.
    return tutorial_->isTutorialHideGold() || getGold(user) >= amount;
}

}  // namespace quill
