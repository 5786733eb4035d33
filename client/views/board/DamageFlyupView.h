#pragma once

#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "base/BusListener.h"
#include "base/Chain.h"
#include "base/Inject.h"
#include "rules/state/actions/DamageGroup.h"
#include "rules/state/pieces/Piece.h"

namespace platform {
class Fonts;
class Text;
}  // namespace platform

namespace quill {

class CombatObjectDisplay;
class PieceGestures;
class UIScaling;
class WorldDisplay;

/// The numbers that rise from a piece when it is hurt or healed.
class DamageFlyupView : public BusListener {
public:
    void postConstruct();

    /// "damage" or "heal".
    void show(std::int32_t amount, std::string_view type, const Piece& piece, Done done);

private:
    void removeAll();

    Inject<UIScaling> scaling_;
    Inject<WorldDisplay> world_;
    Inject<platform::Fonts> fonts_;
    std::vector<std::shared_ptr<platform::Text>> numbers_;
};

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
