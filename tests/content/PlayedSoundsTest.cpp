#include <gmock/gmock.h>

#include <cstdlib>
#include <filesystem>
#include <regex>
#include <set>

#include "content/pack/Plan.h"
#include "content/pack/Source.h"

namespace pack {
namespace {

namespace fs = std::filesystem;

/// Everything in quotes, in all files of a kind below a folder.
std::set<std::string> quoted(const fs::path& folder, const std::regex& form) {
    std::set<std::string> found;
    for (const auto& entry : fs::recursive_directory_iterator(folder)) {
        if (!entry.is_regular_file()) continue;
        const std::string text = readSource(entry.path());
        for (std::sregex_iterator i(text.begin(), text.end(), form), end; i != end; ++i)
            found.insert((*i)[1]);
    }
    return found;
}

struct PlayedSounds : testing::Test {
    const fs::path root = std::getenv("QUILL_ROOT") ? std::getenv("QUILL_ROOT") : ".";
    const Plan plan = planContent(root / "content");
};

TEST_F(PlayedSounds, Exist) {
    const std::regex call(R"re((?:playSound|playInGameSound|playSting|sounds_->play)\("(\w+)")re");
    auto played = quoted(root / "client", call);
    played.merge(quoted(root / "rules", call));
    played.merge(quoted(root / "client/framework/sound",
                        std::regex(R"re(inline constexpr .* = "([\w-]+)";)re")));
    EXPECT_TRUE(played.contains("click_dead") && played.contains("Card_Deal"));
    std::vector<std::string> missing;
    for (const std::string& name : played)
        if (!plan.sounds.contains(name) && !plan.sounds.contains(name + "1"))
            missing.push_back(name);
    EXPECT_THAT(missing, testing::ElementsAre());
}

TEST_F(PlayedSounds, AreAllThatExist) {
    const std::regex anyText(R"re("([\w-]+)")re");
    auto named = quoted(root / "client", anyText);
    named.merge(quoted(root / "rules", anyText));
    named.merge(quoted(root / "content/tables", anyText));
    const auto isOfFigure = [&](const std::string& sound) {
        const std::string name = sound.substr(sound.find('_') + 1);
        return (sound.starts_with("attack_") || sound.starts_with("summon_")) &&
               plan.pictures.contains("unit-" + name + "-blue");
    };
    std::vector<std::string> silent;
    for (const std::string& sound : plan.sounds)
        if (!named.contains(sound) && !isOfFigure(sound) &&
            !named.contains(sound.substr(0, sound.size() - 1)))
            silent.push_back(sound);
    EXPECT_THAT(silent, testing::ElementsAre());
}

}  // namespace
}  // namespace pack
