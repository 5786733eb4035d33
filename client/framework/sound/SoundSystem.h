#pragma once

#include <memory>
#include <string>
#include <vector>

#include "controller/bus/BusListener.h"

namespace platform {
class SoundChannel;
class SoundDevice;
}  // namespace platform

namespace client {

class AppPauseState;
class SoundLoader;
class SoundSettings;

/// What the player hears.
class SoundSystem : public BusListener {
public:
    /// A sound of the interface. Nothing while the application is in the background.
    void playSound(const std::string& name, double volume = 1);
    /// A sound of the match, which ends with it.
    void playInGameSound(const std::string& name, double volume = 1);
    /// Fades out every sound of the match that is playing.
    void fadeGameSounds();
    /// A factor on the player's own volume for music.
    void setMusicTrackVolume(double volume) { musicTrackVolume_ = volume; }

private:
    struct GameSound;

    void play(const std::string& name, double volume, bool inGame);
    std::shared_ptr<platform::SoundChannel> start(const std::string& name, double volume);

    Inject<SoundLoader> loader_;
    Inject<SoundSettings> settings_;
    Inject<AppPauseState> pauseState_;
    Inject<platform::SoundDevice> device_;
    std::vector<std::shared_ptr<GameSound>> gameSounds_;
    double musicTrackVolume_ = 1;
};

}  // namespace client
