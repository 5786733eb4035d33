#pragma once

#include <cstddef>
#include <cstdint>
#include <memory>

#include "platform/data/Bytes.h"
#include "platform/data/Result.h"

namespace platform {

/// What both ears hear at one moment.
struct StereoFrame {
    std::int16_t left;
    std::int16_t right;
};

/// Reads the samples of a sound file that lies in memory.
class SoundFile {
public:
    static Result<std::unique_ptr<SoundFile>> open(std::shared_ptr<const Bytes> file);
    ~SoundFile();
    SoundFile(const SoundFile&) = delete;
    SoundFile& operator=(const SoundFile&) = delete;

    int framesPerSecond() const;
    std::int64_t frames() const;

    void seek(std::int64_t frame);
    /// Gives less than was asked for only at the end of the sound.
    std::size_t read(StereoFrame* frames, std::size_t count);

private:
    struct Reader;
    explicit SoundFile(std::unique_ptr<Reader> reader);

    std::unique_ptr<Reader> reader_;
};

}  // namespace platform
