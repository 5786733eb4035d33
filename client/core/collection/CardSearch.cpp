/*
 * Filters card names by a search text. The text and the words it is compared with go through the
 * same simplification, so that capitals, punctuation and curly quotes make no difference. Each
 * name is resolved to its base card, which matches() then tests against special words, title,
 * rarity, creature type and longer texts.
 */
#include "client/core/collection/CardSearch.h"

#include <algorithm>
#include <cctype>

#include "client/core/collection/NewCardsModel.h"
#include "client/core/content/LocalizedCMSText.h"
#include "client/framework/localization/LocalizationRepository.h"
#include "rules/state/cards/GetCardInfo.h"
#include "rules/state/cards/Spell.h"
#include "rules/state/cards/SpellModel.h"
#include "rules/state/pieces/Building.h"
#include "rules/state/pieces/BuildingModel.h"
#include "rules/state/pieces/Unit.h"
#include "rules/state/pieces/UnitModel.h"
#include "wire/VerifyInput.h"

namespace quill {

INJECTABLE(CardSearch)

namespace {

/// In small letters, with the plain quotes that keyboards have, and without the marks that can't be
/// typed into a search.
std::string simple(std::string text) {
    // The curly quote is several bytes long and becomes one, so "Kael’s Fire!" ends as "kael's
    // fire".
    constexpr std::string_view QUOTE = "’";
    for (std::size_t at = 0; (at = text.find(QUOTE, at)) != text.npos; ++at) {
        text.replace(at, QUOTE.size(), "'");
    }
    std::string letters;
    for (const unsigned char letter : text) {
        // Bytes from 0x80 on belong to longer UTF-8 characters and are kept as they are, so
        // accented capitals aren't made small. The letter is unsigned because ispunct() and
        // tolower() don't allow negative values.
        const bool isMark = letter < 0x80 && std::ispunct(letter) && letter != '\'';
        if (!isMark) letters += letter < 0x80 ? char(std::tolower(letter)) : char(letter);
    }
    return letters;
}

}  // namespace

std::vector<std::string> CardSearch::find(std::vector<std::string> names, std::string text,
                                          const std::string& version) const {
    // Trimmed after the marks are gone, since they can leave spaces behind: "- fire" becomes "
    // fire" and then "fire". A text of marks alone ends up empty and finds all names.
    text = VerifyName::trimmed(simple(std::move(text)));
    if (text.empty()) return names;
    std::erase_if(names, [&](const std::string& name) {
        const Spell* card = cards_->getSpell(GetCardInfo::getBaseSpellName(name), version);
        return !card || !matches(*card, text, version);
    });
    return names;
}

bool CardSearch::matches(const Spell& card, const std::string& text,
                         const std::string& version) const {
    const std::string& shown = card.unitOrBuildingDisplay;
    // This word decides at once and never reaches the titles, while "new" below goes on to them
    // for cards that aren't new.
    if (text == "building") return !shown.empty() && buildings_->get(shown, version);
    if (text == "new" && newCards_->isNew(card.name)) return true;
    const std::string title = simple(texts_->getAndParse("spell.title." + card.name, version));
    if (!title.empty()) {
        if (title.find(text) != title.npos) return true;
        // A rarity has to be typed in full, whereas a part of a title is enough. Without a title,
        // neither rarity nor creature type is tried.
        if (simple(localization_->getText("rarity." + card.category)) == text) return true;
        const Unit* unit = shown.empty() ? nullptr : units_->get(shown, version);
        if (unit && unit->hasCreatureType(text)) return true;
    }
    const auto says = [&](const char* words) {
        return simple(texts_->getAndParse(words + card.name, version)).find(text) != text.npos;
    };
    return says("spell.longText.") || says("spell.joke.");
}

}  // namespace quill
