// Plays whole matches by the hundred:
//   match-lab soak [--matches N] [--seed S] [--faults]    to find out where two boards part
//   match-lab strength [--matches N]                      to see how well the computer plays
//   match-lab turns [--matches N] [--seed S] [--handicap H] [--seconds S]
//                                                         to see what the computer leaves undone
//   match-lab balance [--matches N]                       to see how good the ready-made decks are
//   match-lab decks [--matches N] [--seed S]              to look for strong decks
//   match-lab decks --ready-made [--matches N]            to write the ready-made ones anew
//   match-lab decks --try FILE [--matches N]              to see how good those of a file are
//   match-lab cards [--matches N] [--seed S]              to see what each card is worth
//   match-lab drafts [--matches N]                        to see how good a tournament's offers are
//   match-lab puzzles                                     to see in how many ways each is won
//   match-lab speed [--matches N]                         to see how long the rules need

#include <fmt/core.h>

#include <cstdlib>
#include <string>
#include <string_view>

#include "labs/match/Balance.h"
#include "labs/match/Decks.h"
#include "labs/match/DraftBalance.h"
#include "labs/match/LeftUndone.h"
#include "labs/match/Puzzles.h"
#include "labs/match/ReadyMade.h"
#include "labs/match/Soak.h"
#include "labs/match/Strength.h"

int main(int count, char** words) {
    const std::string_view task = count > 1 ? words[1] : "";
    lab::SoakOptions options;
    lab::UndoneOptions undone;
    std::string file;
    bool isReadyMade = false;
    for (int i = 2; i < count; ++i) {
        const std::string_view word = words[i];
        const char* value = i + 1 < count ? words[i + 1] : "";
        if (word == "--faults") options.hasFaults = true;
        if (word == "--matches") options.matches = undone.matches = std::atoi(value);
        if (word == "--ready-made") isReadyMade = true;
        if (word == "--try") file = value;
        if (word == "--seed") options.seed = undone.seed = std::strtoull(value, nullptr, 10);
        if (word == "--handicap") undone.handicap = std::atoi(value);
        if (word == "--seconds") undone.seconds = std::atof(value);
    }
    if (task == "soak") return lab::soak(options) ? 0 : 1;
    if (task == "strength") return lab::measureStrength(options.matches);
    if (task == "turns") return lab::findUndone(undone);
    if (task == "balance") return lab::measureBalance(options.matches);
    if (task == "decks" && isReadyMade) return lab::writeReadyMade(options.matches, options.seed);
    if (task == "decks" && file.empty()) return lab::searchDecks(options.matches, options.seed);
    if (task == "decks") return lab::tryDecks(file, options.matches);
    if (task == "cards") return lab::measureCards(options.matches, options.seed);
    if (task == "drafts") return lab::measureDrafts(options.matches);
    if (task == "puzzles") return lab::solvePuzzles();
    if (task == "speed") return lab::measureSpeed(options.matches);
    fmt::print(stderr,
               "match-lab soak|strength|turns|balance|decks|cards|drafts|puzzles|speed "
               "[--matches N] [--seed S] [--faults] [--handicap H] [--seconds S] [--ready-made] "
               "[--try FILE]\n");
    return 2;
}
