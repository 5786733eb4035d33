/*
 * Plans one MP3 job for each effect and each piece of music found in the sound sources. The root
 * element decides the path: an <Effects> table is split into a job for each row, while a file with
 * another root is read as one piece named after the file. Both paths meet in planSound, which ties
 * the fingerprint of the source text to the work of playing, mastering and encoding.
 */
#include <sstream>

#include "content/pack/Kinds.h"
#include "content/pack/sound/Effects.h"
#include "content/pack/sound/Music.h"

namespace pack {

namespace fs = std::filesystem;

namespace {

/// Plans one file. `Sound` is an effect or a piece of music.
template <typename Sound>
void planSound(const std::string& name, const std::string& from, const Sound& sound, Plan& plan) {
    const std::string path = "sound/" + name + ".mp3";
    plan.sounds.insert(name);
    // The sound and path are captured by value, since the job may run after the source is gone.
    // Mastering changes the frames in place, so it must come before encoding.
    Job job{"sound " + path, Fingerprint().add(from).text(), [=] {
                sound::Frames frames = play(sound);
                sound::master(frames, sound.level);
                return std::vector<Product>{{path, sound::toMp3(frames, sound.level.isMusic)}};
            }};
    job.code = "pack/sound";
    plan.jobs.push_back(std::move(job));
}

std::string textOf(const std::vector<pugi::xml_node>& nodes) {
    std::ostringstream text;
    for (const auto node : nodes) node.print(text, "", pugi::format_raw);
    return text.str();
}

/// What an effect is made of: a change of one part makes only those anew that use it.
std::string sourcesOf(pugi::xml_node table, pugi::xml_node row) {
    const auto child = [&](const char* kind, const std::string& name) {
        return table.find_child_by_attribute(kind, "name", name.c_str());
    };
    std::vector<pugi::xml_node> nodes{row, child("Class", row.attribute("class").value())};
    std::istringstream words(row.attribute("parts").value());
    for (std::string word; words >> word;)
        nodes.push_back(child("Part", word.substr(0, word.find_first_of("@*!"))));
    return textOf(nodes);
}

void planEffects(const XmlSource& source, Plan& plan) {
    const auto table = source.root("Effects");
    for (const auto row : table.children("Sound")) {
        plan.attempt([&] {
            const std::string name = source.text(row, "name");
            // Must run before planSound, which enters the name in the same set.
            if (plan.sounds.contains(name)) source.fail(row, "this sound is made twice");
            planSound(name, sourcesOf(table, row), sound::readEffect(source, row), plan);
        });
    }
}

}  // namespace

void planSounds(const fs::path& sources, Plan& plan) {
    for (const fs::path& file : filesIn(sources / "sounds", ".xml")) {
        plan.attempt([&] {
            const XmlSource source(file);
            if (source.root().name() == std::string("Effects"))
                planEffects(source, plan);
            else
                planSound(file.stem().string(), source.text(), sound::readPiece(source), plan);
        });
    }
}

}  // namespace pack
