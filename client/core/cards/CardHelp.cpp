#include "client/core/cards/CardHelp.h"

#include <algorithm>

#include "client/core/cards/CardModel.h"
#include "client/core/content/LocalizedCMSText.h"
#include "client/core/crafting/CraftingRules.h"
#include "client/framework/localization/LocalizationRepository.h"
#include "platform/data/Numbers.h"
#include "rules/state/cards/Spell.h"
#include "rules/state/cards/SpellModel.h"
#include "rules/state/content/GameConfig.h"
#include "rules/state/match/MatchModel.h"

namespace quill {

INJECTABLE(CardHelp)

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
    if (row && crafting_->isRecentlyChanged(*row)) {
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
