/*
 * Gives each sound a SoundPlayer of its own and keeps the players in one list, through which later
 * calls reach them by refId. Music and effects have separate master volumes: a new player gets the
 * one of its kind, and a change is passed on to the listed players of that kind. Finished players
 * stay in the list until the next play sweeps them out, so find passes over them.
 */
#include "client/framework/sound/SoundController.h"

#include "base/Injector.h"
#include "client/framework/assets/SoundLoader.h"

namespace quill {

INJECTABLE(SoundController)

namespace {

constexpr double MUSIC_FADE = 0.25;  // seconds

}  // namespace

void SoundController::play(SoundRequest request) {
    // Comes before the check for an empty name, so a request without a name still ends the sound
    // that holds its refId.
    if (!request.refId.empty()) cancel(request.refId);
    if (request.name.empty()) {
        if (request.onEnd) request.onEnd();
        return;
    }
    std::erase_if(players_, [](const auto& player) { return player->isFinished(); });
    const double volume = request.isMusic ? musicVolume_ : soundVolume_;
    const auto player = injector_->instantiate<SoundPlayer>(std::move(request), volume);
    players_.push_back(player);
    // Loading may be over at once, and a callback may call play again, which sweeps finished
    // players out; the local pointer keeps this one alive until its own play returns.
    player->play();
}

SoundPlayer* SoundController::find(std::string_view refId) const {
    if (refId.empty()) return nullptr;
    for (const auto& player : players_)
        if (!player->isFinished() && player->request().refId == refId) return player.get();
    return nullptr;
}

void SoundController::cancel(std::string_view refId) {
    if (SoundPlayer* player = find(refId)) player->cancel();
}

void SoundController::fadeOut(std::string_view refId, double seconds) {
    if (SoundPlayer* player = find(refId)) player->fadeOut(seconds);
}

void SoundController::fadeAndPause(std::string_view refId, double seconds) {
    if (SoundPlayer* player = find(refId)) player->fadeAndPause(seconds);
}

void SoundController::unfadeAndUnpause(std::string_view refId, double seconds) {
    if (SoundPlayer* player = find(refId)) player->unfadeAndUnpause(seconds);
}

void SoundController::preload(const std::vector<std::string>& names,
                              std::function<void()> callback) {
    loader_->preloadAll(names, std::move(callback));
}

void SoundController::setMasterVolume(bool isMusic, double volume) {
    (isMusic ? musicVolume_ : soundVolume_) = volume;
    for (const auto& player : players_)
        if (player->request().isMusic == isMusic) player->setMasterVolume(volume);
}

void SoundController::setSoundVolume(double volume) { setMasterVolume(false, volume); }

void SoundController::setMusicVolume(double volume) {
    // A fade still running would overwrite the new volume at its next step.
    tweener_->stop(*this);
    setMasterVolume(true, volume);
}

void SoundController::fadeMusicVolume(double volume) {
    // Each step goes through setMasterVolume so that playing music follows; setMusicVolume would
    // stop the very fade that calls it.
    static const platform::Property<SoundController> VOLUME{
        "musicVolume", [](const SoundController& sounds) { return sounds.musicVolume_; },
        [](SoundController& sounds, double value) { sounds.setMasterVolume(true, value); }};
    tweener_->stop(*this);
    tweener_->to(*this, life_, MUSIC_FADE, {{VOLUME, volume}});
}

}  // namespace quill
