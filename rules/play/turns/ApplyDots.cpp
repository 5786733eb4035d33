/*
 * Deals the lasting damage that falls due as a player's turn begins. The builder turns the dot
 * effects on the board into one damage group, and ApplyDots takes that group through landing,
 * display and settling, in that order. All of them share the same group object, so what one
 * changes in it the next one sees. An empty group ends the step before any sound is played.
 */
#include <algorithm>
#include <string_view>

#include "base/Chain.h"
#include "base/Inject.h"
#include "base/Injector.h"
#include "platform/data/Numbers.h"
#include "rules/play/combat/DamageDisplay.h"
#include "rules/play/combat/DamageSteps.h"
#include "rules/play/effects/EffectsProvider.h"
#include "rules/play/show/MatchSounds.h"
#include "rules/play/triggers/EffectsManager.h"
#include "rules/state/actions/ActionEnd.h"
#include "rules/state/actions/DamageGroup.h"
#include "rules/state/actions/IAction.h"
#include "rules/state/actions/TurnActions.h"
#include "rules/state/match/MatchModel.h"
#include "rules/state/pieces/ICombatObjectInstance.h"

namespace quill {

/// Works out what damage over time does when a player's turn begins: to the pieces of the player
/// and to neutral ones. It leaves none with less than no health.
class DotsHealthListBuilder {
public:
    DamageGroupPtr build(std::string_view owner) const;

private:
    Inject<EffectsProvider> effects_;
    Inject<MatchModel> match_;
};

INJECTABLE(DotsHealthListBuilder)

DamageGroupPtr DotsHealthListBuilder::build(std::string_view owner) const {
    const auto damage = std::make_shared<DamageGroup>();
    damage->isPastArmor = true;
    for (const Piece& piece : match_->boardObjects()) {
        // Neutral pieces count whoever's turn it is, so they suffer when either player begins.
        if (piece->isDead() || (piece->owner() != owner && piece->owner() != "npc")) continue;
        const std::int32_t dot = platform::toInt32(effects_->getEffects(piece, "dot"));
        // The cap keeps the entry within what the piece has left: a dot of 5 on 3 health goes in
        // as 3.
        if (dot != 0) damage->add(piece, std::min(dot, piece->health()));
    }
    return damage;
}

/// The turn's second step: damage over time.
class ApplyDots {
public:
    Chain<ActionEnd> execute(Action action);

private:
    Inject<DamageDisplay> display_;
    Inject<DamageSteps> steps_;
    Inject<DotsHealthListBuilder> dots_;
    Inject<EffectsManager> effects_;
    Inject<MatchSounds> sounds_;
};

INJECTABLE(ApplyDots)

template <>
Chain<ActionEnd> carryOut<DotsAction>(Injector& injector, const Action& action) {
    return injector.get<ApplyDots>().execute(action);
}

Chain<ActionEnd> ApplyDots::execute(Action action) {
    const DamageGroupPtr damage = dots_->build(action->owner);
    if (damage->qualifyingLength() == 0) co_return ActionEnd::SKIPPED;
    sounds_->play("dot_damage");
    const auto changes = co_await steps_->land(damage);
    co_await display_->execute(damage);
    // What landing reported is kept for this call, which comes after the numbers were shown and
    // before the group is settled.
    co_await effects_->applyMaxHpSync(changes);
    co_await steps_->settle(damage, {});
    co_return ActionEnd::COMPLETE;
}

}  // namespace quill
