#pragma once

#include <string>
#include <vector>

#include "base/BusListener.h"
#include "client/views/board/AnimationManager.h"
#include "platform/data/Geometry.h"
#include "rules/play/show/CombatAnimator.h"

namespace quill {

class AnimationPlayer;
class DoFlyup;
class GetTileDisplayPoint;
class SoundSystem;
class SpellAnimation;
class StrikeAnimation;

/// Shows on the board what the rules want to be seen.
class ScreenCombatAnimator : public CombatAnimator, public BusListener {
public:
    void timedCallback(double seconds, Done done) override;
    void flyup(const DamageGroupPtr& group, std::string_view type, Done done) override;
    void attackAnimation(const CombatAnimationRequest& request, Done done, Done impact) override;
    void healAnimation(const Piece& healer, const Piece& target, const DamageGroupPtr& heals,
                       Done done) override;
    void playAnimation(const AnimationRequest& request, const TileList& tiles, Done done) override;
    void spellAnimation(const SpellAnimationRequest& request, Done done, Done goOn) override;
    SpellSpriteData getData(const SpellAction& action, const SpellComponent& component) override;

private:
    using Id = AnimationManager::Id;

    Chain<> heal(Id id, Piece healer, Piece target, DamageGroupPtr heals);

    Inject<AnimationManager> manager_;
    Inject<AnimationPlayer> player_;
    Inject<DoFlyup> numbers_;
    Inject<GetTileDisplayPoint> tiles_;
    Inject<SoundSystem> sound_;
    Inject<SpellAnimation> spells_;
    Inject<StrikeAnimation> strikes_;
};

}  // namespace quill
