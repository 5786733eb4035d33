// Lets players live with the real server:
//   life-lab [--players N] [--days D] [--seed S] [--faults]    to see whether anything gets lost
//   life-lab greed                     to see whether something comes from nothing
//   life-lab economy [--players N] [--days D]                  to see what playing is worth
//   life-lab quests                    to see how many matches each quest takes

#include "tests/lab/Life.h"

#include <fmt/core.h>

#include <cstdlib>
#include <string_view>
#include <utility>

#include "tests/lab/Economy.h"
#include "tests/lab/Greed.h"
#include "tests/lab/QuestTimes.h"
#include "tests/lab/YearContent.h"

int main(int count, char** words) {
    lab::LifeOptions options;
    const std::string_view task = count > 1 ? words[1] : "";
    if (task == "greed") return lab::findGreed(lab::yearContent()) ? 0 : 1;
    if (task == "quests") return lab::showQuestTimes() ? 0 : 1;
    if (task == "economy") options.days = 365;
    for (int i = 1; i < count; ++i) {
        const std::string_view word = words[i];
        const char* value = i + 1 < count ? words[i + 1] : "";
        if (word == "--faults") options.hasFaults = true;
        if (word == "--players") options.players = std::atoi(value);
        if (word == "--days") options.days = std::atoi(value);
        if (word == "--seed") options.seed = std::strtoull(value, nullptr, 10);
    }
    json::object content = lab::yearContent();
    // Matches end as soon as they have begun.
    content["Economy"].at(0).as_object()["turnsToCount"] = 0;
    if (task == "economy") {
        lab::showEconomy(content, options.players, options.days);
        return 0;
    }
    return lab::Life(options, std::move(content)).live() ? 0 : 1;
}
