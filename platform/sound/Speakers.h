#pragma once

#include <AL/al.h>
#include <AL/alc.h>

#include <array>
#include <memory>
#include <vector>

#include "platform/sound/RecordedSound.h"

namespace platform {

/// The machine's sound output.
class Speakers {
public:
    /// None where the machine has no sound card.
    static std::shared_ptr<Speakers> open();

    explicit Speakers(ALCdevice* device, const ALCint* attributes = nullptr);
    ~Speakers();
    Speakers(const Speakers&) = delete;
    Speakers& operator=(const Speakers&) = delete;

    /// Directs the library's next calls to these speakers.
    void use() const;
    /// False for ever once the sound card was unplugged.
    bool areConnected() const;
    void suspend(bool suspended);

private:
    ALCdevice* device_;
    ALCcontext* context_;
};

/// One sound on its way to the speakers, some pieces ahead of what is heard.
class Voice {
public:
    Voice(std::shared_ptr<Speakers> speakers, int framesPerSecond, SoundReader reader);
    ~Voice();
    Voice(const Voice&) = delete;
    Voice& operator=(const Voice&) = delete;

    void setVolume(double volume);
    /// Hands on the next pieces; false once all has been heard.
    bool feed();

private:
    void takeBackHeard();
    void fill(ALuint buffer, std::size_t count);

    std::shared_ptr<Speakers> speakers_;
    int framesPerSecond_;
    SoundReader reader_;
    std::vector<StereoFrame> piece_;
    ALuint source_ = 0;
    std::array<ALuint, 8> buffers_{};
    std::vector<ALuint> free_;
    bool readAll_ = false;
};

}  // namespace platform
