#pragma once

#include <cstdint>
#include <string_view>

#include "base/Inject.h"

namespace quill {

class MatchContent;
class MatchModel;
class Seat;

/// How many cards the screen shows in a player's deck.
class SpellsInDeckCountStrategy {
public:
    std::int32_t get(std::string_view owner) const;

private:
    Inject<MatchModel> match_;
    Inject<Seat> seat_;
};

/// The same for their hand.
class SpellsInHandCountStrategy {
public:
    std::int32_t get(std::string_view owner) const;

private:
    Inject<MatchContent> content_;
    Inject<MatchModel> match_;
    Inject<Seat> seat_;
};

}  // namespace quill
