#pragma once

#include <cstddef>
#include <cstdint>
#include <memory>
#include <vector>

#include "platform/sound/SoundDevice.h"
#include "platform/sound/SoundFile.h"

namespace platform {

/// A short sound is held decoded, since it may start at any moment and many times at once. Of a
/// long one only the file is held, and each playing decodes it on the way.
class RecordedSound : public Sound {
public:
    static Result<std::shared_ptr<Sound>> decode(BytesView file);

    double seconds() const override;
    int framesPerSecond() const { return framesPerSecond_; }

private:
    friend class SoundReader;

    int framesPerSecond_ = 0;
    std::int64_t frames_ = 0;
    std::vector<StereoFrame> samples_;
    std::shared_ptr<const Bytes> file_;
};

/// Reads a sound from any place on, and then again from its beginning as often as it repeats.
class SoundReader {
public:
    SoundReader(std::shared_ptr<const RecordedSound> sound, double fromSecond,
                std::int32_t repeats);

    /// Gives less than was asked for only when all has been read.
    std::size_t read(StereoFrame* frames, std::size_t count);

private:
    std::size_t readOnce(StereoFrame* frames, std::size_t count);
    void seek(std::int64_t frame);

    std::shared_ptr<const RecordedSound> sound_;
    std::unique_ptr<SoundFile> file_;  // none for a short sound
    std::size_t frame_ = 0;            // the next one of a short sound
    std::int32_t repeats_;
};

}  // namespace platform
