#include "client/views/tooltips/HelperBox.h"

#include <algorithm>

#include "client/core/cards/CardTexts.h"
#include "client/framework/display/UIScaling.h"
#include "client/views/cards/CardSprite.h"

namespace quill {

INJECTABLE(HelperBox)

namespace {

constexpr double WIDTH = 300;
constexpr double MARGIN = 15;
constexpr double BORDER = 24;       // pixels of the picture
constexpr double SCREEN_EDGE = 10;  // stays free
constexpr double FADE = 0.2;        // seconds

}  // namespace

bool HelperBox::show(const CardSprite& card) {
    const std::string words = help_->abilities(card.spellName, card.version);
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

void HelperBox::setPosition(platform::Point right, platform::Point left) {
    const platform::Rectangle& screen = scaling_->screen();
    const double end = parent()->localToStage({right.x + WIDTH + SCREEN_EDGE, 0}).x;
    const bool isRight = end <= screen.x + screen.width;
    const double bottom = parent()->stageToLocal({0, screen.y + screen.height}).y;
    moveTo(isRight ? right.x : left.x - WIDTH,
           std::min(isRight ? right.y : left.y, bottom - SCREEN_EDGE - height()));
}

}  // namespace quill
