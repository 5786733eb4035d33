/*
 * Synthesizes one voice frame by frame and adds it to a sound. For each frame pitchAt gives the
 * pitch and Swing the raw wave, then the band filter and the dulling one follow if they are asked
 * for, and volumeAt shapes the result last. Swing, BandPass and soft carry state from frame to
 * frame, so the frames must be computed in order, and each voice needs fresh ones.
 */
#include "content/pack/sound/Voice.h"

#include <algorithm>
#include <cmath>
#include <map>
#include <numbers>
#include <random>
#include <utility>

namespace pack::sound {

namespace {

constexpr double TURN = 2 * std::numbers::pi;
// Stays below half the rate, above which a tone would fold back to a wrong pitch and the tangent
// in BandPass would change its sign.
constexpr double HIGHEST = 0.45 * RATE;

struct Tone {
    double pitch;  // against the lowest one
    double strength;
    double ring;  // how long, against the lowest one
};

/// What things do when they are struck.
const std::map<std::string, std::vector<Tone>> MATERIALS = {
    {"wood", {{1, 1, 1}, {2.57, 0.5, 0.5}, {4.95, 0.3, 0.25}, {7.3, 0.15, 0.15}}},
    {"steel",
     {{1, 0.5, 1},
      {1.004, 0.4, 0.9},
      {2.76, 0.8, 0.8},
      {5.4, 0.7, 0.55},
      {8.93, 0.45, 0.35},
      {13.3, 0.25, 0.2}}},
    {"bell",
     {{0.5, 0.35, 1},
      {1, 0.7, 0.8},
      {1.2, 0.4, 0.6},
      {1.5, 0.25, 0.45},
      {2, 0.8, 0.5},
      {2.67, 0.3, 0.3},
      {3.01, 0.3, 0.25},
      {4.1, 0.2, 0.2}}},
    {"glass", {{1, 1, 1}, {2.32, 0.5, 0.7}, {4.25, 0.35, 0.45}, {6.63, 0.2, 0.3}}},
    {"skin",
     {{1, 1, 1}, {1.59, 0.55, 0.6}, {2.14, 0.35, 0.45}, {2.65, 0.2, 0.35}, {3.6, 0.1, 0.2}}},
    {"stone", {{1, 1, 1}, {1.71, 0.7, 0.7}, {2.63, 0.6, 0.5}, {3.92, 0.4, 0.4}, {5.7, 0.3, 0.3}}},
    {"coin", {{1, 0.8, 1}, {1.006, 0.5, 1}, {1.74, 0.6, 0.8}, {2.47, 0.5, 0.6}, {3.3, 0.35, 0.5}}},
};

/// What swings by itself, before it is shaped.
class Swing {
public:
    Swing(const Voice& voice, unsigned seed) : voice_(voice), random_(seed) {
        if (const auto material = MATERIALS.find(voice.wave); material != MATERIALS.end())
            tones_ = &material->second;
    }

    double next(double time, double pitch) {
        // Adding up turns keeps the wave unbroken while the pitch moves. The sum isn't cut back to
        // one turn, since strike multiplies it by pitches such as 2.57, and those tones would then
        // jump.
        turn_ += pitch / RATE;
        if (tones_) return strike(time, pitch);
        if (voice_.wave == "sine") return std::sin(TURN * turn_);
        if (voice_.wave == "reed") return reed();
        if (voice_.wave == "crackle") return crackle(pitch);
        return chance();
    }

private:
    double chance() { return 2.0 * random_() / std::minstd_rand::max() - 1; }

    double strike(double time, double pitch) const {
        double sum = 0;
        for (const Tone& tone : *tones_)
            if (pitch * tone.pitch <= HIGHEST)
                sum += tone.strength * std::sin(TURN * turn_ * tone.pitch) *
                       std::exp(-time / (voice_.fade * tone.ring));
        return sum;
    }

