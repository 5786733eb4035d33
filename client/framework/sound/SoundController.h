#pragma once

#include <functional>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "client/framework/sound/SoundPlayer.h"

namespace quill {

class Injector;

/// Plays all sounds of the client, each by a player of its own, and knows how loud music and
/// effects are.
class SoundController {
public:
    void play(SoundRequest request);

    // What is asked of a sound that isn't there does nothing.
    void cancel(std::string_view refId);
    void fadeOut(std::string_view refId, double seconds);
    void fadeAndPause(std::string_view refId, double seconds);
    void unfadeAndUnpause(std::string_view refId, double seconds);

    void preload(const std::vector<std::string>& names, std::function<void()> callback = {});

    void setSoundVolume(double volume);
    void setMusicVolume(double volume);
    void fadeMusicVolume(double volume);

private:
    SoundPlayer* find(std::string_view refId) const;
    void setMasterVolume(bool isMusic, double volume);

    Inject<Injector> injector_;
    Inject<SoundLoader> loader_;
    Inject<platform::Tweener> tweener_;
    double soundVolume_ = 0.5;
    double musicVolume_ = 0.5;
    std::vector<std::shared_ptr<SoundPlayer>> players_;
    platform::Lifetime life_;
};

}  // namespace quill
