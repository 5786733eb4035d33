#include "framework/sound/SoundSystem.h"

#include "framework/app/AppPauseState.h"
#include "framework/assets/SoundLoader.h"
#include "framework/sound/SoundSettings.h"
#include "platform/sound/SoundDevice.h"

namespace client {

INJECTABLE(SoundSystem)

namespace {

// The recordings are loud; full volume in the settings is this much of them.
constexpr double LOUDEST = 0.2;
constexpr double FADE_OUT = 0.3;  // seconds

}  // namespace

/// A playing sound whose volume can be tweened.
struct SoundSystem::GameSound {
    std::shared_ptr<platform::SoundChannel> channel;
    double volume;

    static double get(const GameSound& sound) { return sound.volume; }
    static void set(GameSound& sound, double value) {
        sound.volume = value;
        sound.channel->setVolume(value);
    }
};

void SoundSystem::playSound(const std::string& name, double volume) { play(name, volume, false); }

void SoundSystem::playInGameSound(const std::string& name, double volume) {
    play(name, volume, true);
}

void SoundSystem::play(const std::string& name, double volume, bool inGame) {
    if (volume == 0 || pauseState_->paused()) return;
    loader_->preload(name, life_.guard([this, name, volume, inGame] {
        const double heard = volume * settings_->soundFxVolume() * LOUDEST;
        const auto channel = start(name, heard);
        if (!channel || !inGame) return;
        std::erase_if(gameSounds_, [](const auto& sound) { return !sound->channel->isPlaying(); });
        gameSounds_.push_back(std::make_shared<GameSound>(GameSound{channel, heard}));
    }));
}

std::shared_ptr<platform::SoundChannel> SoundSystem::start(const std::string& name, double volume) {
    const auto sound = loader_->get(name);
    return sound ? device_->play(sound, {.volume = volume}) : nullptr;
}

void SoundSystem::fadeGameSounds() {
    for (const auto& sound : std::exchange(gameSounds_, {})) {
        tweener_->to(sound, FADE_OUT,
                     {{platform::Property<GameSound>{"volume", GameSound::get, GameSound::set}, 0}},
                     {.ease = platform::Ease::LINEAR,
                      .onComplete = [channel = sound->channel] { channel->stop(); }});
    }
}

}  // namespace client
