#pragma once

#include <optional>
#include <string>

#include "base/Chain.h"
#include "base/Inject.h"
#include "client/views/board/AnimationManager.h"
#include "rules/play/show/AnimationRequests.h"

namespace quill {

class AnimationPlayer;
class GetTileDisplayPoint;
class ObjectView;
class PieceFigure;
class PieceGestures;
class PieceSounds;
class ProjectileSystem;
struct ObjectAnimation;

/// How a piece strikes another, or heals it: the figure acts, perhaps shoots, and something is seen
/// and heard where it hits.
class StrikeAnimation {
public:
    Chain<> attack(AnimationManager::Id id, CombatAnimationRequest request);
    /// Up to where the numbers begin to rise.
    Chain<> heal(AnimationManager::Id id, Piece healer, Piece target);

private:
    Chain<> act(AnimationManager::Id id, Piece piece, ObjectAnimation animation, double impactTime);
    void shoot(const Piece& shooter, const Piece& target, bool isCounterAttack, Done arrived);

    Inject<AnimationManager> manager_;
    Inject<AnimationPlayer> player_;
    Inject<GetTileDisplayPoint> tiles_;
    Inject<ObjectView> objects_;
    Inject<PieceFigure> figures_;
    Inject<PieceGestures> gestures_;
    Inject<PieceSounds> sounds_;
    Inject<ProjectileSystem> projectiles_;
};

}  // namespace quill
