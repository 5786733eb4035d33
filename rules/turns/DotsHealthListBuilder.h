#pragma once

#include <string_view>

#include "base/Inject.h"
#include "rules/combat/DamageGroup.h"

namespace quill {

class EffectsProvider;
class MatchModel;

/// Works out what damage over time does when a player's turn begins: to the pieces of the player
/// and to neutral ones. It leaves none with less than no health.
class DotsHealthListBuilder {
public:
    DamageGroupPtr build(std::string_view owner) const;

private:
    Inject<EffectsProvider> effects_;
    Inject<MatchModel> match_;
};

}  // namespace quill
