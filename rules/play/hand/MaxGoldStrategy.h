#pragma once

#include <cstdint>
#include <string_view>

#include "base/Inject.h"

namespace quill {

class EffectsProvider;
class GetMainBase;
class MatchModel;

/// What a player earns each turn.
class CaptureAmountStrategy {
public:
    /// The player's maximum gold; 0 for who is no player.
    std::int32_t getBaseCaptureAmount(std::string_view owner) const;
    /// The same less what effects on the castle take away.
    std::int32_t getGoldEarned(std::string_view owner) const;

private:
    Inject<EffectsProvider> effects_;
    Inject<GetMainBase> mainBase_;
    Inject<MatchModel> match_;
};

/// How much gold a player can hold.
class MaxGoldStrategy {
public:
    /// As the side panels show it.
    std::int32_t getDisplayMax(std::string_view owner) const;
    /// Up to which gains count.
    std::int32_t getRealMax(std::string_view owner) const;
    /// Who isn't player 1 gets the level of player 2.
    std::int32_t getLevel(std::string_view owner) const;
    bool isAtHighestLevel(std::string_view owner) const;

private:
    Inject<CaptureAmountStrategy> income_;
    Inject<MatchModel> match_;
};

}  // namespace quill
