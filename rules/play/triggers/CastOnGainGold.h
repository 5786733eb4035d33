#pragma once

#include <cstdint>
#include <string>

#include "base/BusListener.h"
#include "base/Chain.h"
#include "rules/state/pieces/Piece.h"

namespace quill {

class ActivateEventSpells;
class EffectsProvider;
class MatchContent;
class MatchModel;

/// What gaining gold sets off.
class CastOnGainGold : public BusListener {
public:
    Chain<> activateProcs(std::string owner, std::int32_t amount);

private:
    /// Greedy cards in the hand grow with the gold.
    void feedHand(std::string_view owner, std::int32_t amount);
    Chain<> castGreed(Piece piece, std::int32_t times);

    Inject<ActivateEventSpells> casts_;
    Inject<EffectsProvider> effects_;
    Inject<MatchContent> content_;
    Inject<MatchModel> match_;
};

}  // namespace quill
