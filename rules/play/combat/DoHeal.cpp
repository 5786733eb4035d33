#include "rules/play/combat/DoHeal.h"

#include "platform/data/Numbers.h"
#include "rules/play/combat/HealTargetStrategy.h"
#include "rules/play/effects/ChangeHealth.h"
#include "rules/play/effects/CombatActionModel.h"
#include "rules/play/effects/EffectsProvider.h"
#include "rules/play/show/CombatAnimator.h"
#include "rules/play/triggers/EffectsManager.h"
#include "rules/state/match/CombatObjectModel.h"
#include "rules/state/match/MatchModel.h"
#include "rules/state/pieces/Unit.h"

namespace quill {

INJECTABLE(DoHeal)

Chain<> DoHeal::execute(Action action, Piece healer, Piece target) {
    const double areaShare = effects_->getEffects(healer, "aoeHeal");
    Pieces friends;
    if (platform::isOn(areaShare)) friends = heals_->friendsAround(healer, target);
    Pieces reached = friends;
    reached.insert(reached.begin(), target);
    if (definitions_->getUnit(healer)) {
        co_await giveEffects(action, "preHealBuff", healer, reached);
    }

    const auto heals = std::make_shared<DamageGroup>();
    heals->add(target, heals_->getHealAmount(healer, target));
    for (const Piece& piece : friends) {
        heals->add(piece, heals_->getHealAmount(healer, piece, areaShare));
    }
    co_await answered([&](Done done) {
        animator_->healAnimation(healer, target, heals, action, std::move(done));
    });

    Pieces healed;
    for (const DamageInstance& heal : heals->all()) {
        if (const Piece piece = match_->getCombatObject(heal.id)) {
            health_->execute(piece, heal.damage);
            healed.push_back(piece);
        }
    }
    co_await giveEffects(action, "healingBuff", healer, healed);
    actions_->usedAttack(healer->id(), target->id());
}

/// Who can have more health than before, has it.
Chain<> DoHeal::giveEffects(Action action, std::string_view special, Piece healer, Pieces pieces) {
    const ICombatObject* definition = definitions_->getFromInstance(healer);
    if (!definition) co_return;
    const auto before = manager_->beginMaxHpSync();
    for (std::size_t i = 0; i < definition->getSpecials().size(); ++i) {
        if (definition->getSpecials()[i] != special) continue;
        for (const Piece& piece : pieces) {
            manager_->add(piece, definition->specialValueByIndexAsString(i), 1);
        }
    }
    co_await manager_->applyMaxHpSync(action, manager_->endMaxHpSync(before));
}

}  // namespace quill
