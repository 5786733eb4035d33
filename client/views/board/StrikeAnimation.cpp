#include "client/views/board/StrikeAnimation.h"

#include <algorithm>
#include <cmath>
#include <utility>

#include "client/core/board/GameWorldLayers.h"
#include "client/core/board/GetTileDisplayPoint.h"
#include "client/core/board/ObjectView.h"
#include "client/core/looks/ObjectAnimationRepository.h"
#include "client/core/looks/ObjectSoundRepository.h"
#include "client/framework/sound/SoundKey.h"
#include "client/views/board/AnimationPlayer.h"
#include "client/views/board/PieceActs.h"
#include "client/views/board/PieceFigure.h"
#include "client/views/board/ProjectileSystem.h"
#include "platform/display/Container.h"
#include "rules/state/actions/DamageGroup.h"
#include "rules/state/pieces/ICombatObjectInstance.h"

namespace quill {

INJECTABLE(StrikeAnimation)

namespace {

constexpr std::int32_t LAYER = GameWorldLayers::COMBAT_ANIMATION;

}  // namespace

Chain<> StrikeAnimation::attack(AnimationManager::Id id, CombatAnimationRequest request) {
    const Piece piece = request.striking;
    const ObjectAnimationData entry = figures_->timesOf(piece);
    const ObjectSoundData sounds = sounds_->of(piece);
    const AnimationPicture impact = player_->find(entry.attackImpactAnimation, piece->isFoil);
    co_await player_->load(impact);

    manager_->later(id, sounds.attackStartDelay / 1000.0,
                    [this, piece] { sounds_->playAttack(piece); });
    const double blow = entry.damageFlyupTime / 1000.0;
    Together legs;
    if (projectiles_->shoots(piece)) {
        shoot(piece, request.struck, request.isCounterAttack, legs.add());
    } else {
        gestures_->lunge(request, blow);
        manager_->later(id, sounds.meleeImpactDelay / 1000.0,
                        [this, request] { sounds_->playBlow(request); });
    }
    if (blow > 0) {
        manager_->later(id, blow, [this, id, shakes = entry.impactShake != 0] {
            if (shakes) gestures_->shakeBoard();
            manager_->tellImpact(id);
        });
    }
    co_await act(id, piece, figures_->animationOf(piece, entry.attackAnimationKey),
                 entry.attackImpactTime / 1000.0);
    co_await player_->play(id, impact, {tiles_->getTilePoint(request.struck->tile())}, LAYER);
    co_await legs.over();
}

Chain<> StrikeAnimation::act(AnimationManager::Id id, Piece piece, ObjectAnimation animation,
                             double impactTime) {
    const bool plays = objects_->hasAnimation(piece->id(), animation);
    if (!plays) {
        gestures_->shake(piece);
        sounds_->play(SoundKey::BUILDING_PLACED);
    }
    co_await answered([&](Done done) {
        if (impactTime > 0) manager_->later(id, impactTime, done);
        if (plays) {
            objects_->play(piece->id(), animation, impactTime > 0 ? Done() : done);
        } else if (impactTime == 0) {
            manager_->later(id, 0.5, done);
        }
    });
}

void StrikeAnimation::shoot(const Piece& shooter, const Piece& target, bool isCounterAttack,
                            Done arrived) {
    projectiles_->animate({shooter, tiles_->getTilePoint(shooter->tile()),
                           tiles_->getTilePoint(target->tile()), isCounterAttack},
                          std::move(arrived));
}

Chain<> StrikeAnimation::heal(AnimationManager::Id id, Piece healer, Piece target) {
    const ObjectAnimationData entry = figures_->timesOf(healer);
    const ObjectSoundData sounds = sounds_->of(healer);
    const AnimationPicture impact = player_->find(entry.healImpactAnimation, healer->isFoil);
    co_await player_->load(impact);
    sounds_->play(sounds.heal);
    Together legs;
    if (projectiles_->shoots(healer)) shoot(healer, target, false, legs.add());
    ObjectAnimation animation = figures_->animationOf(healer, "heal");
    if (!objects_->hasAnimation(healer->id(), animation)) {
        animation = figures_->animationOf(healer, "attack");
    }
    co_await act(id, healer, animation, entry.healImpactTime / 1000.0);
    co_await legs.over();
    sounds_->play(sounds.healImpact);
    co_await player_->play(id, impact, {tiles_->getTilePoint(target->tile())}, LAYER);
}

}  // namespace quill
