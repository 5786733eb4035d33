#pragma once

#include <string>
#include <vector>

#include "base/BusListener.h"
#include "client/views/board/AnimationManager.h"
#include "client/views/board/ProjectileSystem.h"
#include "platform/data/Geometry.h"
#include "rules/play/show/CombatAnimator.h"

namespace quill {

class AnimationPlayer;
class CombatObjectDisplay;
class DamageFlyupView;
class FindCaster;
class GetTileDisplayPoint;
class MatchModel;
class SoundSystem;
class SpellModel;
class SpellSpriteRepository;
class StrikeAnimation;
struct AnimationPicture;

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

    Chain<> showNumbers(DamageGroupPtr group, std::string type);
    Chain<> heal(Id id, Piece healer, Piece target, DamageGroupPtr heals);
    using Shots = std::vector<ProjectileSystem::Shot>;
    /// From whoever does it of their own accord to all others that it reaches.
    Shots shotsOf(const SpellAnimationRequest& request) const;
    Chain<> showSpell(Id id, Shots shots, AnimationPicture picture,
                      std::vector<platform::Point> points);
    Chain<> showChain(Id id, AnimationPicture picture, ChainDisplayData chain, double between);
    std::vector<platform::Point> pointsOf(const SpellAnimationRequest& request,
                                          const std::string& type) const;

    Inject<AnimationManager> manager_;
    Inject<AnimationPlayer> player_;
    Inject<CombatObjectDisplay> display_;
    Inject<DamageFlyupView> numbers_;
    Inject<FindCaster> casters_;
    Inject<GetTileDisplayPoint> tiles_;
    Inject<MatchModel> match_;
    Inject<ProjectileSystem> projectiles_;
    Inject<SoundSystem> sound_;
    Inject<SpellModel> spells_;
    Inject<SpellSpriteRepository> sprites_;
    Inject<StrikeAnimation> strikes_;
};

}  // namespace quill
