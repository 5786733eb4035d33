/*
 * Carries one sound through loading, playing, fading and pausing. play asks the loader for the
 * sound, and start opens the channel once it is there. Pausing gives up the channel and keeps only
 * the position; going on runs through play again and opens a new channel. isFinished_ marks the
 * end, and start does nothing after it.
 */
#include "client/framework/sound/SoundPlayer.h"

#include "client/framework/assets/SoundLoader.h"
#include "platform/sound/SoundDevice.h"
#include "platform/tween/Tweener.h"

namespace quill {

INJECTABLE(SoundPlayer)

namespace {

constexpr double FADE_IN = 1;  // seconds

}  // namespace

// fadeIn_ reads request_ and not the parameter, which has been moved from by then, so request_
// must stay declared before fadeIn_.
SoundPlayer::SoundPlayer(SoundRequest request, double masterVolume)
    : request_(std::move(request)),
      masterVolume_(masterVolume),
      fadeIn_(request_.fadesIn ? FADE_IN : 0) {}

SoundPlayer::~SoundPlayer() { stopChannel(); }

void SoundPlayer::play() {
    loader_->preload(request_.name, life_.guard([this] { start(); }));
}

void SoundPlayer::start() {
    // A cancel or a pause may have come while the sound was loading; after a pause,
    // unfadeAndUnpause calls play again.
    if (isFinished_ || isPaused_ || channel_) return;
    fade_ = fadeIn_ > 0 ? 0 : 1;
    if (const auto sound = loader_->get(request_.name)) {
        const std::int32_t repeats = request_.loops ? platform::PlayOptions::FOR_EVER : 0;
        channel_ = device_->play(
            sound, {.startMilliseconds = position_, .repeats = repeats, .volume = channelVolume()});
    }
    if (!channel_) return fail();
    channel_->onEnd(life_.guard([this] { onEnd(); }));
    if (fadeIn_ > 0) fadeTo(1, fadeIn_, platform::Ease::SINE_IN);
}

void SoundPlayer::onEnd() {
    // It has ended while it faded, so nothing is left of it when it goes on.
    if (isPaused_) return;
    isFinished_ = true;
    // The callback is taken out first, so it runs once at most and doesn't depend on request_
    // while it runs.
    if (const auto told = std::exchange(request_.onEnd, {})) told();
}

void SoundPlayer::fail() {
    isFinished_ = true;
    if (const auto told = std::exchange(request_.onFailure, {})) told();
}

void SoundPlayer::setMasterVolume(double volume) {
    masterVolume_ = volume;
    setFade(fade_);
}

// With a fade of 0.5, a master volume of 0.5 and a request of 0.8, the channel gets 0.2.
double SoundPlayer::channelVolume() const { return fade_ * masterVolume_ * request_.volume; }

void SoundPlayer::setFade(double fade) {
    fade_ = fade;
    if (channel_) channel_->setVolume(channelVolume());
}

void SoundPlayer::fadeTo(double fade, double seconds, platform::Ease ease,
                         std::function<void()> then) {
    static const platform::Property<SoundPlayer> FADE{
        "fade", [](const SoundPlayer& player) { return player.fade_; },
        [](SoundPlayer& player, double value) { player.setFade(value); }};
    tweener_->stop(*this);
    tweener_->to(*this, life_, seconds, {{FADE, fade}},
                 {.ease = ease, .onComplete = std::move(then)});
}

void SoundPlayer::cancel() {
    isFinished_ = true;
    stopChannel();
}

void SoundPlayer::fadeOut(double seconds) {
    if (!channel_) return cancel();
    // The sound may reach its own end during the fade, and then nobody is to be told.
    request_.onEnd = {};
    fadeTo(0, seconds, platform::Ease::SINE_OUT, [this] { cancel(); });
}

void SoundPlayer::fadeAndPause(double seconds) {
    if (std::exchange(isPaused_, true)) return;
    fadeTo(0, seconds, platform::Ease::SINE_OUT, [this] { stopChannel(); });
}

void SoundPlayer::unfadeAndUnpause(double seconds) {
    if (!std::exchange(isPaused_, false)) return;
    fadeIn_ = seconds;
    // The fade of the pause may still be running, and its completion would stop the new channel.
    tweener_->stop(*this);
    stopChannel();
    play();
}

void SoundPlayer::stopChannel() {
    if (!channel_) return;
    position_ = channel_->position();
    channel_->stop();
    channel_.reset();
}

}  // namespace quill
