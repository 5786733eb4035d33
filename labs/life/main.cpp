// Lets players live with the real server:
//   life-lab [--players N] [--days D] [--seed S] [--faults]    to see whether anything gets lost
//   life-lab --vandals ...             and whether rubbish harms anybody but its sender
//   life-lab --twice ...               and whether the seed repeats what has happened
//   life-lab greed                     to see whether something comes from nothing
//   life-lab economy [--players N] [--days D]                  to see what playing is worth
//   life-lab quests                    to see how many matches each quest takes

#include <fmt/core.h>

#include <algorithm>
#include <cstdlib>
#include <string>
#include <string_view>
#include <vector>

#include "labs/life/Economy.h"
#include "labs/life/Greed.h"
#include "labs/life/Life.h"
#include "labs/life/QuestTimes.h"
#include "labs/life/YearContent.h"
#include "tests/support/SeededSecrets.h"

namespace {

/// Whether nothing was wrong. Keeps what happened.
bool live(const lab::LifeOptions& options, const json::object& content,
          std::vector<std::string>& story) {
    lab::Life life(options, content);
    const bool isRight = life.live();
    story = life.story();
    return isRight;
}

bool isSame(const std::vector<std::string>& first, const std::vector<std::string>& second) {
    const auto& [one, other] = std::ranges::mismatch(first, second);
    if (one == first.end() && other == second.end()) return true;
    fmt::print("The same seed told another story.\n");
    if (one != first.end()) fmt::print("  first: {}\n", *one);
    if (other != second.end()) fmt::print("  then:  {}\n", *other);
    return false;
}

}  // namespace

int main(int count, char** words) {
    lab::LifeOptions options;
    const std::string_view task = count > 1 ? words[1] : "";
    if (task == "greed") return lab::findGreed(lab::yearContent()) ? 0 : 1;
    if (task == "quests") return lab::showQuestTimes() ? 0 : 1;
    if (task == "economy") options.days = 365;
    bool isTwice = false;
    for (int i = 1; i < count; ++i) {
        const std::string_view word = words[i];
        const char* value = i + 1 < count ? words[i + 1] : "";
        if (word == "--faults") options.hasFaults = true;
        if (word == "--vandals") options.hasVandals = true;
        if (word == "--twice") isTwice = true;
        if (word == "--players") options.players = std::atoi(value);
        if (word == "--days") options.days = std::atoi(value);
        if (word == "--seed") options.seed = std::strtoull(value, nullptr, 10);
    }
    json::object content = lab::yearContent();
    // Matches end as soon as they have begun.
    for (const char* limit : {"turnsToCount", "secondsToCount"}) {
        content["Economy"].at(0).as_object()[limit] = 0;
    }
    if (task == "economy") {
        const test::SeededSecrets secrets(options.seed);
        lab::showEconomy(content, options.players, options.days);
        return 0;
    }
    std::vector<std::string> story, again;
    const bool isRight = live(options, content, story) &&
                         (!isTwice || (live(options, content, again) && isSame(story, again)));
    return isRight ? 0 : 1;
}
