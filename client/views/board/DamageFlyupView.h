#pragma once

#include <memory>
#include <string_view>
#include <vector>

#include "base/BusListener.h"
#include "base/Chain.h"
#include "rules/state/pieces/Piece.h"

namespace platform {
class Fonts;
class Text;
}  // namespace platform

namespace quill {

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

}  // namespace quill
