#pragma once

#include <optional>
#include <set>
#include <string>
#include <vector>

#include "base/BusListener.h"

namespace platform {
class NativeStage;
}

namespace quill {

class AppPauseState;
class SoundController;
class SoundSettings;
class StopEverythingOnDeactivateStrategy;

/// A choice of music.
struct MusicPref {
    std::string name;
    bool loop = false;
};

/// How an effect is to be played.
struct SoundEffect {
    /// A new sound of this name ends the old one. Without a name it plays beside all others.
    std::string refId;
    bool loops = false;
    /// It ends with what happens in the match.
    bool isInGame = false;
    double volume = 1;
};

/// What the player hears: one track of music, short stings over it, and effects.
class SoundSystem : public BusListener {
public:
    void postConstruct();

    /// Nothing while the application is in the background.
    void playSound(const std::string& name, SoundEffect effect = {});
    /// What happens at many places at once is heard once.
    void playInGameSound(const std::string& name);
    void fadeGameSounds();

    /// Changes the track, after a silence of `delay` seconds; none leaves silence. The track that
    /// already plays goes on.
    void playMusic(const std::optional<MusicPref>& music, double delay = 0, bool fadesIn = false);
    void restartMusic();
    const std::string& currentMusic() const { return music_.name; }
    /// A factor on the player's own volume for music.
    void setMusicTrackVolume(double volume);

    /// The music makes way for it and then goes on where it was.
    void playSting(const std::string& name);
    const std::string& currentSting() const { return sting_; }

    /// The first screen greets players only once in each run.
    bool playedIntro = false;

private:
    void cancelGameSounds();
    void switchTo(const MusicPref& music, bool fadesIn);
    void startTrack();
    void onTrackEnd();
    void onStingEnd(const std::string& name);
    void updateMusicVolume();
    void onActivate();
    void onDeactivate();

    Inject<SoundController> sounds_;
    Inject<SoundSettings> settings_;
    Inject<AppPauseState> pauseState_;
    Inject<StopEverythingOnDeactivateStrategy> stopEverything_;
    Inject<platform::NativeStage> stage_;
    MusicPref music_;
    bool fadesIn_ = false;
    double musicTrackVolume_ = 1;
    std::string sting_;
    // The references of the match's sounds that are playing.
    std::vector<std::string> gameSounds_;
    std::set<std::string> soundsNow_;
    int automaticIds_ = 0;
};

}  // namespace quill
