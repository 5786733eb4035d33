#include "client/views/match/ScreenMatchSounds.h"

#include "client/core/looks/GraphicSourceStrategy.h"
#include "client/core/looks/ObjectSoundRepository.h"
#include "client/framework/sound/SoundSystem.h"
#include "rules/match/MatchModel.h"

namespace quill {

INJECTABLE(ScreenMatchSounds)

void ScreenMatchSounds::play(std::string_view sound) {
    sound_->playInGameSound(std::string(sound));
}

void ScreenMatchSounds::playSummon(std::string_view unit) {
    const std::string look = graphics_->getByName(unit, match_->currentVersion());
    const std::string& sound = pieces_->getSoundData(look).summon;
    play(sound.empty() ? "summon_" + std::string(unit) : sound);
}

}  // namespace quill
