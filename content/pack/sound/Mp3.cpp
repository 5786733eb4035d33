/*
 * Encodes frames as an MP3 in a string, with no file on disk. toMp3 opens a Memory as a virtual
 * file of libsndfile, whose callbacks move a position through the bytes and let them grow. The
 * order is fixed: open, set the compression, write, close, and only then take the bytes.
 */
#include <sndfile.h>

#include <algorithm>
#include <cstring>
#include <stdexcept>

#include "content/pack/sound/Master.h"

namespace pack::sound {

namespace {

/// A file in memory for libsndfile.
struct Memory {
    std::string bytes;
    sf_count_t at = 0;

    static Memory& of(void* self) { return *static_cast<Memory*>(self); }
    static sf_count_t size(void* self) { return std::ssize(of(self).bytes); }
    static sf_count_t seek(sf_count_t offset, int whence, void* self) {
        const sf_count_t from = whence == SEEK_SET   ? 0
                                : whence == SEEK_CUR ? of(self).at
                                                     : size(self);
        return of(self).at = from + offset;
    }
    static sf_count_t read(void* to, sf_count_t count, void* self) {
        const sf_count_t got = std::clamp<sf_count_t>(size(self) - of(self).at, 0, count);
        std::memcpy(to, of(self).bytes.data() + of(self).at, got);
        of(self).at += got;
        return got;
    }
    // Overwrites from the position on and grows only past the end, so going back to fill in a
    // header keeps what follows: with 100 bytes, 20 written at 10 leave 100, and 20 written at 95
    // make 115.
    static sf_count_t write(const void* from, sf_count_t count, void* self) {
        Memory& memory = of(self);
        memory.bytes.resize(std::max(size(self), memory.at + count));
        std::memcpy(memory.bytes.data() + memory.at, from, count);
        memory.at += count;
        return count;
    }
    static sf_count_t tell(void* self) { return of(self).at; }
};

std::vector<float> toMono(const Frames& frames) {
    std::vector<float> samples;
    samples.reserve(frames.size());
    for (const auto& [left, right] : frames) samples.push_back((left + right) / 2);
    return samples;
}

}  // namespace

std::string toMp3(const Frames& frames, bool stereo) {
    SF_VIRTUAL_IO io{Memory::size, Memory::seek, Memory::read, Memory::write, Memory::tell};
    SF_INFO info{};
    info.samplerate = RATE;
    info.channels = stereo ? 2 : 1;
    info.format = SF_FORMAT_MPEG | SF_FORMAT_MPEG_LAYER_III;
    Memory memory;
    SNDFILE* file = sf_open_virtual(&io, SFM_WRITE, &info, &memory);
    // There is no handle after a failed open, so the message is asked for with null.
    if (!file) throw std::runtime_error(std::string("no MP3 can be made: ") + sf_strerror(nullptr));
    double compression = 0.65;  // 0 is the best sound, 1 the smallest file
    sf_command(file, SFC_SET_COMPRESSION_LEVEL, &compression, sizeof(compression));
    if (stereo)
        sf_writef_float(file, frames.data()->data(), std::ssize(frames));
    else
        sf_writef_float(file, toMono(frames).data(), std::ssize(frames));
    // Closing lets the encoder write out what it still holds; the bytes are not complete before.
    sf_close(file);
    return memory.bytes;
}

}  // namespace pack::sound
