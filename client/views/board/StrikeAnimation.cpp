#include "client/views/board/StrikeAnimation.h"

#include <algorithm>
#include <cmath>
#include <utility>

#include "client/core/board/GameWorldLayers.h"
#include "client/core/board/GetTileDisplayPoint.h"
#include "client/core/board/ObjectView.h"
#include "client/core/board/WorldDisplay.h"
#include "client/core/looks/GraphicSourceStrategy.h"
#include "client/core/looks/ObjectAnimationRepository.h"
#include "client/core/looks/ObjectSoundRepository.h"
#include "client/core/looks/SpriteAssetStrategy.h"
#include "client/framework/display/ShakeObject.h"
#include "client/framework/sound/SoundKey.h"
#include "client/framework/sound/SoundSystem.h"
#include "client/views/board/AnimationPlayer.h"
#include "client/views/board/ProjectileSystem.h"
#include "platform/display/Container.h"
#include "platform/tween/Tweener.h"
#include "rules/state/actions/DamageGroup.h"
#include "rules/state/match/CombatObjectModel.h"
#include "rules/state/match/MatchModel.h"
#include "rules/state/pieces/ICombatObjectInstance.h"
#include "rules/state/pieces/Unit.h"

namespace quill {

INJECTABLE(StrikeAnimation)

namespace {

constexpr std::int32_t LAYER = GameWorldLayers::COMBAT_ANIMATION;
constexpr std::int32_t ARMOURED = 8;  // health from which on blows sound of steel

// Of a piece without an animation of its own.
constexpr ShakeObject::Options PLAIN_SHAKE{.time = 0.7, .amount = 50, .horizontal = true};
constexpr ShakeObject::Options IMPACT_SHAKE{.time = 0.35, .amount = 10, .horizontal = true};

/// By how much a castle loses at once.
constexpr struct {
    std::int32_t damage;
    double time;
    double amount;
} CASTLE_SHAKES[] = {{12, 0.5, 25}, {9, 0.4, 15}, {7, 0.3, 10}, {5, 0.3, 6}, {1, 0.3, 3}};

// A fighter leans into the blow, over a part of the way to whom it hits.
constexpr double LUNGE = 0.1;
constexpr double COUNTER_LUNGE = -0.06;  // the other one is close enough
constexpr double WIND_UP = -0.08;
constexpr double WIND_UP_TIME = 0.16;
constexpr double STRIKE_TIME = 0.08;
constexpr double HOLD_TIME = 0.08;
constexpr double BACK_TIME = 0.26;

}  // namespace

ObjectAnimation StrikeAnimation::animationOf(const Piece& piece, const std::string& key) const {
    if (!assets_->isSheet(piece)) return {"", key};
    return {assets_->getSheet(piece), assets_->getKey(piece, key)};
}

double StrikeAnimation::blowTimeOf(const Piece& piece, const ObjectAnimationData& entry) const {
    const Unit* const unit = definitions_->getUnit(piece);
    const bool own = unit && unit->graphic_attack_flyup != 0;
    return (own ? unit->graphic_attack_flyup : entry.damageFlyupTime) / 1000.0;
}

std::string StrikeAnimation::attackSoundOf(const Piece& piece,
                                           const ObjectSoundData& sounds) const {
    const Unit* const unit = definitions_->getUnit(piece);
    if (unit && !unit->sound_override.empty()) return unit->sound_override;
    return sounds.attackStart.empty() ? "attack_" + piece->name() : sounds.attackStart;
}

Chain<> StrikeAnimation::attack(AnimationManager::Id id, CombatAnimationRequest request) {
    const Piece piece = request.striking;
    const std::string name = graphics_->getForInstance(piece);
    const ObjectAnimationData entry = animations_->getAnimData(name);
    const ObjectSoundData sounds = sounds_->getSoundData(name);
    const AnimationPicture impact = player_->find(entry.attackImpactAnimation, piece->isFoil);
    co_await player_->load(impact);

    manager_->later(
        id, sounds.attackStartDelay / 1000.0,
        [this, sound = attackSoundOf(piece, sounds)] { sound_->playInGameSound(sound); });
    const double blow = blowTimeOf(piece, entry);
    Together legs;
    if (projectiles_->shoots(piece)) {
        shoot(piece, request.struck, request.isCounterAttack, legs.add());
    } else {
        lunge(request, blow);
        manager_->later(id, sounds.meleeImpactDelay / 1000.0,
                        [this, request] { playMeleeSound(request); });
    }
    if (blow > 0) {
        manager_->later(id, blow, [this, id, shakes = entry.impactShake != 0] {
            if (shakes) shake_->shake(world_->view(), IMPACT_SHAKE);
            manager_->tellImpact(id);
        });
    }
    const std::string key = entry.attackAnimationKey.empty() ? "attack" : entry.attackAnimationKey;
    co_await act(id, piece, animationOf(piece, key), entry.attackImpactTime / 1000.0);
    co_await player_->play(id, impact, {tiles_->getTilePoint(request.struck->tile())}, LAYER);
    co_await legs.over();
}

Chain<> StrikeAnimation::act(AnimationManager::Id id, Piece piece, ObjectAnimation animation,
                             double impactTime) {
    const bool plays = objects_->hasAnimation(piece->id(), animation);
    if (!plays) {
        const auto figure = objects_->find(piece->id());
        if (figure) shake_->shake(figure->picture(), PLAIN_SHAKE);
        sound_->playInGameSound(SoundKey::BUILDING_PLACED);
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

void StrikeAnimation::lunge(const CombatAnimationRequest& request, double blow) {
    const Piece& piece = request.striking;
    const auto figure = objects_->find(piece->id());
    if (!figure || !figure->picture() || piece->isBuilding() || blow < WIND_UP_TIME) return;
    const platform::Point from = world_->feetOn(piece->tile());
    const platform::Point to = world_->feetOn(request.struck->tile());
    const auto lean = [&](double part, double seconds, double begin, platform::Ease ease) {
        tweener_->to(figure->picture(), seconds,
                     {{platform::X, (to.x - from.x) * part}, {platform::Y, (to.y - from.y) * part}},
                     {.ease = ease, .delay = std::max(begin, 0.0)});
    };
    lean(WIND_UP, WIND_UP_TIME, blow - STRIKE_TIME - WIND_UP_TIME, platform::Ease::SINE_OUT);
    lean(request.isCounterAttack ? COUNTER_LUNGE : LUNGE, STRIKE_TIME, blow - STRIKE_TIME,
         platform::Ease::QUAD_IN);
    lean(0, BACK_TIME, blow + HOLD_TIME, platform::Ease::SINE_IN_OUT);
}

void StrikeAnimation::playMeleeSound(const CombatAnimationRequest& request) {
    if (!match_->getExistingCombatObject(request.struck->id())) return;
    const ObjectSoundData& sounds =
        sounds_->getSoundData(graphics_->getForInstance(request.striking));
    const ICombatObject* const struck = definitions_->getFromInstance(request.struck);
    const bool isArmoured = struck && struck->health >= ARMOURED;
    const bool counters = request.isCounterAttack;
    std::string sound = sounds.meleeImpact;
    if (isArmoured && !sounds.meleeImpactArmor.empty()) sound = sounds.meleeImpactArmor;
    if (counters && !sounds.meleeImpactCounter.empty()) sound = sounds.meleeImpactCounter;
    if (counters && isArmoured && !sounds.meleeImpactCounterArmor.empty()) {
        sound = sounds.meleeImpactCounterArmor;
    }
    if (!sound.empty()) sound_->playInGameSound(sound);
}

Chain<> StrikeAnimation::heal(AnimationManager::Id id, Piece healer, Piece target) {
    const std::string name = graphics_->getForInstance(healer);
    const ObjectAnimationData entry = animations_->getAnimData(name);
    const ObjectSoundData sounds = sounds_->getSoundData(name);
    const AnimationPicture impact = player_->find(entry.healImpactAnimation, healer->isFoil);
    co_await player_->load(impact);
    if (!sounds.heal.empty()) sound_->playInGameSound(sounds.heal);
    Together legs;
    if (projectiles_->shoots(healer)) shoot(healer, target, false, legs.add());
    ObjectAnimation animation = animationOf(healer, "heal");
    if (!objects_->hasAnimation(healer->id(), animation)) animation = animationOf(healer, "attack");
    co_await act(id, healer, animation, entry.healImpactTime / 1000.0);
    co_await legs.over();
    if (!sounds.healImpact.empty()) sound_->playInGameSound(sounds.healImpact);
    co_await player_->play(id, impact, {tiles_->getTilePoint(target->tile())}, LAYER);
}

void StrikeAnimation::flinch(const Piece& piece, std::int32_t damage) {
    const auto figure = objects_->find(piece->id());
    if (!figure || damage <= 0) return;
    if (piece->name() == "castle") {
        const auto row = std::ranges::find_if(
            CASTLE_SHAKES, [&](const auto& shake) { return damage >= shake.damage; });
        return shake_->shake(figure->picture(), {.time = row->time, .amount = row->amount});
    }
    // Who is striking back doesn't stop for it.
    if (figure->animation() == "idle") objects_->play(piece->id(), {"", "hit"});
}

}  // namespace quill
