#pragma once

#include <optional>
#include <string>

#include "base/Chain.h"
#include "base/Inject.h"
#include "client/views/board/AnimationManager.h"
#include "platform/data/Geometry.h"
#include "rules/play/show/AnimationRequests.h"

namespace platform {
class Tweener;
}

namespace quill {

class AnimationPlayer;
class CombatObjectModel;
class GetTileDisplayPoint;
class GraphicSourceStrategy;
class MatchModel;
class ObjectAnimationRepository;
class ObjectSoundRepository;
class ObjectView;
class ProjectileSystem;
class ShakeObject;
class SoundSystem;
class SpriteAssetStrategy;
class WorldDisplay;
struct ObjectAnimation;
struct ObjectAnimationData;
struct ObjectSoundData;

/// How a piece strikes another, or heals it: the figure acts, perhaps shoots, and something is seen
/// and heard where it hits.
class StrikeAnimation {
public:
    Chain<> attack(AnimationManager::Id id, CombatAnimationRequest request);
    /// Up to where the numbers begin to rise.
    Chain<> heal(AnimationManager::Id id, Piece healer, Piece target);
    /// A piece that was hit. A castle shakes, the harder the more it lost.
    void flinch(const Piece& piece, std::int32_t damage);

private:
    Chain<> act(AnimationManager::Id id, Piece piece, ObjectAnimation animation, double impactTime);
    void shoot(const Piece& shooter, const Piece& target, bool isCounterAttack, Done arrived);
    void lunge(const CombatAnimationRequest& request, double blow);
    void playMeleeSound(const CombatAnimationRequest& request);
    std::string attackSoundOf(const Piece& piece, const ObjectSoundData& sounds) const;
    double blowTimeOf(const Piece& piece, const ObjectAnimationData& entry) const;
    ObjectAnimation animationOf(const Piece& piece, const std::string& key) const;

    Inject<AnimationManager> manager_;
    Inject<AnimationPlayer> player_;
    Inject<CombatObjectModel> definitions_;
    Inject<GetTileDisplayPoint> tiles_;
    Inject<GraphicSourceStrategy> graphics_;
    Inject<MatchModel> match_;
    Inject<ObjectAnimationRepository> animations_;
    Inject<ObjectSoundRepository> sounds_;
    Inject<ObjectView> objects_;
    Inject<ProjectileSystem> projectiles_;
    Inject<ShakeObject> shake_;
    Inject<SoundSystem> sound_;
    Inject<SpriteAssetStrategy> assets_;
    Inject<WorldDisplay> world_;
    Inject<platform::Tweener> tweener_;
};

}  // namespace quill
