#pragma once

#include <string_view>

#include "base/BusListener.h"
#include "base/Chain.h"
#include "base/TextMap.h"
#include "rules/state/actions/ActionEnd.h"
#include "rules/state/actions/IAction.h"

namespace quill {

class ApplyDots;
class BeginTurnDraw;
class CastOnEffectExpire;
class CollectResourceModel;
class DoAttackOrHeal;
class DoEndTurnAction;
class DoMoveAndAttack;
class DoStealthHint;
class DoSurrender;
class HealthRegen;
class MatchModel;
class SpellCaster;
class UnitMovement;
class UpgradeModel;

/// Has every action carried out, whoever wants it done, and tells the bus once how it ended.
class DoAction : public BusListener {
public:
    void postConstruct();
    /// A step of a turn, which waits until it is over.
    Chain<ActionEnd> perform(Action step);

private:
    using Road = Chain<ActionEnd> (*)(DoAction& self, const Action& action);
    template <auto Executor, class Record>
    static Chain<ActionEnd> to(DoAction& self, const Action& action);
    static const TextMap<Road>& roads();

    void begin(const Action& action);
    void play(const Action& action);
    Chain<> carryOut(Action action, Together others, std::shared_ptr<ActionEnd> result = {});
    Chain<ActionEnd> execute(Action action);

    Inject<ApplyDots> dots_;
    Inject<BeginTurnDraw> draw_;
    Inject<CastOnEffectExpire> expire_;
    Inject<CollectResourceModel> collect_;
    Inject<DoAttackOrHeal> attack_;
    Inject<DoEndTurnAction> endTurn_;
    Inject<DoMoveAndAttack> moveAndAttack_;
    Inject<DoStealthHint> stealthHint_;
    Inject<DoSurrender> surrender_;
    Inject<HealthRegen> regen_;
    Inject<MatchModel> match_;
    Inject<SpellCaster> caster_;
    Inject<UnitMovement> movement_;
    Inject<UpgradeModel> upgrade_;
};

}  // namespace quill
