#pragma once

#include <string>

#include "content/pack/sound/Band.h"

namespace pack::sound {

/// How a finished sound is brought to its place among the others.
struct Level {
    double loudness = -18;  // LUFS: of the whole for music, of the loudest 0.4 s for effects
    bool isMusic = false;
    bool loops = false;  // the end goes on at the beginning
};

/// Takes away the mud, brings the sound to its loudness and keeps its peaks below -1 dBTP.
void master(Frames& frames, const Level& level);

void fadeOut(Frames& frames, double seconds);

/// In LUFS, after EBU R128.
double loudnessOfWhole(const Frames& frames);
double loudnessOfLoudestMoment(Frames frames);  // of 0.4 s

std::string toMp3(const Frames& frames, bool stereo);

}  // namespace pack::sound
