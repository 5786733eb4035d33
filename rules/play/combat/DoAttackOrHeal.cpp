/*
 * Carries out the board actions in which a piece acts on another, with or without a walk before
 * it. The carryOut specialisations pass the action to DoAttackOrHeal or DoMoveAndAttack, and both
 * paths meet in executeForTargets, where the owners of the two pieces decide between DoHeal and
 * DoAttack. A walk that fails ends as SKIPPED, while a piece that is gone afterwards ends the
 * action as COMPLETE. DoHeal gives its effects in two rounds, one before the amounts are worked
 * out and one after the health has risen.
 */
#include <memory>

#include "base/BusListener.h"
#include "base/Chain.h"
#include "base/Inject.h"
#include "base/Injector.h"
#include "platform/data/Numbers.h"
#include "rules/play/combat/DoAttack.h"
#include "rules/play/combat/HealTargetStrategy.h"
#include "rules/play/effects/ChangeHealth.h"
#include "rules/play/effects/CombatActionModel.h"
#include "rules/play/effects/CombatActionStrategy.h"
#include "rules/play/effects/EffectsProvider.h"
#include "rules/play/movement/UnitMovement.h"
#include "rules/play/show/CombatAnimator.h"
#include "rules/play/triggers/EffectsManager.h"
#include "rules/state/actions/ActionEnd.h"
#include "rules/state/actions/BoardActions.h"
#include "rules/state/actions/DamageGroup.h"
#include "rules/state/actions/IAction.h"
#include "rules/state/match/MatchContent.h"
#include "rules/state/match/MatchModel.h"
#include "rules/state/pieces/ICombatObjectInstance.h"
#include "rules/state/pieces/Piece.h"
#include "rules/state/pieces/Unit.h"

namespace quill {

/// A piece heals a friend, and perhaps those around.
class DoHeal {
public:
    Chain<> execute(Piece healer, Piece target);

private:
    /// Puts the effects of the healer's specials of that name on the pieces.
    Chain<> giveEffects(std::string_view special, Piece healer, Pieces pieces);

    Inject<ChangeHealth> health_;
    Inject<CombatActionModel> actions_;
    Inject<CombatAnimator> animator_;
    Inject<EffectsManager> manager_;
    Inject<EffectsProvider> effects_;
    Inject<HealTargetStrategy> heals_;
    Inject<MatchContent> content_;
};

INJECTABLE(DoHeal)

Chain<> DoHeal::execute(Piece healer, Piece target) {
    const double areaShare = effects_->getEffects(healer, "aoeHeal");
    Pieces friends;
    // Without the effect only the target is healed. The value is also the share that friends get
    // below: of a heal of 5, a share of 0.5 gives them 3, as halves are rounded up, before
    // reductions and the limit of what they lack.
    if (platform::isOn(areaShare)) friends = heals_->friendsAround(healer, target);
    Pieces reached = friends;
    // friendsAround leaves the target out, so it isn't in the list twice. The healer itself can be
    // among the friends.
    reached.insert(reached.begin(), target);
    if (content_->unit(healer)) {
        co_await giveEffects("preHealBuff", healer, reached);
    }

    const auto heals = std::make_shared<DamageGroup>();
    // Worked out after preHealBuff, so that effects given there, such as more max health, already
    // count. The amounts then stay fixed through the animation.
    heals->add(target, heals_->getHealAmount(healer, target));
    for (const Piece& piece : friends) {
        heals->add(piece, heals_->getHealAmount(healer, piece, areaShare));
    }
    // Nobody gains health until the animation has called done. The lambda may capture by
    // reference, as the locals live on in the suspended coroutine.
    co_await answered(
        [&](Done done) { animator_->healAnimation(healer, target, heals, std::move(done)); });

    // The group holds heals as positive amounts, so they go in without the minus sign that damage
    // gets.
    for (const DamageInstance& heal : heals->all()) health_->execute(heal.piece, heal.damage);
    co_await giveEffects("healingBuff", healer, heals->pieces());
    // A heal uses up the attack of the healer just as a strike does.
    actions_->usedAttack(healer->id(), target->id());
}

/// Who can have more health than before, has it.
Chain<> DoHeal::giveEffects(std::string_view special, Piece healer, Pieces pieces) {
    // Has to come before the first effect is added, since endMaxHpSync compares with this state.
    // The result is applied once, after all effects are on all pieces.
    const auto before = manager_->beginMaxHpSync();
    for (const std::string& effect : content_->definition(healer).specialValues(special)) {
        for (const Piece& piece : pieces) manager_->add(piece, effect, 1);
    }
    co_await manager_->applyMaxHpSync(manager_->endMaxHpSync(before));
}

/// Carries out an attack, or a heal when both pieces have one owner. The piece can't move any more
/// afterwards.
class DoAttackOrHeal : public BusListener {
public:
    Chain<ActionEnd> execute(std::shared_ptr<AttackAction> action);
    /// After the piece has walked.
    Chain<ActionEnd> executeFromCombined(std::shared_ptr<MoveAndAttackAction> action);

private:
    Chain<ActionEnd> executeForTargets(Action action, Piece actor, Piece target);
    Piece findLiving(std::string_view id) const;

