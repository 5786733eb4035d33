/*
 * Grants gold or treasure for a card. doAction first asks isAllowed whether the command's
 * condition holds, then either adds treasure at once or works out an amount from the first target
 * and hands it to giveGold. There the sum is cut to the match's gold limit and paid in coins, and
 * the gain triggers run after that.
 */
#include "core/game/gameplay/spells/handlers/ResourceSpell.h"

#include <algorithm>

#include "core/game/cards/SpellComponent.h"
#include "core/game/config/GameConfig.h"
#include "core/game/gameplay/effects/castOnEvent/CastOnGainGold.h"
#include "core/game/gameplay/resource/MaxGoldStrategy.h"
#include "core/game/gameplay/resource/PayInCoins.h"
#include "core/game/gameplay/resource/PlayerResourceModel.h"
#include "core/game/gameplay/turns/CurrentTurnPlaying.h"
#include "core/game/match/MatchModel.h"

namespace client {

INJECTABLE(ResourceSpell)

namespace {

constexpr std::int32_t HIGHEST_LEVEL = 10;

}  // namespace

Chain<> ResourceSpell::doAction(Cast action, const SpellComponent& component) {
    if (!isAllowed(*action, component)) co_return;
    // Treasure skips the targets, the coins and the gold limit.
    if (component.command == "treasure") {
        gold_->gainTreasure(action->owner, getFullActiveValue(*action, component));
        co_return;
    }
    const Pieces targets = getAreaTargetsFromComp(*action, component).targets;
    // Just the first target can influence the amount; with no targets the value is worked out from
    // a null piece.
    const Piece first = targets.empty() ? nullptr : targets.front();
    co_await giveGold(action, getFullActiveValue(*action, component, first));
}

bool ResourceSpell::isAllowed(const SpellAction& action, const SpellComponent& component) const {
    if (component.command == "gold_on_turn") return turn_->get() == action.owner;
    if (component.command == "below_max_level") {
        // Level 9 still passes, level 10 does not.
        return maxGold_->getLevel(action.owner) < HIGHEST_LEVEL;
    }
    return true;
}

Chain<> ResourceSpell::giveGold(Cast action, std::int32_t amount) {
    co_await coins_->execute({.owner = action->owner,
                              .amount = withinLimit(action->owner, amount),
                              .fromTile = tileOf(getAreaTarget(*action))});
    // Waits for the coins first. The triggers get the amount as passed in, not the sum left by
    // withinLimit.
    co_await triggers_->activateProcs(action->owner, amount);
}

std::int32_t ResourceSpell::withinLimit(std::string_view owner, std::int32_t amount) const {
    const std::int32_t limit = config_->getNumber("goldLimit", match_->currentVersion());
    // A limit of 0 means no limit. With a limit of 100 and 95 gold, an amount of 10 becomes 5;
    // with 103 gold it becomes -3, which the last line raises to 0.
    if (limit != 0) amount = std::min(amount, limit - match_->getGoldAmount(owner));
    return std::max(amount, 0);
}

}  // namespace client
