#include <fmt/format.h>

#include <algorithm>

#include "content/pack/Kinds.h"
#include "content/pack/Synth.h"

namespace pack {

namespace fs = std::filesystem;

namespace {

Voice readVoice(const XmlSource& source, pugi::xml_node node, double whole) {
    Voice voice;
    voice.wave = source.text(node, "wave");
    const auto names = waveNames();
    if (std::find(names.begin(), names.end(), voice.wave) == names.end())
        source.fail(node, fmt::format("there is no wave \"{}\"", voice.wave));
    voice.begin = source.number(node, "begin", 0);
    voice.length = source.number(node, "length", whole - voice.begin);
    voice.pitch = source.number(node, "pitch", 440);
    voice.glide = source.number(node, "glide", voice.pitch);
    voice.attack = source.number(node, "attack", 0.001);
    voice.fade = source.number(node, "fade", 0);
    voice.volume = source.number(node, "volume", 1);
    voice.dull = source.number(node, "dull", 0);
    if (voice.begin < 0 || voice.pitch < 1 || voice.glide < 1 || voice.pitch > SAMPLE_RATE / 2.0)
        source.fail(node, "a voice begins at 0 or later and has a pitch that can be heard");
    return voice;
}

void planSound(const fs::path& file, Plan& plan) {
    const XmlSource source(file);
    const auto root = source.root("Sound");
    const double length = source.number(root, "length");
    if (length <= 0 || length > 600) source.fail(root, "a sound lasts up to ten minutes");
    std::vector<Voice> voices;
    for (const auto node : root.children("Voice"))
        voices.push_back(readVoice(source, node, length));
    const double peak = source.number(root, "peak", 0.8);
    const std::string path = "sound/" + file.stem().string() + ".mp3";
    plan.jobs.push_back({"sound " + path, Fingerprint().add(source.text()).text(), [=] {
                             return std::vector<Product>{{path, toMp3(play(voices, length, peak))}};
                         }});
}

}  // namespace

void planSounds(const fs::path& sources, Plan& plan) {
    for (const fs::path& file : filesIn(sources / "sounds", ".xml"))
        plan.attempt([&] { planSound(file, plan); });
}

}  // namespace pack
