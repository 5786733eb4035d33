#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "base/Inject.h"

namespace quill {

class BuildingModel;
class LocalizationRepository;
class LocalizedCMSText;
class NewCardsModel;
class Spell;
class SpellModel;
class UnitModel;

/// Finds cards by what players type: a part of their title or text, a rarity, a kind of creature,
/// "new" for those that weren't looked at yet, or "building".
class CardSearch {
public:
    /// Those of the names that the text finds, in their order; all without a text.
    std::vector<std::string> find(std::vector<std::string> names, std::string text,
                                  const std::string& version) const;

private:
    bool matches(const Spell& card, const std::string& text, const std::string& version) const;

    Inject<BuildingModel> buildings_;
    Inject<LocalizationRepository> localization_;
    Inject<LocalizedCMSText> texts_;
    Inject<NewCardsModel> newCards_;
    Inject<SpellModel> cards_;
    Inject<UnitModel> units_;
};

}  // namespace quill
