#pragma once

#include <string>

#include "content/pack/sound/Band.h"

namespace pack::sound {

/// A thing that is struck, blown or torn, and how it sounds dies away. Times are in seconds,
/// pitches in hertz.
struct Voice {
    std::string wave;  // see isWave()
    double begin = 0;
    double length = 0.2;
    double pitch = 440;
    double glide = 440;  // the pitch at the end
    double attack = 0.001;
    double fade = 0;
    double volume = 1;
    double band = 0;  // the part of the spectrum that is left, from begin to end; 0 leaves all
    double bandEnd = 0;
    double narrow = 1.5;
    double flutter = 0;  // how fast the loudness shakes
    double wobble = 0;   // how fast the pitch shakes
    double dull = 0;     // the pitch above which it loses its edge; 0 keeps all
};

bool isWave(const std::string& name);

/// Adds the voice to a sound, which grows if need be. The seed chooses its noise.
void addVoice(const Voice& voice, unsigned seed, Frames& frames);

}  // namespace pack::sound
