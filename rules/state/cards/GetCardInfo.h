#pragma once

#include <string>
#include <string_view>

#include "base/Inject.h"

namespace quill {

class CardImageLocationRepository;
class GameTexts;
class Spell;
class SpellComponent;
class SpellModel;
class UnitModel;

/// What a card's name tells: foil or not, whose art and title it shows, what it puts on the board.
class GetCardInfo {
public:
    static constexpr std::string_view SHINY = "__shiny_";

    static bool isShinyFromName(std::string_view name) { return name.starts_with(SHINY); }
    /// The name without the mark of the foil.
    static std::string getBaseSpellName(std::string_view name);
    /// The name under which art, title and animations of the card are found.
    static const std::string& getSourceNameFromSpell(const Spell& card);
    /// Throws when the version has no such card, as do the look-ups that build on it.
    std::string getSourceName(std::string_view name, std::string_view version) const;
    std::string getSpellAnimationName(std::string_view name, std::string_view version) const {
        return getSourceName(name, version);
    }
    std::string getTitleFromName(std::string_view name, std::string_view version) const;
    /// The name of the card's picture; without a version, by the table of pictures alone.
    std::string getImageFromName(std::string_view name, std::string_view version = {}) const;

    /// The unit that the card shows; empty when it shows none.
    std::string getUnitFromSpell(const Spell& card, std::string_view version) const;
    /// The building that the card constructs; empty when it constructs none.
    std::string getBuildingFromSpell(const Spell& card) const;
    /// The component's first value, in which "__spell_name" stands for the card's source name.
    std::string getValueNameFromComp(const Spell& card, const SpellComponent& component) const;
    std::string getValueFromComp(std::string_view name, const SpellComponent& component,
                                 std::string_view version) const;

private:
    Inject<GameTexts> texts_;
    Inject<SpellModel> spells_;
    Inject<CardImageLocationRepository> images_;
    Inject<UnitModel> units_;
};

}  // namespace quill
