#include "client/core/cards/CardTexts.h"

#include <algorithm>

#include "client/core/cards/CardModel.h"
#include "client/core/content/LocalizedCMSText.h"
#include "client/core/content/MetaGameConfig.h"
#include "client/core/servers/ServerClock.h"
#include "client/framework/localization/LocalizationRepository.h"
#include "economy/CardPrices.h"
#include "platform/data/Numbers.h"
#include "rules/state/cards/GetCardInfo.h"
#include "rules/state/cards/Spell.h"
#include "rules/state/cards/SpellModel.h"
#include "rules/state/content/GameConfig.h"
#include "rules/state/match/MatchModel.h"
#include "rules/state/pieces/BuildingModel.h"
#include "rules/state/pieces/UnitModel.h"

namespace quill {

INJECTABLE(CardTypeStrategy)
INJECTABLE(CardDescriptionStrategy)
INJECTABLE(CardHelp)

std::string CardTypeStrategy::get(const Spell& card, std::string_view version) const {
    const std::string& kind = card.spell_type;
    if (kind == "hero" || kind == "building_hero" || kind == "unit_hero") {
        return texts_->getAndParse("cardType." + kind, version);
    }
    const Unit* unit = units_->get(card.unitOrBuildingDisplay, version);
    if (!unit || unit->getCreatureTypeList().empty()) {
        const bool isBuilding = buildings_->get(card.unitOrBuildingDisplay, version) != nullptr;
        return isBuilding ? texts_->getAndParse("unit.creatureType.building", version) : "";
    }
    std::string line;
    for (const std::string& type : unit->getCreatureTypeList()) {
        const std::string text = texts_->getAndParse("unit.creatureType." + type, version);
        if (!text.empty()) line += (line.empty() ? "" : " ") + text;
    }
    return line;
}

namespace {

/// A hero stands where the castle was, and the keywords of summoning mean nothing there. Each is
/// replaced once, where it comes first.
std::string reworded(std::string text) {
    constexpr struct {
        std::string_view word;
        std::string_view heroWord;
    } WORDS[] = {
        {"Castle", "Hero"}, {"TELEPORT\n", ""}, {"IMMOBILE\n", ""}, {"SLUGGISH\n", ""},
        {"TELEPORT", ""},   {"IMMOBILE", ""},   {"SLUGGISH", ""},
    };
    for (const auto& [word, heroWord] : WORDS) {
        const std::size_t place = text.find(word);
        if (place != text.npos) text.replace(place, word.size(), heroWord);
    }
    return text;
}

}  // namespace

std::string CardDescriptionStrategy::build(std::string_view name, std::string_view version) const {
    const Spell* card = spells_->getSpell(name, version);
    if (!card) return {};
    std::string text = texts_->getAndParse("spell.longText." + GetCardInfo::getBaseSpellName(name),
                                           version, card->textValue);
    return match_->isHeroMode() ? reworded(std::move(text)) : text;
}

std::string CardDescriptionStrategy::joke(std::string_view name, std::string_view version) const {
    return texts_->getAndParse("spell.joke." + GetCardInfo::getBaseSpellName(name), version);
}

namespace {

/// A hero has no cards that could be told so.
constexpr std::string_view NOT_FOR_HEROES[] = {"teleport", "immobile", "sluggish"};

void append(std::string& text, const std::string& paragraph) {
    if (!text.empty() && !paragraph.empty()) text += "\n\n";
    text += paragraph;
}

}  // namespace

std::string CardHelp::abilities(std::string_view card, const std::string& version) const {
    const Spell* const known = cards_->getSpell(card, version);
    std::string text;
    if (!known) return text;
    for (const std::string& ability : known->abilityText) {
        if (match_->isHeroMode() && std::ranges::count(NOT_FOR_HEROES, ability) > 0) continue;
        const double value = ability == "movement" ? config_->getNumber("maxMovement", version) : 0;
        append(text,
               texts_->getAndParse("card.augment." + ability, version, {platform::toText(value)}));
    }
    return text;
}

CardHelp::Words CardHelp::about(const std::string& card, const std::string& version) const {
    constexpr std::string_view SPEAKER = "**r**";
    Words words;
    const Card* row = rows_->get(card, version);
    if (row && CardPrices::isRecentlyChanged(*row, limits_->cardChangeBonusDays, clock_->now())) {
        words.text = localization_->getText("card.recentlyChanged");
    }
    append(words.text, abilities(card, version));
    const std::string flavour = texts_->getAndParse("card.flavor." + card, version);
    const auto end = flavour.find(SPEAKER);
    words.saying = flavour.substr(0, end);
    if (end != flavour.npos) words.speaker = flavour.substr(end + SPEAKER.size());
    return words;
}

}  // namespace quill
