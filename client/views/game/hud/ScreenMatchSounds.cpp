/*
 * Passes match sounds on by name. For a summoned unit the name is found through its look in the
 * current match version; if that has no summon sound, it is built from the unit: "wolf" gives
 * "summon_wolf".
 */
#include "views/game/hud/ScreenMatchSounds.h"

#include "core/game/gameplay/map_objects/assets/GraphicSourceStrategy.h"
#include "core/game/gameplay/map_objects/assets/ObjectSoundRepository.h"
#include "core/game/match/MatchModel.h"
#include "framework/sound/SoundSystem.h"

namespace client {

INJECTABLE(ScreenMatchSounds)

void ScreenMatchSounds::play(std::string_view sound) {
    sound_->playInGameSound(std::string(sound));
}

void ScreenMatchSounds::playSummon(std::string_view unit) {
    const std::string look = graphics_->getByName(unit, match_->currentVersion());
    const std::string& sound = pieces_->getSoundData(look).summon;
    play(sound.empty() ? "summon_" + std::string(unit) : sound);
}

}  // namespace client
