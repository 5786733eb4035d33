/*
 * Carries out a heal from the first buff to the used attack. execute gives the preHealBuff
 * effects, works out the amounts, waits for the animation, changes the health and then gives the
 * healingBuff effects. getHealAmount serves both execute and helps, which asks beforehand whether
 * a heal would have any use.
 */
#include "rules/combat/DoHeal.h"

#include <algorithm>
#include <cmath>

#include "platform/data/Numbers.h"
#include "rules/actions/CombatActionModel.h"
#include "rules/combat/ChangeHealth.h"
#include "rules/combat/RangeStrategy.h"
#include "rules/effects/AttributeProvider.h"
#include "rules/effects/EffectsManager.h"
#include "rules/match/MatchModel.h"
#include "rules/pieces/CombatObjectModel.h"
#include "rules/pieces/Unit.h"
#include "rules/show/CombatAnimator.h"

namespace quill {

INJECTABLE(DoHeal)

Chain<> DoHeal::execute(Action action, Piece healer, Piece target) {
    const double areaShare = effects_->getEffects(healer, "aoeHeal");
    Pieces friends;
    if (platform::isOn(areaShare)) friends = friendsAround(healer, target);
    Pieces reached = friends;
    reached.insert(reached.begin(), target);
    if (definitions_->getUnit(healer)) {
        // Comes before the amounts are worked out, so that effects given here already count in
        // them. A healer without a unit definition skips this step.
        co_await giveEffects(action, "preHealBuff", healer, reached);
    }

    const auto heals = std::make_shared<DamageGroup>();
    heals->add(target, getHealAmount(healer, target));
    // The target gets the full heal, those around it only the share in areaShare.
    for (const Piece& piece : friends) heals->add(piece, getHealAmount(healer, piece, areaShare));
    co_await answered([&](Done done) {
        animator_->healAnimation(healer, target, heals, action, std::move(done));
    });

    Pieces healed;
    for (const DamageInstance& heal : heals->all()) {
        // Time has passed during the animation, so each piece is looked up again. One that is gone
        // gets neither health nor the later effects.
        if (const Piece piece = match_->getCombatObject(heal.id)) {
            health_->execute(piece, heal.damage);
            healed.push_back(piece);
        }
    }
    co_await giveEffects(action, "healingBuff", healer, healed);
    actions_->usedAttack(healer->id(), target->id());
}

Pieces DoHeal::friendsAround(const Piece& healer, const Piece& target) const {
    Pieces friends;
    for (const Piece& unit : match_->boardUnits()) {
        // The target is left out because it has its own entry. The healer isn't, so it can be
        // among the friends when it stands within 1.
        if (unit != target && !unit->isDead() && unit->owner() == healer->owner() &&
            RangeStrategy::getAoeDistance(unit, target) <= 1) {
            friends.push_back(unit);
        }
    }
    return friends;
}

bool DoHeal::helps(const Piece& healer, const Piece& target) const {
    const ICombatObject* definition = definitions_->getFromInstance(healer);
    const auto gives = [&](const char* special) {
        return definition && std::ranges::count(definition->getSpecials(), special) > 0;
    };
    Pieces reached = {target};
    if (platform::isOn(effects_->getEffects(healer, "aoeHeal"))) {
        std::ranges::copy(friendsAround(healer, target), std::back_inserter(reached));
    }
    const auto lacks = [&](const Piece& piece) { return getHealAmount(healer, piece) > 0; };
    // A healer with one of these specials helps even when nobody lacks health.
    return gives("preHealBuff") || gives("healingBuff") || std::ranges::any_of(reached, lacks);
}

/// Who can have more health than before, has it.
Chain<> DoHeal::giveEffects(Action action, std::string_view special, Piece healer, Pieces pieces) {
    const ICombatObject* definition = definitions_->getFromInstance(healer);
    if (!definition) co_return;
    // Opened before the effects are added and closed after the last one, so that the change of
    // maximum health is taken across all of them together.
    const auto before = manager_->beginMaxHpSync();
    for (std::size_t i = 0; i < definition->getSpecials().size(); ++i) {
        if (definition->getSpecials()[i] != special) continue;
        for (const Piece& piece : pieces) {
            // The value is read at the same index as the special, so a special listed twice gives
            // both its values.
            manager_->add(piece, definition->specialValueByIndexAsString(i), 1);
        }
    }
    co_await manager_->applyMaxHpSync(action, manager_->endMaxHpSync(before));
}

std::int32_t DoHeal::getHealAmount(const Piece& healer, const Piece& target, double multi) const {
    const ICombatObject* definition = definitions_->getFromInstance(healer);
    const std::int32_t full =
        definition ? platform::toInt32(std::ceil(definition->heal * multi)) : 0;
    // A reduction above 1 counts as 1, so it can't turn a heal into a loss. With heal 15 and multi
    // 0.5, 7.5 is rounded up to 8; a reduction of 0.25 leaves 6, a healMulti of 1.5 makes 9, and a
    // target that lacks 4 gets 4.
    const double reduction = std::min(1.0, effects_->getEffects(target, "reduce_healing"));
    const std::int32_t reduced = platform::toInt32(full - full * reduction);
    const std::int32_t amount =
        platform::toInt32(reduced * effects_->getEffectsMultiplicative(target, "healMulti"));
    return std::min(amount, attributes_->maxHealth(target) - target->health());
}

}  // namespace quill