    Inject<CombatActionStrategy> actions_;
    Inject<DoAttack> attack_;
    Inject<DoHeal> heal_;
    Inject<MatchModel> match_;
};

INJECTABLE(DoAttackOrHeal)

template <>
Chain<ActionEnd> carryOut<AttackAction>(Injector& injector, const Action& action) {
    // The cast isn't checked at run time, so this relies on being called for an AttackAction only.
    // The same holds for the specialisation below.
    return injector.get<DoAttackOrHeal>().execute(std::static_pointer_cast<AttackAction>(action));
}

Chain<ActionEnd> DoAttackOrHeal::execute(std::shared_ptr<AttackAction> action) {
    co_return co_await executeForTargets(action, match_->getCombatObject(action->actor),
                                         match_->getCombatObject(action->target));
}

Chain<ActionEnd> DoAttackOrHeal::executeFromCombined(std::shared_ptr<MoveAndAttackAction> action) {
    // An interrupted walk still counts as a finished action, though no attack follows.
    if (action->interrupted) co_return ActionEnd::COMPLETE;
    co_return co_await executeForTargets(action, findLiving(action->actor),
                                         findLiving(action->target));
}

Piece DoAttackOrHeal::findLiving(std::string_view id) const {
    // The walk may have cost either piece its life or its place in the match, so both are looked
    // up anew. Null makes executeForTargets stop without attacking.
    const Piece piece = match_->getExistingCombatObject(id);
    return piece && !piece->isDead() ? piece : nullptr;
}

Chain<ActionEnd> DoAttackOrHeal::executeForTargets(Action action, Piece actor, Piece target) {
    if (!actor || !target) co_return ActionEnd::COMPLETE;
    // Comes before the attack, so the movement is gone even if the attack ends early, as when the
    // cast on hit kills one of the two.
    actions_->consumeRemainingMovement(actor);
    // The owner alone decides here. Whether the target is in range or needs healing isn't checked
    // any more.
    if (actor->owner() == target->owner()) {
        co_await heal_->execute(actor, target);
    } else {
        co_await attack_->execute(action, actor, target);
    }
    co_return ActionEnd::COMPLETE;
}

/// Walks, then attacks.
class DoMoveAndAttack {
public:
    Chain<ActionEnd> execute(std::shared_ptr<MoveAndAttackAction> action);

private:
    Inject<DoAttackOrHeal> attack_;
    Inject<UnitMovement> movement_;
};

INJECTABLE(DoMoveAndAttack)

template <>
Chain<ActionEnd> carryOut<MoveAndAttackAction>(Injector& injector, const Action& action) {
    return injector.get<DoMoveAndAttack>().execute(
        std::static_pointer_cast<MoveAndAttackAction>(action));
}

Chain<ActionEnd> DoMoveAndAttack::execute(std::shared_ptr<MoveAndAttackAction> action) {
    const bool moved = co_await movement_->executeFromMoveAndAttack(action);
    if (!moved) co_return ActionEnd::SKIPPED;
    // The same action object is passed on, because executeFromCombined reads its interrupted flag.
    co_return co_await attack_->executeFromCombined(action);
}

}  // namespace quill
