/*
 * Turns a sound file into a RecordedSound and reads it out again piece by piece. decode() leaves
 * either the samples or the file's bytes in the sound, and SoundReader goes by whether there is a
 * file. For a long sound each SoundReader opens a SoundFile of its own, so several playings share
 * the bytes but not the position.
 */
#include "platform/sound/RecordedSound.h"

#include <algorithm>

namespace platform {

namespace {

constexpr int SHORT_SECONDS = 5;

}  // namespace

Result<std::shared_ptr<Sound>> RecordedSound::decode(BytesView bytes) {
    auto file = std::make_shared<const Bytes>(bytes);
    auto opened = SoundFile::open(file);
    if (!opened) return opened.error();
    SoundFile& reader = **opened;
    auto sound = std::make_shared<RecordedSound>();
    sound->framesPerSecond_ = reader.framesPerSecond();
    sound->frames_ = reader.frames();

    // The length is only the file's word, so a sound is short when it really ends in time.
    const std::size_t shortest = static_cast<std::size_t>(sound->framesPerSecond_) * SHORT_SECONDS;
    const bool claimsMore = sound->frames_ > static_cast<std::int64_t>(shortest);
    // One frame more than fits shows whether the sound goes on: at 44100 frames a second, room is
    // made for 220501, and a full buffer means more than five seconds. If the file already claims
    // more, one frame is enough to see that there is any sound.
    sound->samples_.resize(claimsMore ? 1 : shortest + 1);
    sound->samples_.resize(reader.read(sound->samples_.data(), sound->samples_.size()));
    if (sound->samples_.empty()) return Error{"a sound file without any sound"};
    if (claimsMore || sound->samples_.size() > shortest) {
        sound->samples_.clear();
        sound->file_ = std::move(file);
    } else {
        // The count that was really read replaces the claimed one, so that seconds() agrees with
        // the samples.
        sound->frames_ = static_cast<std::int64_t>(sound->samples_.size());
    }
    sound->samples_.shrink_to_fit();
    return std::shared_ptr<Sound>(std::move(sound));
}

double RecordedSound::seconds() const { return static_cast<double>(frames_) / framesPerSecond_; }

SoundReader::SoundReader(std::shared_ptr<const RecordedSound> sound, double fromSecond,
                         std::int32_t repeats)
    : sound_(std::move(sound)), repeats_(repeats) {
    if (sound_->file_) file_ = std::move(*SoundFile::open(sound_->file_));
    seek(static_cast<std::int64_t>(fromSecond * sound_->framesPerSecond_));
}

void SoundReader::seek(std::int64_t frame) {
    if (file_) {
        file_->seek(frame);
    } else {
        frame_ = std::min<std::size_t>(frame, sound_->samples_.size());
    }
}

std::size_t SoundReader::readOnce(StereoFrame* frames, std::size_t count) {
    if (file_) return file_->read(frames, count);
    count = std::min(count, sound_->samples_.size() - frame_);
    std::copy_n(sound_->samples_.begin() + frame_, count, frames);
    frame_ += count;
    return count;
}

std::size_t SoundReader::read(StereoFrame* frames, std::size_t count) {
    std::size_t done = readOnce(frames, count);
    // With a sound of 100 frames, two repeats and 250 wanted, this gives 100, 100 and 50, and the
    // next call goes on at frame 50.
    while (done < count && repeats_ > 0) {
        --repeats_;
        seek(0);
        const std::size_t again = readOnce(frames + done, count - done);
        // Without this, a sound that yields nothing would run through its repeats, and there may
        // be 999999999 of them.
        if (again == 0) break;
        done += again;
    }
    return done;
}

}  // namespace platform
