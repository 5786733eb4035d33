#include "content/pack/sound/Effects.h"

#include <fmt/format.h>

#include <algorithm>
#include <cmath>
#include <sstream>

#include "content/pack/sound/Tune.h"

namespace pack::sound {

namespace {

/// A part as a row names it: if need be with when (`@0.1`), how high (`*0.8`) and how loud
/// (`!0.5`).
struct Call {
    std::string name;
    double begin = 0;
    double pitched = 1;
    double volume = 1;
};

Call readCall(const XmlSource& source, pugi::xml_node row, const std::string& word) {
    std::size_t at = word.find_first_of("@*!");
    Call call{word.substr(0, at)};
    while (at < word.size()) {
        const std::size_t end = std::min(word.size(), word.find_first_of("@*!", at + 1));
        const auto number = toNumber(std::string_view(word).substr(at + 1, end - at - 1));
        if (!number || *number < 0)
            source.fail(row, '"' + word + "\" has no number where it needs one");
        (word[at] == '@' ? call.begin : word[at] == '*' ? call.pitched : call.volume) = *number;
        at = end;
    }
    return call;
}

Voice readVoice(const XmlSource& source, pugi::xml_node node, double pitched) {
    Voice voice;
    const auto number = [&](const char* name, double otherwise) {
        return source.number(node, name, otherwise);
    };
    voice.wave = source.text(node, "wave");
    if (!isWave(voice.wave)) source.fail(node, "there is no wave \"" + voice.wave + '"');
    voice.begin = number("begin", voice.begin);
    voice.fade = number("fade", voice.fade);
    voice.length = number("length", voice.fade > 0 ? 7 * voice.fade : voice.length);
    const double pitch = number("pitch", voice.pitch);
    voice.pitch = pitch * pitched;
    voice.glide = number("glide", pitch) * pitched;
    voice.attack = number("attack", voice.attack);
    voice.volume = number("volume", voice.volume);
    const double band = number("band", voice.band);
    voice.band = band * pitched;
    voice.bandEnd = number("bandEnd", band) * pitched;
    voice.narrow = number("narrow", voice.narrow);
    voice.flutter = number("flutter", voice.flutter);
    voice.wobble = number("wobble", voice.wobble);
    voice.dull = number("dull", voice.dull);
    return voice;
}

Player readNotes(const XmlSource& source, pugi::xml_node node, double pitched) {
    Player player{findInstrument(source.text(node, "is"))};
    if (!player.instrument) source.fail(node, "nobody plays these notes");
    const double unit = source.number(node, "unit", 0.1);
    const double ring = source.number(node, "ring", 0);
    const double force = source.number(node, "force", 0.7);
    const int higher = static_cast<int>(std::lround(12 * std::log2(pitched)));
    try {
        for (const Written& note : readTune(node.text().get(), {}, 0).notes)
            player.notes.push_back({note.begin * unit, std::max(ring, note.length * unit * 0.95),
                                    Mode{}.keyOf(note.step, note.sharpened) + higher, force});
    } catch (const std::runtime_error& fault) {
        source.fail(node, fault.what());
    }
    if (player.notes.empty()) source.fail(node, "there are no notes");
    return player;
}

Part readPart(const XmlSource& source, pugi::xml_node row, const Call& call) {
    const auto node = source.root().find_child_by_attribute("Part", "name", call.name.c_str());
    if (!node) source.fail(row, "there is no part \"" + call.name + '"');
    Part part;
    part.begin = call.begin;
    part.volume = call.volume;
    for (const auto voice : node.children("Voice"))
        part.voices.push_back(readVoice(source, voice, call.pitched));
    if (const auto notes = node.child("Notes"))
        part.player = readNotes(source, notes, call.pitched);
    for (const Note& note : part.player.notes)
        if (!part.player.instrument->reaches(note.key))
            source.fail(row, fmt::format("\"{}\" has no key {}", call.name, note.key));
    return part;
}

void amplify(Frames& frames, double factor) {
    for (Frame& frame : frames)
        for (float& side : frame) side *= static_cast<float>(factor);
}

/// All parts are equally loud by themselves, so that a row alone says what stands in front.
Frames playPart(const Part& part) {
    Frames frames;
    unsigned seed = 7;
    for (const Voice& voice : part.voices) addVoice(voice, ++seed, frames);
    if (part.player.instrument) {
        const Note& last = part.player.notes.back();
        frames = play({part.player}, last.begin + last.length + 1.2);
    }
    amplify(frames, part.volume * std::pow(10, (-20 - loudnessOfLoudestMoment(frames)) / 20));
    return frames;
}

void add(const Frames& sound, double begin, Frames& frames) {
    const auto first = static_cast<std::size_t>(begin * RATE);
    frames.resize(std::max(frames.size(), first + sound.size()));
    for (std::size_t i = 0; i < sound.size(); ++i)
        for (int side = 0; side < 2; ++side) frames[first + i][side] += sound[i][side];
}

/// Four echoes that run in circles, and two that blur them: a small room with wooden walls.
class Room {
public:
    double echo(double sample) {
        double sum = 0;
        for (int i = 0; i < 4; ++i) {
            double& place = circles_[i][now_ % circles_[i].size()];
            sum += place;
            dull_[i] += 0.6 * (place - dull_[i]);
            place = sample + 0.72 * dull_[i];
        }
        for (std::vector<double>& blur : blurs_) {
            double& place = blur[now_ % blur.size()];
            const double old = place;
            place = sum + 0.5 * old;
            sum = old - 0.5 * place;
        }
        ++now_;
        return sum;
    }

private:
    std::vector<double> circles_[4] = {std::vector<double>(1116), std::vector<double>(1277),
                                       std::vector<double>(1422), std::vector<double>(1617)};
    std::vector<double> blurs_[2] = {std::vector<double>(556), std::vector<double>(225)};
    double dull_[4] = {};
    std::size_t now_ = 0;
};

void addRoom(Frames& frames, double amount) {
    if (amount <= 0) return;
    frames.resize(frames.size() + RATE / 2);
    Room room;
    for (Frame& frame : frames) {
        const double echo = 0.25 * amount * room.echo(frame[0]);
        for (float& side : frame) side += static_cast<float>(echo);
    }
}

/// What is 60 dB below the loudest moment is not worth its bytes; the rest ends softly.
void cutTail(Frames& frames) {
    float loudest = 0;
    for (const Frame& frame : frames) loudest = std::max(loudest, std::abs(frame[0]));
    while (!frames.empty() && std::abs(frames.back()[0]) < loudest / 1000) frames.pop_back();
    fadeOut(frames, 0.05);
}

}  // namespace

Effect readEffect(const XmlSource& source, pugi::xml_node row) {
    const std::string kind = source.text(row, "class");
    const auto node = source.root().find_child_by_attribute("Class", "name", kind.c_str());
    if (!node) source.fail(row, "there is no class \"" + kind + '"');
    Effect effect;
    effect.room = source.number(node, "room", 0);
    effect.level.loudness = source.number(row, "loudness", source.number(node, "loudness"));
    std::istringstream words(source.text(row, "parts"));
    for (std::string word; words >> word;)
        effect.parts.push_back(readPart(source, row, readCall(source, row, word)));
    return effect;
}

Frames play(const Effect& effect) {
    Frames frames;
    for (const Part& part : effect.parts) add(playPart(part), part.begin, frames);
    addRoom(frames, effect.room);
    cutTail(frames);
    return frames;
}

}  // namespace pack::sound
