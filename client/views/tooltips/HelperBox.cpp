#include "client/views/tooltips/HelperBox.h"

#include <algorithm>

#include "client/core/content/LocalizedCMSText.h"
#include "client/framework/display/UIScaling.h"
#include "platform/data/Numbers.h"
#include "rules/cards/Spell.h"
#include "rules/cards/SpellModel.h"
#include "rules/content/GameConfig.h"
#include "rules/match/MatchModel.h"

namespace quill {

INJECTABLE(HelperBox)

namespace {

constexpr double WIDTH = 300;
constexpr double MARGIN = 15;
constexpr double BORDER = 24;       // pixels of the picture
constexpr double SCREEN_EDGE = 10;  // stays free
constexpr double FADE = 0.2;        // seconds

/// A hero has no cards that could be told so.
constexpr std::string_view NOT_FOR_HEROES[] = {"teleport", "immobile", "sluggish"};

}  // namespace

bool HelperBox::show(std::string_view cardName, const std::string& version) {
    const Spell* const card = cards_->getSpell(cardName, version);
    const std::string words = card ? explain(card->abilityText, version) : std::string();
    setVisible(!words.empty());
    if (words.empty()) return false;
    removeChildren(true);
    const auto text = drawer_->text(words, {.size = 22,
                                            .color = Letters::BROWN,
                                            .align = platform::TextAlign::LEFT,
                                            .width = WIDTH - 2 * MARGIN});
    addBox("basicBox", 0, 0, WIDTH, text->measure().height + 2 * MARGIN, BORDER);
    add(text, MARGIN, MARGIN);
    setAlpha(0);
    tweener_->to(shared_from_this(), FADE, {{platform::ALPHA, 1}});
    return true;
}

std::string HelperBox::explain(const std::vector<std::string>& abilities,
                               const std::string& version) const {
    std::string text;
    for (const std::string& ability : abilities) {
        if (match_->isHeroMode() && std::ranges::count(NOT_FOR_HEROES, ability) > 0) continue;
        const double value = ability == "movement" ? config_->getNumber("maxMovement", version) : 0;
        const std::string line =
            texts_->getAndParse("card.augment." + ability, version, {platform::toText(value)});
        if (!line.empty()) text += (text.empty() ? "" : "\n\n") + line;
    }
    return text;
}

void HelperBox::setPosition(platform::Point right, platform::Point left) {
    const platform::Rectangle& screen = scaling_->screen();
    const double end = parent()->localToStage({right.x + WIDTH + SCREEN_EDGE, 0}).x;
    const bool isRight = end <= screen.x + screen.width;
    moveTo(isRight ? right.x : left.x - WIDTH, isRight ? right.y : left.y);
}

}  // namespace quill
