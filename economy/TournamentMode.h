#pragma once

#include <string>
#include <vector>

#include "base/Listed.h"

namespace quill {

/// A kind of tournament: a row of the content table "TournamentMode".
class TournamentMode : public Listed<TournamentMode> {
public:
    std::string name;
    std::string deckType;      // "draft", or "own"
    std::string gameMode;      // of its matches
    std::string factionsMode;  // how many a draft has: "one", or "three"
    std::int32_t cpPrice = 0;  // in card points
    std::int32_t bpPrice = 0;  // in hard currency
    std::int32_t elimination = 0;
    bool noFreeEntry = false;
};
BOOST_DESCRIBE_STRUCT(TournamentMode, (),
                      (name, deckType, gameMode, factionsMode, cpPrice, bpPrice, elimination,
                       noFreeEntry))

/// What so many wins bring in it: a row of the content table "TournamentPrize".
class TournamentPrize : public Listed<TournamentPrize> {
public:
    std::string name;
    std::string mode;
    std::int32_t wins = 0;
    std::vector<std::string> reward;  // as "cardPoints,100"
};
BOOST_DESCRIBE_STRUCT(TournamentPrize, (), (name, mode, wins, reward))

}  // namespace quill
