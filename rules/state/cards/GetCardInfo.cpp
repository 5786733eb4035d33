/*
 * Derives from a card and its name the names under which other content is found. Titles and
 * animations go through the source name, which needs the card's row in the given version; pictures
 * use the name without the foil mark and can do without a row. Component values may hold a
 * placeholder, which is filled with a name of the card.
 */
#include "rules/state/cards/GetCardInfo.h"

#include <fmt/core.h>

#include <stdexcept>

#include "rules/state/cards/CardImageLocationRepository.h"
#include "rules/state/cards/Spell.h"
#include "rules/state/cards/SpellComponent.h"
#include "rules/state/cards/SpellModel.h"
#include "rules/state/outside/GameTexts.h"
#include "rules/state/pieces/UnitModel.h"

namespace quill {

INJECTABLE(GetCardInfo)

namespace {

constexpr std::string_view SPELL_NAME = "__spell_name";

// Replaces the first placeholder only; a value without one comes back as it is. With the name
// "Wolf", "__spell_name_den" becomes "Wolf_den".
std::string withSpellName(std::string value, std::string_view name) {
    const std::size_t found = value.find(SPELL_NAME);
    return found == value.npos ? value : value.replace(found, SPELL_NAME.size(), name);
}

}  // namespace

std::string GetCardInfo::getBaseSpellName(std::string_view name) {
    // Takes off one mark at the front: "__shiny_Wolf" gives "Wolf", and "Wolf" stays.
    return std::string(isShinyFromName(name) ? name.substr(SHINY.size()) : name);
}

const std::string& GetCardInfo::getSourceNameFromSpell(const Spell& card) {
    // Borrowed art goes before the base card's name, and the card's own name comes last. The
    // result refers to a string inside the card, so it must not outlive it.
    if (!card.alt_art_source.empty()) return card.alt_art_source;
    return card.shiny_set.empty() ? card.name : card.shiny_set;
}

std::string GetCardInfo::getSourceName(std::string_view name, std::string_view version) const {
    const Spell* card = spells_->getSpell(name, version);
    if (!card) throw std::runtime_error(fmt::format("spell {} not found", name));
    return getSourceNameFromSpell(*card);
}

std::string GetCardInfo::getTitleFromName(std::string_view name, std::string_view version) const {
    return texts_->getOfContent("spell.title." + getSourceName(name, version), version);
}

std::string GetCardInfo::getImageFromName(std::string_view name, std::string_view version) const {
    const std::string base = getBaseSpellName(name);
    // A card that this version lacks is no error here: the table of pictures is asked by name
    // instead.
    const Spell* card = version.empty() ? nullptr : spells_->getSpell(base, version);
    return card ? images_->getBySpell(*card) : images_->getGraphicByName(base);
}

std::string GetCardInfo::getUnitFromSpell(const Spell& card, std::string_view version) const {
    const Unit* unit = units_->get(card.unitOrBuildingDisplay, version);
    return unit ? unit->name : "";
}

std::string GetCardInfo::getBuildingFromSpell(const Spell& card) const {
    std::string building;
    for (const auto& component : card.components) {
        // There is no early exit, so with several such components the last one names the building.
        if (component->handler != "ConstructSpell") continue;
        // The card's own name is filled in, not its source name, and the foil mark is taken off
        // afterwards, so a foil card constructs the same building as its base card.
        building = getBaseSpellName(withSpellName(component->getValue(), card.name));
    }
    return building;
}

std::string GetCardInfo::getValueNameFromComp(const Spell& card,
                                              const SpellComponent& component) const {
    return withSpellName(component.getValue(), getSourceNameFromSpell(card));
}

std::string GetCardInfo::getValueFromComp(std::string_view name, const SpellComponent& component,
                                          std::string_view version) const {
    const std::string& value = component.getValue();
    // Checked first because `getSourceName` throws for an unknown card; a plain value needs no
    // card at all.
    if (value.find(SPELL_NAME) == value.npos) return value;
    return withSpellName(value, getSourceName(name, version));
}

}  // namespace quill
