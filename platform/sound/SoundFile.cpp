/*
 * Decodes a sound file held in memory with libsndfile and gives its frames as 16-bit stereo.
 * open() first turns away MP3 files that are shorter than they say, then lets the library fetch
 * the bytes through callbacks on a Reader. That Reader holds the bytes, the library's place in
 * them and its handle. seek() and read() work on this one handle, so each read goes on where the
 * last one ended.
 */
#include "platform/sound/SoundFile.h"

#include <sndfile.h>

#include <algorithm>
#include <cstring>
#include <vector>

namespace platform {

namespace {

std::uint32_t bigEndian(BytesView bytes, std::size_t place) {
    std::uint32_t number = 0;
    // The place is held within the bytes because substr() throws beyond their end. Near the end
    // fewer than four bytes go into the number, and at the end it is 0.
    for (const unsigned char byte : bytes.substr(std::min(place, bytes.size()), 4)) {
        number = number << 8 | byte;
    }
    return number;
}

// Most MP3 files tell in their first frame how many bytes they should have. The library plays a
// file that was cut off as if it ended there.
bool isCutOff(BytesView file) {
    std::size_t begin = 0;
    if (file.starts_with("ID3") && file.size() > 10) {
        // A tag of ten bytes and as many more as four groups of seven bits say.
        begin = 10;
        // The highest group comes first: the bytes 0, 0, 2, 1 mean 2 * 128 + 1 = 257, so the first
        // frame begins at 267.
        for (int i = 0; i < 4; ++i) begin += std::size_t(file[6 + i] & 127) << 7 * (3 - i);
    }
    const BytesView start = file.substr(std::min(begin, file.size()), 64);
    // npos is the largest value, so the smaller result is the mark that was found, and npos is
    // left only if there is neither.
    const std::size_t mark = std::min(start.find("Xing"), start.find("Info"));
    // Without the mark there is nothing to compare with, and the file isn't called cut off.
    if (!start.starts_with('\xFF') || mark == start.npos) return false;
    const std::uint32_t flags = bigEndian(start, mark + 4);
    const bool tellsFrames = flags & 1;
    const bool tellsBytes = flags & 2;
    // The mark and the flags take four bytes each. The count of frames, if there is one, comes
    // before the count of bytes and moves it from 8 to 12.
    return tellsBytes && file.size() < bigEndian(start, mark + (tellsFrames ? 12 : 8));
}

}  // namespace

// The library keeps a bare pointer to this object for its callbacks, so it must stay at its
// address; moving the unique_ptr around it doesn't change that.
struct SoundFile::Reader {
    std::shared_ptr<const Bytes> bytes;
    sf_count_t place = 0;
    SNDFILE* file = nullptr;
    SF_INFO info{};
    std::vector<std::int16_t> samples;

    ~Reader() {
        // Runs before the members are destroyed, so the bytes are still there while the library
        // closes.
        if (file) sf_close(file);
    }

    sf_count_t size() const { return static_cast<sf_count_t>(bytes->size()); }
    sf_count_t seek(sf_count_t offset, int from) {
        const sf_count_t base = from == SEEK_SET ? 0 : from == SEEK_CUR ? place : size();
        // Keeps the place between 0 and the size, which read() needs for its own sum: of 100
        // bytes, going 20 on from 90 ends at 100.
        return place = std::clamp<sf_count_t>(base + offset, 0, size());
    }
    sf_count_t read(void* target, sf_count_t count) {
        // Near the end only what is left is copied, and at the end 0 tells the library that
        // nothing more comes.
        count = std::clamp<sf_count_t>(count, 0, size() - place);
        std::memcpy(target, bytes->data() + place, count);
        place += count;
        return count;
    }
};

SoundFile::SoundFile(std::unique_ptr<Reader> reader) : reader_(std::move(reader)) {}
SoundFile::~SoundFile() = default;

Result<std::unique_ptr<SoundFile>> SoundFile::open(std::shared_ptr<const Bytes> file) {
    // The lambdas capture nothing, as they have to become plain C function pointers; their state
    // comes in through the last argument. The null stands for writing, which isn't needed with
    // SFM_READ.
    static SF_VIRTUAL_IO io{[](void* reader) { return static_cast<Reader*>(reader)->size(); },
                            [](sf_count_t offset, int from, void* reader) {
                                return static_cast<Reader*>(reader)->seek(offset, from);
                            },
                            [](void* target, sf_count_t count, void* reader) {
                                return static_cast<Reader*>(reader)->read(target, count);
                            },
                            nullptr,
                            [](void* reader) { return static_cast<Reader*>(reader)->place; }};
    if (isCutOff(*file)) return Error{"a sound file that is cut off"};
    auto reader = std::make_unique<Reader>();
    reader->bytes = std::move(file);
    reader->file = sf_open_virtual(&io, SFM_READ, &reader->info, reader.get());
    // There is no handle after a failed opening, and with null the library tells its latest error
    // without one.
    if (!reader->file) return Error{std::string("no sound file: ") + sf_strerror(nullptr)};
    constexpr int SLOWEST = 1000;
    constexpr int FASTEST = 384000;
    constexpr int MOST_CHANNELS = 8;
    const SF_INFO& info = reader->info;
    if (info.samplerate < SLOWEST || info.samplerate > FASTEST || info.channels > MOST_CHANNELS) {
        return Error{"a sound file of an impossible form"};
    }
    // make_unique can't reach the private constructor.
    return std::unique_ptr<SoundFile>(new SoundFile(std::move(reader)));
}

int SoundFile::framesPerSecond() const { return reader_->info.samplerate; }
std::int64_t SoundFile::frames() const { return reader_->info.frames; }

void SoundFile::seek(std::int64_t frame) { sf_seek(reader_->file, frame, SEEK_SET); }

std::size_t SoundFile::read(StereoFrame* frames, std::size_t count) {
    const std::size_t channels = reader_->info.channels;
    auto& samples = reader_->samples;
    samples.resize(count * channels);
    const sf_count_t read = sf_readf_short(reader_->file, samples.data(), count);
    // With one channel both ears get the same sample. Of more than two, only the first two are
    // heard: with six, frame 2 takes the samples 12 and 13.
    const std::size_t right = channels > 1 ? 1 : 0;
    for (sf_count_t i = 0; i < read; ++i) {
        frames[i] = {samples[i * channels], samples[i * channels + right]};
    }
    return std::max<sf_count_t>(read, 0);
}

}  // namespace platform
