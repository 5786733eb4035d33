#include "client/views/cards/LargeCard.h"

#include "client/core/cards/CardTexts.h"
#include "client/core/collection/NewCardsModel.h"
#include "client/framework/assets/FontStrategy.h"
#include "client/framework/display/UIScaling.h"
#include "client/framework/sound/SoundKey.h"
#include "client/framework/sound/SoundSystem.h"
#include "client/ui/list/Scroller.h"
#include "platform/display/Scale.h"
#include "rules/state/cards/GetCardInfo.h"

namespace quill {

INJECTABLE(LargeCard)

namespace {

constexpr double SCALE = 1.25;
constexpr double ABOVE_MIDDLE = 50;

// Seconds.
constexpr double PAUSE = 0.05;
constexpr double COMING = 0.15;
constexpr double GOING = 0.2;
constexpr double SHADING = 0.3;

// The box beside the card, from the middle of the screen.
constexpr platform::Point WORDS{220, -190};
constexpr double WORDS_WIDTH = 330;
constexpr double WORDS_HEIGHT = 300;  // what is higher grows upwards
constexpr double MARGIN = 15;
constexpr double BORDER = 18;  // pixels of its picture
constexpr double SAYING_GAP = 16;
constexpr double SPEAKER_GAP = 12;

}  // namespace

void LargeCard::postConstruct() {
    shroud_ = add(std::make_shared<platform::Quad>(1, 1, 0x000000));
    place_ = addGroup();
    words_ = addGroup();
    beside_ = addGroup();
    onTap(*shroud_, [this] { putBack(); });
    onTap(*place_, [this] { putBack(); });
    listen(UIEvent::SCALED, &LargeCard::fitScreen);
    setVisible(false);
}

void LargeCard::fitScreen() {
    const auto area = screen();
    cover(*shroud_, area);
    const platform::Point middle{area.x + area.width / 2, area.y + area.height / 2};
    words_->moveTo(middle.x, middle.y);
    beside_->moveTo(middle.x, middle.y);
    // The window has changed since it came.
    if (card_ && !tweener_->isTweening(*card_)) card_->moveTo(middle.x, middle.y - ABOVE_MIDDLE);
}

void LargeCard::show(const std::shared_ptr<Scroller>& list,
                     const std::shared_ptr<CardSprite>& card) {
    if (card_ || !card->parent()) return;
    card_ = HeldCard(card);
    list_ = list;
    list_->stopScroll();
    const auto place = card->parent()->localToStage({card->x(), card->y()});
    home_ = list_->stageToLocal(place);
    home_.y -= list_->height() / 2;
    list_->borrowItem(*card);
    card->setInspected(true);
    const auto from = stageToLocal(place);
    fitScreen();
    place_->add(card, from.x, from.y);
    setVisible(true);
    shroud_->setAlpha(0);
    tweener_->to(shroud_, SHADING, {{platform::ALPHA, Shrouds::STANDARD.alpha}});
    beginLoadingForThis(Lock::SHOW);
    tweener_->to(card, COMING,
                 {{platform::X, beside_->x()},
                  {platform::Y, beside_->y() - ABOVE_MIDDLE},
                  {platform::SCALE, SCALE}},
                 {.delay = PAUSE, .onComplete = life().guard([this] { endLoadingForThis(); })});
    const std::string name = GetCardInfo::getBaseSpellName(card->spellName);
    say(name);
    newCards_->inspectedCard(name);
}

void LargeCard::say(const std::string& card) {
    constexpr double WIDTH = WORDS_WIDTH - 2 * MARGIN;
    constexpr auto LEFT = platform::TextAlign::LEFT, RIGHT = platform::TextAlign::RIGHT;
    const auto [text, saying, speaker] = help_->about(card, version_);
    words_->removeChildren(true);
    double height = 0;
    std::vector<std::pair<std::shared_ptr<platform::Text>, double>> lines;
    const auto add = [&](const std::string& words, double gap, const TextStyle& style) {
        if (words.empty()) return;
        if (!lines.empty()) height += gap;
        lines.emplace_back(drawer_->text(words, style), height);
        height += lines.back().first->measure().height;
    };
    add(text, 0, {.size = 22, .color = Letters::BROWN, .align = LEFT, .width = WIDTH});
    TextStyle light{.size = 22, .color = Letters::PALE, .align = LEFT, .width = WIDTH};
    light.font = FontStrategy::JOKES;
    add(saying, SAYING_GAP, light);
    light.align = RIGHT;
    add(speaker, SPEAKER_GAP, light);
    if (lines.empty()) return;
    const double y = WORDS.y - std::max(0.0, height - WORDS_HEIGHT);
    words_->addBox("basicBox", WORDS.x, y, WORDS_WIDTH, height + 2 * MARGIN, BORDER);
    for (const auto& [line, top] : lines) words_->add(line, WORDS.x + MARGIN, y + MARGIN + top);
    words_->setAlpha(0);
    tweener_->to(words_, GOING, {{platform::ALPHA, 1}}, {.delay = 0.1});
}

void LargeCard::putBack() {
    if (!card_ || !beginLoadingForThis(Lock::SHOW)) return;
    sound_->playSound(SoundKey::CARD_REMOVE);
    tweener_->stop(*words_);
    words_->removeChildren(true);
    tell(CLOSED);
    beside_->removeChildren(true);
    tweener_->to(shroud_, GOING, {{platform::ALPHA, 0}});
    const auto home = stageToLocal(list_->localToStage({home_.x, home_.y + list_->height() / 2}));
    tweener_->to(card_.get(), GOING,
                 {{platform::X, home.x}, {platform::Y, home.y}, {platform::SCALE, 1}},
                 {.onComplete = life().guard([this] { onPutBack(); })});
}

void LargeCard::onPutBack() {
    returnCard();
    setVisible(false);
    endLoadingForThis();
}

void LargeCard::returnCard() {
    if (!card_) return;
    card_->killTweens();
    card_->setScale(1);
    card_->setInspected(false);
    // Nobody takes back a card that has left the list meanwhile.
    std::exchange(list_, nullptr)->returnItem();
    if (card_->parent() == place_.get()) place_->removeChild(*card_);
    card_.release();
}

void LargeCard::dispose() {
    if (disposed()) return;
    returnCard();
    Panel::dispose();
}

}  // namespace quill
