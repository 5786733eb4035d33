#include "content/pack/sound/Master.h"

#include <algorithm>
#include <cmath>
#include <numbers>

namespace pack::sound {

namespace {

constexpr double MUD = 75;        // hertz; nothing below is wanted
constexpr double CEILING = 0.84;  // -1.5 dB, so that the true peak stays below -1

/// A filter of the second order that keeps what lies above a pitch.
class HighPass {
public:
    HighPass(double pitch, double q) {
        const double w = 2 * std::numbers::pi * pitch / RATE;
        const double alpha = std::sin(w) / (2 * q);
        const double a0 = 1 + alpha;
        a1_ = -2 * std::cos(w) / a0;
        a2_ = (1 - alpha) / a0;
        b0_ = (1 + std::cos(w)) / 2 / a0;
    }

    double pass(double x) {
        const double y = b0_ * (x - 2 * x1_ + x2_) - a1_ * y1_ - a2_ * y2_;
        x2_ = x1_, x1_ = x, y2_ = y1_, y1_ = y;
        return y;
    }

private:
    double a1_, a2_, b0_;
    double x1_ = 0, x2_ = 0, y1_ = 0, y2_ = 0;
};

/// Two filters whose values make them one of the fourth order, after Butterworth.
void clearMud(Frames& frames, bool loops) {
    for (const double q : {0.541, 1.307}) {
        for (int side = 0; side < 2; ++side) {
            HighPass filter(MUD, q);
            // In a loop the last second has already been heard when the first begins.
            const std::size_t before = loops ? std::min<std::size_t>(frames.size(), RATE) : 0;
            for (std::size_t i = frames.size() - before; i < frames.size(); ++i)
                filter.pass(frames[i][side]);
            for (Frame& frame : frames) frame[side] = static_cast<float>(filter.pass(frame[side]));
        }
    }
}

void amplify(Frames& frames, double decibels) {
    const auto gain = static_cast<float>(std::pow(10, decibels / 20));
    for (Frame& frame : frames) frame = {frame[0] * gain, frame[1] * gain};
}

/// Turns down a moment before a peak and up again after it; false when there was none.
bool limit(Frames& frames, bool loops) {
    const long count = std::ssize(frames);
    constexpr long REACH = RATE / 200;  // 5 ms
    const auto at = [&](long i) {
        return loops ? (i % count + count) % count : std::clamp(i, 0L, count - 1);
    };
    std::vector<float> least(count, 1);  // of what any peak within reach needs
    bool anyPeak = false;
    for (long i = 0; i < count; ++i) {
        const double peak = std::max(std::abs(frames[i][0]), std::abs(frames[i][1]));
        if (peak <= CEILING) continue;
        anyPeak = true;
        for (long j = i - REACH; j <= i + REACH; ++j)
            least[at(j)] = std::min(least[at(j)], static_cast<float>(CEILING / peak));
    }
    if (!anyPeak) return false;
    double sum = 0;
    for (long j = -REACH; j <= REACH; ++j) sum += least[at(j)];
    for (long i = 0; i < count; ++i) {
        const auto gain = static_cast<float>(sum / (2 * REACH + 1));
        frames[i] = {frames[i][0] * gain, frames[i][1] * gain};
        sum += least[at(i + REACH + 1)] - least[at(i - REACH)];
    }
    return true;
}

/// An MP3 can't keep a loop that is cut in the middle of a sound. So both sides of the seam go to
/// zero in the last hundredth of a second before the first beat, which covers the gap.
void closeSeam(Frames& frames) {
    std::reverse(frames.begin(), frames.end());
    fadeOut(frames, 0.004);
    std::reverse(frames.begin(), frames.end());
    fadeOut(frames, 0.008);
}

}  // namespace

void fadeOut(Frames& frames, double seconds) {
    const auto count = std::min(frames.size(), static_cast<std::size_t>(seconds * RATE));
    for (std::size_t i = 0; i < count; ++i) {
        const double gain = 0.5 - 0.5 * std::cos(std::numbers::pi * i / count);
        for (float& side : frames[frames.size() - 1 - i]) side *= static_cast<float>(gain);
    }
}

void master(Frames& frames, const Level& level) {
    clearMud(frames, level.loops);
    // What the limiter takes is given back by further rounds.
    for (int round = 0; round < 4; ++round) {
        const double loudness =
            level.isMusic ? loudnessOfWhole(frames) : loudnessOfLoudestMoment(frames);
        amplify(frames, level.loudness - loudness);
        if (!limit(frames, level.loops)) break;
    }
    if (level.loops) closeSeam(frames);
}

}  // namespace pack::sound
