#pragma once

#include <vector>

#include "platform/sound/SoundDevice.h"

namespace platform {

class Speakers;
class TimedSoundChannel;

/// Keeps the time of all that plays, and lets it be heard where there are speakers. So a sound ends
/// at the same moment on a machine without them.
class TimedSoundDevice : public SoundDevice {
public:
    explicit TimedSoundDevice(std::shared_ptr<Speakers> speakers);
    ~TimedSoundDevice() override;

    Result<std::shared_ptr<Sound>> decode(BytesView file) override;
    std::shared_ptr<SoundChannel> play(const std::shared_ptr<Sound>& sound,
                                       const PlayOptions& options) override;
    void update(double seconds) override;
    void suspend(bool suspended) override;

private:
    void reconnect();

    std::shared_ptr<Speakers> speakers_;
    std::vector<std::shared_ptr<TimedSoundChannel>> channels_;
    bool suspended_ = false;
};

}  // namespace platform
