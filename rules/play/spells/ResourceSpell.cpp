/*
 * Pays a spell component's amount to the caster, as treasure or as gold. doAction first asks
 * isAllowed, then hands treasure straight to the resource model, while gold goes through giveGold,
 * which cuts the payment to what the purse can hold, waits for the coins and afterwards sets off
 * whatever reacts to gained gold. CurrentTurnPlaying answers the turn question for components that
 * pay in the caster's own turn.
 */
#include <algorithm>
#include <cstdint>
#include <string>

#include "base/Injector.h"
#include "rules/play/hand/MaxGoldStrategy.h"
#include "rules/play/hand/PayInCoins.h"
#include "rules/play/hand/PlayerResourceModel.h"
#include "rules/play/spells/BaseSpellHandler.h"
#include "rules/play/triggers/CastOnGainGold.h"
#include "rules/state/actions/PlaybackStateModel.h"
#include "rules/state/cards/SpellComponent.h"
#include "rules/state/match/MatchContent.h"
#include "rules/state/match/MatchModel.h"

namespace quill {

/// Whose turn is being played, also between two turns.
class CurrentTurnPlaying {
public:
    std::string get() const;

private:
    Inject<MatchModel> match_;
    Inject<PlaybackStateModel> playback_;
};

INJECTABLE(CurrentTurnPlaying)

std::string CurrentTurnPlaying::get() const {
    // The playback's user goes first; the match's current turn counts while playback names nobody.
    const std::string& played = playback_->playingUserTurn();
    return played.empty() ? match_->currentTurn() : played;
}

/// Gives the caster gold or treasure.
class ResourceSpell : public BaseSpellHandler {
public:
    Chain<> doAction(Cast action, const SpellComponent& component) override;

private:
    bool isAllowed(const SpellAction& action, const SpellComponent& component) const;
    Chain<> giveGold(Cast action, std::int32_t amount);
    /// What fits into the purse, where the content limits it.
    std::int32_t withinLimit(std::string_view owner, std::int32_t amount) const;

    Inject<PayInCoins> coins_;
    Inject<PlayerResourceModel> gold_;
    Inject<MaxGoldStrategy> maxGold_;
    Inject<CastOnGainGold> triggers_;
    Inject<CurrentTurnPlaying> turn_;
};

INJECTABLE(ResourceSpell)

template <>
ISpellHandler& findHandler<ResourceSpell>(Injector& injector) {
    return injector.get<ResourceSpell>();
}

Chain<> ResourceSpell::doAction(Cast action, const SpellComponent& component) {
    if (!isAllowed(*action, component)) co_return;
    if (component.command == "treasure") {
        // Treasure skips withinLimit, the coins and the gold triggers.
        gold_->gainTreasure(action->owner, getFullActiveValue(*action, component));
        co_return;
    }
    const Pieces targets = getAreaTargetsFromComp(*action, component).targets;
    // A component that hits nothing still pays: its amount is then worked out without a primary
    // target.
    const Piece first = targets.empty() ? nullptr : targets.front();
    co_await giveGold(action, getFullActiveValue(*action, component, first));
}

bool ResourceSpell::isAllowed(const SpellAction& action, const SpellComponent& component) const {
    if (component.command == "gold_on_turn") return turn_->get() == action.owner;
    // Commands other than the two tested here are allowed.
    return component.command != "below_max_level" || !maxGold_->isAtHighestLevel(action.owner);
}

Chain<> ResourceSpell::giveGold(Cast action, std::int32_t amount) {
    co_await coins_->execute({.owner = action->owner,
                              .amount = withinLimit(action->owner, amount),
                              .fromTile = tileOf(getAreaTarget(*action))});
    co_await triggers_->activateProcs(action->owner, amount);
}

std::int32_t ResourceSpell::withinLimit(std::string_view owner, std::int32_t amount) const {
    const std::int32_t limit = content_->number("goldLimit");
    // A limit of 0 means none. With a limit of 10 and 8 gold in the purse, 5 becomes 2; with 12 in
    // the purse the room is -2, which the last line turns into 0, so nothing is taken away.
    if (limit != 0) amount = std::min(amount, limit - match_->getGoldAmount(owner));
    return std::max(amount, 0);
}

}  // namespace quill
