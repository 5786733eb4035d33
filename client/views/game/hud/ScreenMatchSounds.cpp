#include "views/game/hud/ScreenMatchSounds.h"

#include "core/game/gameplay/map_objects/assets/ObjectSoundRepository.h"
#include "framework/sound/SoundSystem.h"

namespace client {

INJECTABLE(ScreenMatchSounds)

void ScreenMatchSounds::play(std::string_view sound) {
    sound_->playInGameSound(std::string(sound));
}

void ScreenMatchSounds::playSummon(std::string_view unit) {
    const std::string& sound = pieces_->getSoundData(unit).summon;
    if (!sound.empty()) play(sound);
}

}  // namespace client
