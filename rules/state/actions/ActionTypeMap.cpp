#include "rules/state/actions/ActionTypeMap.h"

#include "rules/state/actions/BoardActions.h"
#include "rules/state/actions/SpellAction.h"
#include "rules/state/actions/TurnActions.h"

namespace quill {

namespace {

template <class Record>
Action make() {
    return std::make_shared<Record>();
}

struct Type {
    std::string_view name;
    Action (*make)();
};
constexpr Type TYPES[] = {
    {"move", make<MovementAction>},
    {"attack", make<AttackAction>},
    {"moveAndAttack", make<MoveAndAttackAction>},
    {"upgrade", make<UpgradeAction>},
    {"healthRegen", make<HealthRegenAction>},
    {"dots", make<DotsAction>},
    {"castOnExpire", make<CastOnExpireAction>},
    {"useSpell", make<SpellAction>},
    {"surrender", make<SurrenderAction>},
    {"endTurn", make<EndTurnAction>},
    {"drawSpells", make<BeginTurnDrawAction>},
    {"stealthHintAction", make<StealthHintAction>},
    {"captureCollectResources", make<CollectResourcesAction>},
};

}  // namespace

Action ActionTypeMap::get(std::string_view type) {
    for (const Type& known : TYPES) {
        if (known.name == type) return known.make();
    }
    return nullptr;
}

}  // namespace quill
