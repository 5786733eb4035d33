#pragma once

#include <string_view>

#include "base/Inject.h"
#include "rules/map/BooleanMap2D.h"

namespace quill {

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

}  // namespace quill
