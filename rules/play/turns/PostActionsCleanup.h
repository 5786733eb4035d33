#pragma once

#include "base/BusListener.h"
#include "base/Chain.h"

namespace quill {

class ActionQueue;
class AttributeProvider;
class CastOnEffectExpire;
class ChangeCombatObjects;
class EffectsManager;
class HandleTreasure;
class MatchModel;
class ModifySpellModel;

/// Tidies the board once the steps of a turn have been played: the dead leave, effects grow older,
/// treasure is paid, armour is mended.
class PostActionsCleanup : public BusListener {
public:
    Chain<> tidy();

private:
    void removeDead();
    Chain<> ageEffects();
    void mendArmor();

    Inject<ActionQueue> queue_;
    Inject<AttributeProvider> attributes_;
    Inject<CastOnEffectExpire> expire_;
    Inject<ChangeCombatObjects> board_;
    Inject<EffectsManager> effects_;
    Inject<HandleTreasure> treasure_;
    Inject<MatchModel> match_;
    Inject<ModifySpellModel> modifySpells_;
};

}  // namespace quill
