#pragma once

#include <string>
#include <string_view>

#include "base/Inject.h"

namespace quill {

class BuildingModel;
class LocalizedCMSText;
class Spell;
class UnitModel;

/// The line on a card that says what it is: "Knight Hare", "Building".
class CardTypeStrategy {
public:
    /// Empty for a card that shows no piece.
    std::string get(const Spell& card, std::string_view version) const;

private:
    Inject<LocalizedCMSText> texts_;
    Inject<UnitModel> units_;
    Inject<BuildingModel> buildings_;
};

}  // namespace quill
