/*
 * Picks the music from the state that the controller holds, not from the event's data. The game is
 * left alone, the splash screen is greeted, and listed screens get their table entry.
 */
#include "client/controller/SwitchMusicOnStateLoad.h"

#include <utility>

#include "client/controller/StateController.h"
#include "client/controller/States.h"
#include "client/framework/sound/SoundSystem.h"

namespace quill {

INJECTABLE(SwitchMusicOnStateLoad)

namespace {

const MusicPref INTRO{"music_v3_intro", true};
const MusicPref MENUS{"music_v2_menus", false};
const MusicPref BATTLE{"music_v2_battle_2", false};

const struct {
    const char* state;
    const MusicPref& music;
} SCREENS[] = {
    {States::START_SCREEN, INTRO},         {States::STORE_MAIN, INTRO},
    {States::NEW_GAME_MULTIPLAYER, INTRO}, {States::MY_CARDS, MENUS},
    {States::OPEN_PACKS, MENUS},           {States::DRAFT_MAIN, BATTLE},
};

}  // namespace

void SwitchMusicOnStateLoad::execute(StateChange&) {
    const std::string& state = state_->state();
    // A match begins with the music of its map.
    if (state == States::GAME) return;
    if (state == States::SPLASH_SCREEN) return greet();
    for (const auto& screen : SCREENS)
        if (screen.state == state) return sound_->playMusic(screen.music);
    sound_->playMusic({});
}

void SwitchMusicOnStateLoad::greet() {
    // The exchange returns the old flag while setting it: the first greeting passes 1 and false,
    // later ones 2 and true.
    const bool isFirst = !std::exchange(sound_->playedIntro, true);
    sound_->playMusic(INTRO, isFirst ? 1 : 2, !isFirst);
}

}  // namespace quill
