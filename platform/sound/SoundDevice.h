#pragma once

#include <cstdint>
#include <functional>
#include <memory>

#include "platform/data/Bytes.h"
#include "platform/data/Result.h"

namespace platform {

/// A decoded sound. It may be played many times at once.
class Sound {
public:
    virtual ~Sound() = default;
    virtual double seconds() const = 0;
};

/// One playing of a sound. It goes on when its owner lets go of it; only stop() ends it early.
class SoundChannel {
public:
    virtual ~SoundChannel() = default;

    /// 1 is the sound as it was recorded; 0 is silent, above 1 is louder.
    virtual void setVolume(double volume) = 0;
    /// Whole milliseconds into the sound.
    virtual std::int32_t position() const = 0;
    virtual void stop() = 0;
    virtual bool isPlaying() const = 0;
    /// Called once, from SoundDevice::update(), when the last repeat has ended by itself.
    virtual void onEnd(std::function<void()> ended) = 0;
};

struct PlayOptions {
    std::int32_t startMilliseconds = 0;
    /// How often the sound starts again after the first time; then it begins at 0.
    std::int32_t repeats = 0;
    double volume = 1;

    static constexpr std::int32_t FOR_EVER = 999999999;
};

/// Where sounds are decoded and heard.
class SoundDevice {
public:
    virtual ~SoundDevice() = default;

    /// Reads MP3 and the usual uncompressed formats.
    virtual Result<std::shared_ptr<Sound>> decode(BytesView file) = 0;
    /// None when no further sound can be played.
    virtual std::shared_ptr<SoundChannel> play(const std::shared_ptr<Sound>& sound,
                                               const PlayOptions& options) = 0;
    /// Once a frame: refills the channels and tells which have ended. `seconds` have passed.
    virtual void update(double seconds) = 0;
    /// Silences everything while the application is in the background, and goes on from there.
    virtual void suspend(bool suspended) = 0;
};

/// The machine's sound card; where there is none, a silent device that keeps time all the same.
std::unique_ptr<SoundDevice> makeSoundDevice();

/// Decodes like the real one and plays in the time that update() is given.
std::unique_ptr<SoundDevice> makeSilentSoundDevice();

}  // namespace platform
