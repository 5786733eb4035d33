/*
 * Builds short mono sounds from voices and encodes them as MP3 in memory. In play, addVoice mixes
 * each voice into a shared buffer, sample by sample, and the whole is then scaled to the wanted
 * peak. A Wave is a function with its own state, made anew for each voice from the WAVES table, so
 * voices don't disturb each other. Encoding runs through libsndfile, with Memory in place of a
 * file.
 */
#include "content/pack/Synth.h"

#include <sndfile.h>

#include <algorithm>
#include <cmath>
#include <cstring>
#include <functional>
#include <map>
#include <memory>
#include <numbers>
#include <random>
#include <stdexcept>

namespace pack {

namespace {

/// Gives the next sample for the part of a turn that the pitch has gone on since the last one.
using Wave = std::function<double(double step)>;

// Adds up the steps instead of working the phase out from the time, so a gliding pitch never makes
// the wave jump. The shape gets the fraction of the turn, from 0 up to but not including 1.
template <typename Shape>
Wave turning(Shape shape) {
    return [shape, turn = 0.0](double step) mutable {
        turn += step;
        return shape(turn - std::floor(turn));
    };
}

Wave noise() {
    // The fixed seed gives the same noise in each run, so equal voices give equal samples.
    return [random = std::minstd_rand(7)](double) mutable {
        return random() / double(std::minstd_rand::max()) * 2 - 1;
    };
}

/// A plucked string: noise that runs round a loop as long as one turn and grows softer there.
Wave pluck() {
    return [string = std::vector<double>(), at = std::size_t(0)](double step) mutable {
        if (string.empty()) {
            // The first step fixes the loop: 441 Hz at 44100 samples a second is a step of 0.01
            // and a loop of 100 samples. Later steps are not looked at, so a plucked voice doesn't
            // glide.
            string.resize(std::max<std::size_t>(2, std::lround(1 / step)));
            std::generate(string.begin(), string.end(), [n = noise()] { return n(0); });
        }
        const std::size_t next = (at + 1) % string.size();
        const double sample = string[at];
        // The mean of two neighbours times 0.996: averaging dulls the high tones first, and the
        // missing 0.004 lets the rest die away.
        string[at] = 0.498 * (sample + string[next]);
        at = next;
        return sample;
    };
}

const std::map<std::string, std::function<Wave()>> WAVES = {
    {"sine", [] { return turning([](double t) { return std::sin(t * 2 * std::numbers::pi); }); }},
    {"triangle", [] { return turning([](double t) { return 4 * std::abs(t - 0.5) - 1; }); }},
    {"saw", [] { return turning([](double t) { return 2 * t - 1; }); }},
    {"noise", noise},
    {"pluck", pluck},
};

// Mixes one voice in; what runs past the end of the buffer is cut off. An unknown wave name throws
// std::out_of_range.
void addVoice(const Voice& voice, std::vector<float>& samples) {
    Wave wave = WAVES.at(voice.wave)();
    const auto first = static_cast<std::size_t>(voice.begin * SAMPLE_RATE);
    const auto count = static_cast<std::size_t>(voice.length * SAMPLE_RATE);
    // The weight of a one-pole low-pass filter: a `dull` of 1000 gives about 0.13, so `soft` moves
    // 13% of the way to each new sample. A weight of 1 passes the wave unchanged.
    const double edge =
        voice.dull > 0 ? 1 - std::exp(-2 * std::numbers::pi * voice.dull / SAMPLE_RATE) : 1;
    double soft = 0;
    for (std::size_t i = 0; i < count && first + i < samples.size(); ++i) {
        const double time = double(i) / SAMPLE_RATE;
        // Glides by equal ratios, as the ear hears pitch: from 200 to 800 Hz the middle is 400,
        // not 500. A steady tone needs `glide` equal to `pitch`, and `pitch` must not be 0 for a
        // tone.
        const double pitch = voice.pitch * std::pow(voice.glide / voice.pitch, double(i) / count);
        soft += edge * (wave(pitch / SAMPLE_RATE) - soft);
        const double rise = voice.attack > 0 ? std::min(1.0, time / voice.attack) : 1;
        // The fall starts with the voice, not after the attack, so a slow attack with a short fade
        // never reaches full volume.
        const double fall = voice.fade > 0 ? std::exp(-time / voice.fade) : 1;
        // The last two milliseconds go to silence, so that nothing clicks.
        const double end = std::min(1.0, double(count - i) / (0.002 * SAMPLE_RATE));
        samples[first + i] += static_cast<float>(soft * rise * fall * end * voice.volume);
    }
}

/// A file in memory for libsndfile.
struct Memory {
    std::string bytes;
    sf_count_t at = 0;

    static sf_count_t size(void* self) {
        return static_cast<sf_count_t>(static_cast<Memory*>(self)->bytes.size());
    }
    static sf_count_t seek(sf_count_t offset, int whence, void* self) {
        auto* memory = static_cast<Memory*>(self);
        const sf_count_t from = whence == SEEK_SET   ? 0
                                : whence == SEEK_CUR ? memory->at
                                                     : size(self);
        return memory->at = from + offset;
    }
    static sf_count_t read(void* to, sf_count_t count, void* self) {
        auto* memory = static_cast<Memory*>(self);
        const sf_count_t got = std::clamp<sf_count_t>(size(self) - memory->at, 0, count);
        std::memcpy(to, memory->bytes.data() + memory->at, got);
        memory->at += got;
        return got;
    }
    static sf_count_t write(const void* from, sf_count_t count, void* self) {
        auto* memory = static_cast<Memory*>(self);
        // Grows but never shrinks, so writing over earlier bytes after a seek keeps those behind
        // them.
        memory->bytes.resize(std::max(size(self), memory->at + count));
        std::memcpy(memory->bytes.data() + memory->at, from, count);
        memory->at += count;
        return count;
    }
    static sf_count_t tell(void* self) { return static_cast<Memory*>(self)->at; }
};

}  // namespace

std::vector<std::string> waveNames() {
    std::vector<std::string> names;
    for (const auto& [name, wave] : WAVES) names.push_back(name);
    return names;
}

std::vector<float> play(const std::vector<Voice>& voices, double length, double peak) {
    std::vector<float> samples(static_cast<std::size_t>(length * SAMPLE_RATE));
    for (const Voice& voice : voices) addVoice(voice, samples);
    float loudest = 0;
    for (const float sample : samples) loudest = std::max(loudest, std::abs(sample));
    // Silence stays as it is, which avoids dividing by 0. Otherwise quiet sounds are raised as
    // well as loud ones lowered, so the volumes of voices count only relative to each other.
    if (loudest > 0)
        for (float& sample : samples) sample *= static_cast<float>(peak) / loudest;
    return samples;
}

std::string toMp3(const std::vector<float>& samples) {
    SF_VIRTUAL_IO io{Memory::size, Memory::seek, Memory::read, Memory::write, Memory::tell};
    SF_INFO info{};
    info.samplerate = SAMPLE_RATE;
    info.channels = 1;
    info.format = SF_FORMAT_MPEG | SF_FORMAT_MPEG_LAYER_III;
    Memory memory;
    SNDFILE* file = sf_open_virtual(&io, SFM_WRITE, &info, &memory);
    if (!file) throw std::runtime_error(std::string("no MP3 can be made: ") + sf_strerror(nullptr));
    sf_writef_float(file, samples.data(), static_cast<sf_count_t>(samples.size()));
    // Closing writes out what the encoder still holds, so the bytes are complete only after it.
    sf_close(file);
    return memory.bytes;
}

}  // namespace pack
