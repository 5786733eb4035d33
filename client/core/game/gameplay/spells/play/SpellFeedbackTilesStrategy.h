#pragma once

#include <string_view>

#include "framework/injector/Inject.h"
#include "framework/util/BooleanMap2D.h"

namespace client {

class CurrentPlayer;
class SpellTargetStrategy;

/// The tiles to mark for a card of the player here: where it may go now, or none when that is
/// everywhere.
class SpellFeedbackTilesStrategy {
public:
    BooleanMap2D get(std::string_view cardName) const;

private:
    Inject<CurrentPlayer> player_;
    Inject<SpellTargetStrategy> targets_;
};

}  // namespace client
