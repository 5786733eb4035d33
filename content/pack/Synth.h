#pragma once

#include <string>
#include <vector>

namespace pack {

/// One voice of a sound: a wave that starts, glides from one pitch to another and dies away.
struct Voice {
    std::string wave;   // one of waveNames()
    double begin = 0;   // seconds
    double length = 0;  // seconds
    double pitch = 0;   // hertz
    double glide = 0;   // hertz at the end
    double attack = 0;  // seconds until it is at its loudest
    double fade = 0;    // seconds in which it falls to a third
    double volume = 1;
    double dull = 0;  // hertz above which it loses its edge; 0 keeps all
};

std::vector<std::string> waveNames();

constexpr int SAMPLE_RATE = 44100;

/// Adds the voices up and brings the loudest moment to `peak` (0 to 1).
std::vector<float> play(const std::vector<Voice>& voices, double length, double peak);

std::string toMp3(const std::vector<float>& samples);

}  // namespace pack
