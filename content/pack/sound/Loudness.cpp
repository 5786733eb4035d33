/*
 * Measures loudness with libebur128, either over a whole sound or as the highest value of a 0.4 s
 * window that moves along it in steps of 10 ms.
 */
#include <ebur128.h>

#include <algorithm>
#include <cmath>

#include "content/pack/sound/Master.h"

namespace pack::sound {

namespace {

struct Meter {
    ebur128_state* state;

    explicit Meter(int mode) : state(ebur128_init(2, RATE, mode)) {}
    ~Meter() { ebur128_destroy(&state); }
    Meter(const Meter&) = delete;
    Meter& operator=(const Meter&) = delete;

    void add(const Frames& frames, std::size_t begin, std::size_t count) {
        // An empty sound has no first frame to point at.
        if (count) ebur128_add_frames_float(state, frames[begin].data(), count);
    }
};

}  // namespace

double loudnessOfWhole(const Frames& frames) {
    Meter meter(EBUR128_MODE_I);
    meter.add(frames, 0, frames.size());
    double loudness = 0;
    ebur128_loudness_global(meter.state, &loudness);
    return loudness;
}

// Takes a copy, so the padding doesn't reach the caller. A tone of 0.1 s fills a quarter of the
// window and so reads about 6 dB lower than one that fills it.
double loudnessOfLoudestMoment(Frames frames) {
    // Silence round the sound, so that a short one fills no more of the window than it lasts.
    frames.resize(frames.size() + RATE / 2);
    Meter meter(EBUR128_MODE_M);
    double loudest = -100;
    constexpr std::size_t STEP = RATE / 100;
    for (std::size_t i = 0; i + STEP <= frames.size(); i += STEP) {
        meter.add(frames, i, STEP);
        double now = -100;
        ebur128_loudness_momentary(meter.state, &now);
        // Silence measures as minus infinity and is passed over, so a silent sound gives -100.
        if (std::isfinite(now)) loudest = std::max(loudest, now);
    }
    return loudest;
}

}  // namespace pack::sound
