#include "client/core/cards/CardDescriptionStrategy.h"

#include "client/core/content/LocalizedCMSText.h"
#include "rules/state/cards/GetCardInfo.h"
#include "rules/state/cards/Spell.h"
#include "rules/state/cards/SpellModel.h"
#include "rules/state/match/MatchModel.h"

namespace quill {

INJECTABLE(CardDescriptionStrategy)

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

}  // namespace quill
