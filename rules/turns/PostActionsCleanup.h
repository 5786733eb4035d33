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
class PlaybackStateModel;

/// Tidies the board once the steps of a turn have been played: the dead leave, effects grow older,
/// treasure is paid, armour is mended.
class PostActionsCleanup : public BusListener {
public:
    void postConstruct();
    /// Until it is over no action of the player begins.
    bool inProgress() const { return inProgress_; }

private:
    void onPlayback();
    void reset() { inProgress_ = false; }
    Chain<> tidy();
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
    Inject<PlaybackStateModel> playback_;
    bool inProgress_ = false;
};

}  // namespace quill
