#pragma once

#include <cstdint>
#include <string>

#include "controller/bus/BusListener.h"
#include "core/game/gameplay/map_objects/Piece.h"
#include "framework/util/Chain.h"

namespace client {

class ActivateEventSpells;
class EffectsProvider;
class GameConfig;
class MatchModel;
class SpellModel;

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
    Inject<GameConfig> config_;
    Inject<MatchModel> match_;
    Inject<SpellModel> cards_;
};

}  // namespace client
