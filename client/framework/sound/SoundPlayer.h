#pragma once

#include <cstdint>
#include <functional>
#include <memory>
#include <string>

#include "base/Inject.h"
#include "platform/events/Lifetime.h"
#include "platform/tween/Ease.h"

namespace platform {
class SoundChannel;
class SoundDevice;
class Tweener;
}  // namespace platform

namespace quill {

class SoundLoader;

struct SoundRequest {
    std::string name;
    /// By this name the sound can be stopped or paused, and a new one ends the old one of the same
    /// name. It may be empty.
    std::string refId;
    bool isMusic = false;
    bool fadesIn = false;
    bool loops = false;
    double volume = 1;
    /// When it has ended by itself; never after a cancel or a fade.
    std::function<void()> onEnd;
    /// When it can't be heard at all.
    std::function<void()> onFailure;
};

/// One playing of a sound, from the wish to hear it to its end.
class SoundPlayer {
public:
    SoundPlayer(SoundRequest request, double masterVolume);
    ~SoundPlayer();

    const SoundRequest& request() const { return request_; }
    bool isFinished() const { return isFinished_; }

    /// Begins as soon as the sound is loaded, which may be at once.
    void play();
    void setMasterVolume(double volume);
    void cancel();
    void fadeOut(double seconds);
    /// Keeps the position, and who waits for the end.
    void fadeAndPause(double seconds);
    void unfadeAndUnpause(double seconds);

private:
    void start();
    void onEnd();
    void fail();
    double channelVolume() const;
    void setFade(double fade);
    void fadeTo(double fade, double seconds, platform::Ease ease, std::function<void()> then = {});
    void stopChannel();

    Inject<SoundLoader> loader_;
    Inject<platform::SoundDevice> device_;
    Inject<platform::Tweener> tweener_;
    SoundRequest request_;
    double masterVolume_;
    double fade_ = 1;
    double fadeIn_ = 0;          // seconds in which it becomes loud when it starts
    std::int32_t position_ = 0;  // milliseconds at which it starts
    bool isPaused_ = false;
    bool isFinished_ = false;
    std::shared_ptr<platform::SoundChannel> channel_;
    platform::Lifetime life_;
};

}  // namespace quill
