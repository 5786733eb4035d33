/*
 * Decides what is heard: one track of music, a sting that pauses it, and effects, all played by
 * SoundController. A change of track goes from playMusic through switchTo, which fades the old one
 * out, to startTrack after a wait; music_ is the wanted track, whether or not it sounds yet.
 * Effects of the match are listed in gameSounds_ so that they can be ended together. Effects and
 * stings asked for while the application is paused are dropped, but a track waits until it goes
 * on.
 */
#include "client/framework/sound/SoundSystem.h"

#include <algorithm>

#include "client/framework/app/AppPauseState.h"
#include "client/framework/sound/SoundController.h"
#include "client/framework/sound/SoundKey.h"
#include "client/framework/sound/SoundSettings.h"
#include "platform/app/NativeStage.h"
#include "rules/state/actions/ActionPlaybackEvent.h"
#include "rules/state/match/MatchEvent.h"

namespace quill {

INJECTABLE(SoundSystem)

namespace {

constexpr const char* STING = "music_sting";

// Seconds. A new track waits until the old one is gone, and a little longer.
constexpr double START_WAIT = 0.1;
// The 0.5 seconds of FADE_TO_MUSIC and 0.15 of silence.
constexpr double SWITCH_WAIT = 0.65;
constexpr double REPEAT_WAIT = 4;
constexpr double FADE_TO_MUSIC = 0.5;
constexpr double FADE_TO_SILENCE = 2;
constexpr double FADE_STING = 0.2;
constexpr double FADE_FOR_STING = 0.1;
constexpr double FADE_AFTER_STING = 0.8;
constexpr double FADE_GAME_SOUND = 0.3;

}  // namespace

void SoundSystem::postConstruct() {
    listen(MatchEvent::RESET, &SoundSystem::cancelGameSounds);
    listen(ActionPlaybackEvent::CANCEL, &SoundSystem::cancelGameSounds);
    listen(SoundSettings::UPDATED, &SoundSystem::updateMusicVolume);
    stage_->listen(platform::StageEvent::ACTIVATED, life_, this, &SoundSystem::onActivate);
    stage_->listen(platform::StageEvent::DEACTIVATED, life_, this, &SoundSystem::onDeactivate);
}

void SoundSystem::playSound(const std::string& name, SoundEffect effect) {
    if (settings_->soundFxVolume() <= 0 || pauseState_->paused()) return;
    SoundRequest request{
        .name = name, .refId = effect.refId, .loops = effect.loops, .volume = effect.volume};
    if (effect.isInGame) {
        // The list knows sounds by refId, so a match sound without one gets soundSystemAuto1, then
        // soundSystemAuto2 and so on.
        if (request.refId.empty())
            request.refId = "soundSystemAuto" + std::to_string(++automaticIds_);
        // Playing a refId again cancels the old sound without its onEnd, so the old entry must go
        // here or the refId would be listed twice.
        std::erase(gameSounds_, request.refId);
        gameSounds_.push_back(request.refId);
        request.onEnd = request.onFailure =
            life_.guard([this, refId = request.refId] { std::erase(gameSounds_, refId); });
    }
    sounds_->play(std::move(request));
}

void SoundSystem::playInGameSound(const std::string& name) {
    // The first call marks the name, and further ones are dropped until the timer below clears the
    // set.
    if (!soundsNow_.insert(name).second) return;
    after(0, [this] { soundsNow_.clear(); });
    playSound(name, {.isInGame = true});
}

void SoundSystem::cancelGameSounds() {
    // The list is emptied here because a cancelled sound never calls the onEnd that would take it
    // out.
    for (const std::string& sound : std::exchange(gameSounds_, {})) sounds_->cancel(sound);
}

void SoundSystem::fadeGameSounds() {
    for (const std::string& sound : std::exchange(gameSounds_, {}))
        sounds_->fadeOut(sound, FADE_GAME_SOUND);
}

void SoundSystem::playMusic(const std::optional<MusicPref>& music, double delay, bool fadesIn) {
    // The latest wish counts: a change still waiting for its delay is given up, even when the
    // wanted track already plays.
    cancel(&SoundSystem::switchTo);
    const MusicPref wanted = music.value_or(MusicPref{});
    if (wanted.name == music_.name) return;
    if (delay == 0) return switchTo(wanted, fadesIn);
    // music_ is empty during the delay, so the later switchTo starts from silence: with a delay of
    // 3 the track begins after 3.1 seconds.
    switchTo({}, false);
    after(delay, &SoundSystem::switchTo, wanted, fadesIn);
}

void SoundSystem::restartMusic() { switchTo(music_, false); }

void SoundSystem::switchTo(const MusicPref& music, bool fadesIn) {
    // The old track's name is also its refId, so it must be used before music_ is overwritten.
    const bool wasSilent = music_.name.empty();
    if (!wasSilent)
        sounds_->fadeOut(music_.name, music.name.empty() ? FADE_TO_SILENCE : FADE_TO_MUSIC);
    if (!sting_.empty()) sounds_->fadeOut(STING, FADE_STING);
    sting_.clear();
    music_ = music;
    fadesIn_ = fadesIn;
    // Of several quick changes only the last one starts a track, as each begins the wait anew.
    restart(wasSilent ? START_WAIT : SWITCH_WAIT, &SoundSystem::startTrack);
}

void SoundSystem::startTrack() {
    // startTrack runs again after the pause and reads music_ only then, so a change made meanwhile
    // is respected.
    if (pauseState_->paused())
        return pauseState_->uniqueUnpauseCallback(life_, this, &SoundSystem::startTrack);
    if (music_.name.empty()) return;
    const auto ended = life_.guard([this] { onTrackEnd(); });
    sounds_->play({.name = music_.name,
                   .refId = music_.name,
                   .isMusic = true,
                   .fadesIn = fadesIn_,
                   .loops = music_.loop,
                   .volume = musicTrackVolume_,
                   .onEnd = ended});
}

// A track that doesn't loop comes here at its end and is heard again after a rest of four seconds.
void SoundSystem::onTrackEnd() { restart(REPEAT_WAIT, &SoundSystem::startTrack); }

void SoundSystem::playSting(const std::string& name) {
    // The music stops only for what can be heard.
    if (settings_->soundFxVolume() <= 0 || pauseState_->paused()) return;
    if (!music_.name.empty()) sounds_->fadeAndPause(music_.name, FADE_FOR_STING);
    // Set before play, which may fail at once and so call onStingEnd, where the name is compared.
    sting_ = name;
    // One whose file is missing must not silence it either.
    const auto ended = life_.guard([this, name] { onStingEnd(name); });
    sounds_->play({.name = name, .refId = STING, .onEnd = ended, .onFailure = ended});
}

void SoundSystem::onStingEnd(const std::string& name) {
    const bool goesOn = !music_.name.empty() && sting_ == name && !pauseState_->paused();
    if (goesOn) sounds_->unfadeAndUnpause(music_.name, FADE_AFTER_STING);
    sting_.clear();
}

void SoundSystem::setMusicTrackVolume(double volume) {
    musicTrackVolume_ = volume;
    sounds_->fadeMusicVolume(musicTrackVolume_ * settings_->musicVolume());
}

void SoundSystem::updateMusicVolume() {
    sounds_->setMusicVolume(musicTrackVolume_ * settings_->musicVolume());
}

void SoundSystem::onDeactivate() {
    if (!stopEverything_->shouldBeStopped()) return;
    // Without music the name is empty, and SoundController finds no player for an empty refId.
    sounds_->cancel(music_.name);
    sounds_->cancel(STING);
}

void SoundSystem::onActivate() {
    // Wakes the sound card.
    sounds_->play({.name = SoundKey::BLANK, .refId = "blank"});
    // Starts the track from its beginning, since onDeactivate cancelled its player and the
    // position went with it.
    if (stopEverything_->shouldBeStopped()) startTrack();
}

}  // namespace quill
