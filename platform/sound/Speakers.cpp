#include "platform/sound/Speakers.h"

#define AL_ALEXT_PROTOTYPES
#include <AL/alext.h>
#include <fcntl.h>
#include <unistd.h>

namespace platform {

namespace {

// With eight of these the sound goes on while the client is busy for up to two seconds.
constexpr int PIECES_PER_SECOND = 4;
constexpr float LOUDEST = 16;

// The library's drivers complain at length about a machine without a sound card.
class Hush {
public:
    Hush() : errors_(::dup(STDERR_FILENO)) {
        const int nowhere = ::open("/dev/null", O_WRONLY);
        ::dup2(nowhere, STDERR_FILENO);
        ::close(nowhere);
    }
    ~Hush() {
        ::dup2(errors_, STDERR_FILENO);
        ::close(errors_);
    }

private:
    int errors_;
};

}  // namespace

std::shared_ptr<Speakers> Speakers::open() {
    const Hush hush;
    ALCdevice* device = alcOpenDevice(nullptr);
    if (!device) return nullptr;
    auto speakers = std::make_shared<Speakers>(device);
    return speakers->context_ ? speakers : nullptr;
}

Speakers::Speakers(ALCdevice* device, const ALCint* attributes)
    : device_(device), context_(alcCreateContext(device, attributes)) {}

Speakers::~Speakers() {
    alcMakeContextCurrent(nullptr);
    alcDestroyContext(context_);
    alcCloseDevice(device_);
}

void Speakers::use() const { alcMakeContextCurrent(context_); }

bool Speakers::areConnected() const {
    ALCint connected = 0;
    alcGetIntegerv(device_, ALC_CONNECTED, 1, &connected);
    return connected != 0;
}

void Speakers::suspend(bool suspended) {
    suspended ? alcDevicePauseSOFT(device_) : alcDeviceResumeSOFT(device_);
}

Voice::Voice(std::shared_ptr<Speakers> speakers, int framesPerSecond, SoundReader reader)
    : speakers_(std::move(speakers)),
      framesPerSecond_(framesPerSecond),
      reader_(std::move(reader)),
      piece_(framesPerSecond / PIECES_PER_SECOND) {
    speakers_->use();
    alGenSources(1, &source_);
    alGenBuffers(static_cast<ALsizei>(buffers_.size()), buffers_.data());
    free_.assign(buffers_.begin(), buffers_.end());
    alSourcef(source_, AL_MAX_GAIN, LOUDEST);
    // Left stays left, whatever the library thinks of the listener's head.
    alSourcei(source_, AL_DIRECT_CHANNELS_SOFT, AL_TRUE);
}

Voice::~Voice() {
    speakers_->use();
    alDeleteSources(1, &source_);
    alDeleteBuffers(static_cast<ALsizei>(buffers_.size()), buffers_.data());
}

void Voice::setVolume(double volume) {
    speakers_->use();
    alSourcef(source_, AL_GAIN, static_cast<ALfloat>(volume));
}

bool Voice::feed() {
    speakers_->use();
    // Asked first: a source that stops only now has still pieces that were heard, and starting it
    // would play them again.
    ALint state = 0;
    alGetSourcei(source_, AL_SOURCE_STATE, &state);
    takeBackHeard();
    while (!readAll_ && !free_.empty()) {
        const std::size_t count = reader_.read(piece_.data(), piece_.size());
        readAll_ = count < piece_.size();
        if (count > 0) fill(free_.back(), count);
    }
    const bool waiting = free_.size() < buffers_.size();
    if (waiting && state != AL_PLAYING) alSourcePlay(source_);
    return waiting;
}

void Voice::takeBackHeard() {
    ALint heard = 0;
    alGetSourcei(source_, AL_BUFFERS_PROCESSED, &heard);
    for (; heard > 0; --heard) {
        ALuint buffer = 0;
        alSourceUnqueueBuffers(source_, 1, &buffer);
        free_.push_back(buffer);
    }
}

void Voice::fill(ALuint buffer, std::size_t count) {
    alBufferData(buffer, AL_FORMAT_STEREO16, piece_.data(),
                 static_cast<ALsizei>(count * sizeof(StereoFrame)), framesPerSecond_);
    alSourceQueueBuffers(source_, 1, &buffer);
    free_.pop_back();
}

}  // namespace platform
