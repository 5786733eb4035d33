#include "client/views/board/PieceSounds.h"

#include "client/core/looks/GraphicSourceStrategy.h"
#include "client/core/looks/ObjectSoundRepository.h"
#include "client/framework/sound/SoundKey.h"
#include "client/framework/sound/SoundSystem.h"
#include "platform/data/Random.h"
#include "rules/state/match/MatchContent.h"
#include "rules/state/match/MatchModel.h"
#include "rules/state/pieces/ICombatObjectInstance.h"
#include "rules/state/pieces/Unit.h"

namespace quill {

INJECTABLE(PieceSounds)

void PieceSounds::play(std::string_view sound) {
    if (!sound.empty()) sound_->playInGameSound(std::string(sound));
}

void PieceSounds::playSummon(std::string_view unit) {
    const std::string look = graphics_->getByName(unit, content_->version());
    const std::string& sound = rows_->getSoundData(look).summon;
    play(sound.empty() ? "summon_" + std::string(unit) : sound);
}

const ObjectSoundData& PieceSounds::of(const Piece& piece) const {
    return rows_->getSoundData(graphics_->getForInstance(piece));
}

void PieceSounds::playStep(const Piece& piece) {
    constexpr int FOOTSTEPS = 8;
    const std::string& sound = of(piece).move;
    if (!sound.empty() && sound != "FOOTSTEP") return;
    const int which = 1 + static_cast<int>(random_->uniform() * FOOTSTEPS);
    play(SoundKey::FOOTSTEP + std::to_string(which));
}

void PieceSounds::playAttack(const Piece& piece) {
    const Unit* const unit = content_->unit(piece);
    if (unit && !unit->sound_override.empty()) return play(unit->sound_override);
    const std::string& sound = of(piece).attackStart;
    play(sound.empty() ? "attack_" + piece->name() : sound);
}

void PieceSounds::playBlow(const CombatAnimationRequest& request) {
    constexpr std::int32_t ARMOURED = 8;  // health from which on blows sound of steel
    if (!match_->getExistingCombatObject(request.struck->id())) return;
    const ObjectSoundData& sounds = of(request.striking);
    const bool isArmoured = content_->definition(request.struck).health >= ARMOURED;
    const bool counters = request.isCounterAttack;
    std::string sound = sounds.meleeImpact;
    if (isArmoured && !sounds.meleeImpactArmor.empty()) sound = sounds.meleeImpactArmor;
    if (counters && !sounds.meleeImpactCounter.empty()) sound = sounds.meleeImpactCounter;
    if (counters && isArmoured && !sounds.meleeImpactCounterArmor.empty()) {
        sound = sounds.meleeImpactCounterArmor;
    }
    play(sound);
}

}  // namespace quill
