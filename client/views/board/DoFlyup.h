#pragma once

#include <string>

#include "base/Chain.h"
#include "base/Inject.h"
#include "rules/state/actions/DamageGroup.h"

namespace quill {

class CombatObjectDisplay;
class DamageFlyupView;
class PieceGestures;

/// Shows over all pieces of a group what they lose or gain, and how they take it.
class DoFlyup {
public:
    /// "damage" or "heal". It is over when the last number is gone.
    Chain<> execute(DamageGroupPtr group, std::string type);

private:
    Inject<CombatObjectDisplay> display_;
    Inject<DamageFlyupView> numbers_;
    Inject<PieceGestures> gestures_;
};

}  // namespace quill