    /// A narrow pulse, rounded: a beak, a throat or a straw.
    double reed() const {
        const double phase = turn_ - std::floor(turn_);
        // The two humps meet where one turn joins the next: about 0.68 at the start of a turn,
        // about -0.32 in its middle. Taking away 0.32 brings the mean close to zero.
        return std::exp(-30 * phase * phase) + std::exp(-30 * (1 - phase) * (1 - phase)) - 0.32;
    }

    /// As many small cracks a second as the pitch says.
    double crackle(double pitch) {
        // chance is spread evenly from -1 to 1, so this holds for pitch / RATE of the frames,
        // which makes about pitch cracks a second.
        if (chance() > 1 - 2 * pitch / RATE) crack_ = chance();
        return std::exchange(crack_, crack_ * 0.9);
    }

    const Voice& voice_;
    const std::vector<Tone>* tones_ = nullptr;
    std::minstd_rand random_;
    double turn_ = 0;
    double crack_ = 0;
};

/// Lets a band through whose middle may move; the state of a filter after Zavalishin.
class BandPass {
public:
    // A tone at the middle comes out as strong as it went in, since the factor k takes back the
    // gain that narrow brings. A larger narrow leaves a slimmer band: at 1.5 a middle of 900 Hz
    // keeps a width of about 600 Hz.
    double pass(double sample, double middle, double narrow) {
        const double g = std::tan(TURN / 2 * std::min(middle, HIGHEST) / RATE);
        const double k = 1 / narrow;
        const double v = (sample - low_ - (g + k) * band_) / (1 + g * (g + k));
        const double band = g * v + band_;
        const double low = g * band + low_;
        band_ = g * v + band;
        low_ = g * band + low;
        return k * band;
    }

private:
    double band_ = 0;
    double low_ = 0;
};

/// `way` is the part of the voice that has passed, from 0 to 1.
double pitchAt(const Voice& voice, double time, double way) {
    // Glides by equal ratios: from 440 to 880 the pitch halfway is 622, not 660. Both ends must be
    // above 0.
    const double pitch = voice.pitch * std::pow(voice.glide / voice.pitch, way);
    return voice.wobble > 0 ? pitch * (1 + 0.03 * std::sin(TURN * voice.wobble * time)) : pitch;
}

double volumeAt(const Voice& voice, double time, double way) {
    // A sine on the way up leaves no click, and the last third fades away.
    double volume = voice.volume * std::sin(TURN / 4 * std::min(1.0, time / voice.attack));
    volume *= std::min(1.0, 3 * (1 - way));
    // strike already lets each tone of a material die away at its own pace; fading here as well
    // would shorten it twice.
    if (voice.fade > 0 && !MATERIALS.contains(voice.wave)) volume *= std::exp(-time / voice.fade);
    if (voice.flutter > 0) volume *= 0.5 - 0.5 * std::cos(TURN * voice.flutter * time);
    return volume;
}

}  // namespace

bool isWave(const std::string& name) {
    return MATERIALS.contains(name) || name == "sine" || name == "reed" || name == "noise" ||
           name == "crackle";
}

void addVoice(const Voice& voice, unsigned seed, Frames& frames) {
    const auto first = static_cast<std::size_t>(voice.begin * RATE);
    const auto count = static_cast<std::size_t>(voice.length * RATE);
    if (frames.size() < first + count) frames.resize(first + count);
    Swing swing(voice, seed);
    BandPass band;
    double soft = 0;
    for (std::size_t i = 0; i < count; ++i) {
        const double time = double(i) / RATE;
        const double way = double(i) / count;
        double sample = swing.next(time, pitchAt(voice, time, way));
        if (voice.band > 0) {
            const double middle = voice.band * std::pow(voice.bandEnd / voice.band, way);
            // The narrower the band, the less of a noise comes through, weaker by about the root
            // of narrow; the root here makes up for it.
            sample = band.pass(sample, middle, voice.narrow) * std::sqrt(voice.narrow) * 1.5;
        }
        if (voice.dull > 0)
            sample = soft += (1 - std::exp(-TURN * voice.dull / RATE)) * (sample - soft);
        const auto value = static_cast<float>(sample * volumeAt(voice, time, way));
        for (float& side : frames[first + i]) side += value;
    }
}

}  // namespace pack::sound
