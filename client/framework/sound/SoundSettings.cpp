#include "framework/sound/SoundSettings.h"

#include "framework/storage/ILocalStorage.h"
#include "framework/util/ServerLoaded.h"
#include "platform/data/Json.h"

namespace client {

INJECTABLE(SoundSettings)

namespace {

constexpr const char* REPO = "sound";
constexpr const char* MUSIC = "musicVolume";
constexpr const char* SOUND_FX = "soundFxVolume";
constexpr double SAVE_AFTER = 0.1;  // seconds since the last change

}  // namespace

void SoundSettings::postConstruct() { read(); }

void SoundSettings::read() {
    if (!storage_->isReady()) return after(0.01, &SoundSettings::read);
    if (storage_->has(REPO, MUSIC)) musicVolume_ = toReal(storage_->getData(REPO, MUSIC));
    if (storage_->has(REPO, SOUND_FX)) soundFxVolume_ = toReal(storage_->getData(REPO, SOUND_FX));
    send(UPDATED);
}

void SoundSettings::setMusicVolume(double volume) {
    musicVolume_ = volume;
    send(UPDATED);
    restart(SAVE_AFTER, &SoundSettings::saveMusic);
}

void SoundSettings::setSoundFxVolume(double volume) {
    soundFxVolume_ = volume;
    restart(SAVE_AFTER, &SoundSettings::saveSoundFx);
}

void SoundSettings::saveMusic() { storage_->setData(REPO, MUSIC, json::value(musicVolume_)); }
void SoundSettings::saveSoundFx() {
    storage_->setData(REPO, SOUND_FX, json::value(soundFxVolume_));
}

}  // namespace client
