/*
 * Plays sounds by the clock: update() moves the channels on by the time passed, and that count
 * decides when a sound repeats or ends by itself. A Voice, where there are speakers, is fed from
 * the same update() and merely makes the sound audible, so losing it changes no timing. play()
 * adds a channel and connects it; the channel leaves the list once it has ended or was stopped and
 * has no voice left.
 */
#include "platform/sound/TimedSoundDevice.h"

#include <spdlog/spdlog.h>

#include <algorithm>
#include <cmath>
#include <utility>

#include "platform/sound/RecordedSound.h"
#include "platform/sound/Speakers.h"

namespace platform {

namespace {

// The library has a few more.
constexpr std::size_t MOST_CHANNELS = 128;

// NaN and negative times count as 0. The upper limit keeps the result, at most 1e15, well within
// 64 bits.
std::int64_t toMicroseconds(double seconds) {
    constexpr double LONGEST = 1e9;
    return std::llround(std::clamp(std::isnan(seconds) ? 0 : seconds, 0.0, LONGEST) * 1e6);
}

}  // namespace

class TimedSoundChannel : public SoundChannel {
public:
    // The length is at least 1, since advance() divides by it. A start beyond the end is pulled
    // back to the end.
    TimedSoundChannel(std::shared_ptr<const RecordedSound> sound, const PlayOptions& options)
        : sound_(std::move(sound)),
          length_(std::max<std::int64_t>(toMicroseconds(sound_->seconds()), 1)),
          position_(std::clamp<std::int64_t>(options.startMilliseconds * 1000LL, 0, length_)),
          repeats_(std::max(options.repeats, 0)) {
        setVolume(options.volume);
    }

    void setVolume(double volume) override {
        volume_ = std::isfinite(volume) ? std::max(volume, 0.0) : 0;
        if (voice_) voice_->setVolume(volume_);
    }
    std::int32_t position() const override { return static_cast<std::int32_t>(position_ / 1000); }
    bool isPlaying() const override { return playing_; }
    void onEnd(std::function<void()> ended) override { ended_ = std::move(ended); }
    void stop() override {
        playing_ = false;
        voice_.reset();
    }

    /// Lets what is still to come be heard from these speakers, if any.
    void connect(const std::shared_ptr<Speakers>& speakers) {
        voice_.reset();
        if (!speakers || !playing_) return;
        // The reader begins where the clock stands, with the repeats still left, so a new voice
        // joins in the middle of the sound.
        voice_ = std::make_unique<Voice>(speakers, sound_->framesPerSecond(),
                                         SoundReader(sound_, position_ / 1e6, repeats_));
        voice_->setVolume(volume_);
        voice_->feed();
    }

    void advance(std::int64_t microseconds) {
        // Comes before the check of playing_, as the voice may have pieces left after the clock
        // has reached the end.
        if (voice_ && !voice_->feed()) voice_.reset();
        if (!playing_) return;
        position_ += microseconds;
        // One long step can pass several rounds: with a length of 2,000,000, a position of
        // 6,100,000 and 5 repeats, 3 rounds are taken off, which leaves position 100,000 and 2
        // repeats. With 1 repeat the position stays past the length, at 4,100,000, and the sound
        // ends.
        const auto rounds = std::min<std::int64_t>(position_ / length_, repeats_);
        position_ -= rounds * length_;
        repeats_ -= static_cast<std::int32_t>(rounds);
        if (position_ < length_) return;
        position_ = length_;
        playing_ = false;
        // Emptied before the call, so the listener is told once and may itself set another.
        if (const auto ended = std::exchange(ended_, nullptr)) ended();
    }

    // The speakers are always a little late, so the last of a sound is heard after its end.
    bool isOver() const { return !playing_ && !voice_; }

private:
    std::shared_ptr<const RecordedSound> sound_;
    std::int64_t length_;  // in microseconds, like the position
    std::int64_t position_;
    std::int32_t repeats_;
    double volume_ = 1;
    bool playing_ = true;
    std::function<void()> ended_;
    std::unique_ptr<Voice> voice_;
};

TimedSoundDevice::TimedSoundDevice(std::shared_ptr<Speakers> speakers)
    : speakers_(std::move(speakers)) {}
// Callers may still hold channels, whose voices share the speakers; stopping them lets go of
// those.
TimedSoundDevice::~TimedSoundDevice() {
    for (const auto& channel : channels_) channel->stop();
}

Result<std::shared_ptr<Sound>> TimedSoundDevice::decode(BytesView file) {
    return RecordedSound::decode(file);
}

std::shared_ptr<SoundChannel> TimedSoundDevice::play(const std::shared_ptr<Sound>& sound,
                                                     const PlayOptions& options) {
    const auto recorded = std::dynamic_pointer_cast<const RecordedSound>(sound);
    std::erase_if(channels_, [](const auto& channel) { return channel->isOver(); });
    if (!recorded || channels_.size() >= MOST_CHANNELS) return nullptr;
    auto channel = std::make_shared<TimedSoundChannel>(recorded, options);
    channel->connect(speakers_);
    channels_.push_back(channel);
    return channel;
}

void TimedSoundDevice::update(double seconds) {
    if (suspended_) return;
    if (speakers_ && !speakers_->areConnected()) reconnect();
    // Who is told of an end may play the next sound at once.
    const auto channels = channels_;
    for (const auto& channel : channels) channel->advance(toMicroseconds(seconds));
    std::erase_if(channels_, [](const auto& channel) { return channel->isOver(); });
}

// Without another card speakers_ is null from here on, so update() doesn't ask again and the
// channels run on without voices.
void TimedSoundDevice::reconnect() {
    speakers_ = Speakers::open();
    spdlog::warn("the sound card is gone; {}",
                 speakers_ ? "playing on another" : "playing on silently");
    for (const auto& channel : channels_) channel->connect(speakers_);
}

void TimedSoundDevice::suspend(bool suspended) {
    suspended_ = suspended;
    if (speakers_) speakers_->suspend(suspended);
}

std::unique_ptr<SoundDevice> makeSoundDevice() {
    auto speakers = Speakers::open();
    if (!speakers) spdlog::info("this machine has no sound card; playing silently");
    return std::make_unique<TimedSoundDevice>(std::move(speakers));
}

std::unique_ptr<SoundDevice> makeSilentSoundDevice() {
    return std::make_unique<TimedSoundDevice>(nullptr);
}

}  // namespace platform
