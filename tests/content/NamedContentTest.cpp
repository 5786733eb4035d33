#include <gmock/gmock.h>

#include <algorithm>
#include <cstdlib>
#include <filesystem>
#include <iterator>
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

const fs::path root = std::getenv("QUILL_ROOT") ? std::getenv("QUILL_ROOT") : ".";

/// That of the game. It takes seconds.
const Plan& gamePlan() {
    static const Plan plan = planContent(root / "content");
    return plan;
}

TEST(ShownPictures, Exist) {
    const auto shown = quoted(
        root / "client",
        std::regex(
            R"re(\b(?:add(?:Image|ImageButton|Button|Box|Switch)|drawer_->(?:image|box))\()re"
            R"re(\s*\{?\s*"([\w-]+)"\s*[,)])re"));
    EXPECT_TRUE(shown.contains("basicBox") && shown.contains("confirmWindowConfirm"));
    std::vector<std::string> missing;
    std::ranges::set_difference(shown, gamePlan().pictureKeys, std::back_inserter(missing));
    EXPECT_THAT(missing, testing::ElementsAre());
}

// A name may be put together: then its beginning stands somewhere.
TEST(ShownPictures, AreAllThatHaveKeys) {
    constexpr std::size_t SHORTEST = 5;
    const auto named = quoted(root / "client", std::regex(R"re("([\w-]+)")re"));
    const auto tables = quoted(root / "content/tables", std::regex(R"re("([\w-]+)")re"));
    const auto isNamed = [&](const std::string& key) {
        if (tables.contains(key)) return true;
        for (std::size_t length = SHORTEST; length <= key.size(); ++length)
            if (named.contains(key.substr(0, length))) return true;
        return false;
    };
    std::vector<std::string> unseen;
    std::ranges::remove_copy_if(gamePlan().pictureKeys, std::back_inserter(unseen), isNamed);
    EXPECT_THAT(unseen, testing::ElementsAre());
}

TEST(PlayedSounds, Exist) {
    const std::regex call(R"re((?:playSound|playInGameSound|playSting|sounds_->play)\("(\w+)")re");
    auto played = quoted(root / "client", call);
    played.merge(quoted(root / "rules", call));
    played.merge(quoted(root / "client/framework/sound",
                        std::regex(R"re(inline constexpr .* = "([\w-]+)";)re")));
    EXPECT_TRUE(played.contains("click_dead") && played.contains("Card_Deal"));
    std::vector<std::string> missing;
    for (const std::string& name : played)
        if (!gamePlan().sounds.contains(name) && !gamePlan().sounds.contains(name + "1"))
            missing.push_back(name);
    EXPECT_THAT(missing, testing::ElementsAre());
}

TEST(PlayedSounds, AreAllThatExist) {
    const std::regex anyText(R"re("([\w-]+)")re");
    auto named = quoted(root / "client", anyText);
    named.merge(quoted(root / "rules", anyText));
    named.merge(quoted(root / "content/tables", anyText));
    const auto isOfFigure = [&](const std::string& sound) {
        const std::string name = sound.substr(sound.find('_') + 1);
        return (sound.starts_with("attack_") || sound.starts_with("summon_")) &&
               gamePlan().pictures.contains("unit-" + name + "-blue");
    };
    std::vector<std::string> silent;
    for (const std::string& sound : gamePlan().sounds)
        if (!named.contains(sound) && !isOfFigure(sound) &&
            !named.contains(sound.substr(0, sound.size() - 1)))
            silent.push_back(sound);
    EXPECT_THAT(silent, testing::ElementsAre());
}

}  // namespace
}  // namespace pack
