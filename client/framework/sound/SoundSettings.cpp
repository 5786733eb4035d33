/*
 * Holds the two volumes, reads them once the storage is ready and writes changes back after a
 * short rest. The effects volume goes straight to SoundController. The music volume is only
 * announced by UPDATED, and SoundSystem multiplies it by its own track volume before passing it
 * on.
 */
#include "client/framework/sound/SoundSettings.h"

#include "base/ServerLoaded.h"
#include "client/framework/sound/SoundController.h"
#include "client/framework/storage/ILocalStorage.h"
#include "platform/data/Json.h"
#include "platform/tween/NextFrame.h"

namespace quill {

INJECTABLE(SoundSettings)

namespace {

constexpr const char* REPO = "sound";
constexpr const char* MUSIC = "musicVolume";
constexpr const char* SOUND_FX = "soundFxVolume";
constexpr double USUAL = 0.5;
constexpr double SAVE_AFTER = 0.1;  // seconds since the last change

}  // namespace

// Who wants to hear of the volumes may only just be being built.
void SoundSettings::postConstruct() { after(platform::NEXT_FRAME, &SoundSettings::read); }

void SoundSettings::read() {
    // Asks again in the next frame for as long as the storage isn't ready.
    if (!storage_->isReady()) return after(platform::NEXT_FRAME, &SoundSettings::read);
    musicVolume_ = readVolume(MUSIC);
    soundFxVolume_ = readVolume(SOUND_FX);
    send(UPDATED);
    sounds_->setSoundVolume(soundFxVolume_);
}

double SoundSettings::readVolume(const char* key) {
    // Asking has first keeps a saved 0 as silence; only a volume that was never saved becomes 0.5.
    return storage_->has(REPO, key) ? toReal(storage_->getData(REPO, key)) : USUAL;
}

void SoundSettings::setMusicVolume(double volume) {
    musicVolume_ = volume;
    send(UPDATED);
    // Each change starts the wait anew, so a dragged slider leads to one write after its last
    // move.
    restart(SAVE_AFTER, &SoundSettings::saveMusic);
}

void SoundSettings::setSoundFxVolume(double volume) {
    soundFxVolume_ = volume;
    sounds_->setSoundVolume(volume);
    restart(SAVE_AFTER, &SoundSettings::saveSoundFx);
}

void SoundSettings::saveMusic() { storage_->setData(REPO, MUSIC, json::value(musicVolume_)); }
void SoundSettings::saveSoundFx() {
    storage_->setData(REPO, SOUND_FX, json::value(soundFxVolume_));
}

}  // namespace quill
