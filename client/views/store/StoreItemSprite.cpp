#include "client/views/store/StoreItemSprite.h"

#include "client/framework/localization/TimerDisplay.h"
#include "client/ui/Amount.h"
#include "client/ui/Countdown.h"
#include "client/views/castles/CastleFigure.h"

namespace quill {

INJECTABLE(StoreItemSprite)

namespace {

constexpr double MIDDLE = StoreItemSprite::WIDTH / 2;
constexpr double TITLE_WIDTH = 250;
constexpr double TITLE_Y = 50;
constexpr double TITLE_ABOVE_STRIP_Y = 45;
constexpr double STRIP_Y = 79;
constexpr double WORDS_Y = 316;
constexpr double PRICE_Y = 371;
constexpr double TIME_Y = 418;
constexpr double RIBBON_Y = 8;
constexpr platform::Point FLAG{6, 62};
constexpr platform::Point CASTLE{170, 214};
constexpr double CASTLE_SCALE = 1.25;

}  // namespace

void StoreItemSprite::postConstruct() {
    Button::postConstruct();
    castle_ = addGroup(CASTLE.x, CASTLE.y);
    letters_ = addGroup();
    price_ = addGroup(MIDDLE, PRICE_Y);
    time_ = addGroup(MIDDLE, TIME_Y);
    flag_ = addGroup(FLAG.x, FLAG.y);
    setPivotX(MIDDLE);
}

void StoreItemSprite::setPicture(const std::shared_ptr<platform::Image>& picture) {
    if (!picture) return;
    setBackground(picture);
}

void StoreItemSprite::write(const Words& words) {
    letters_->removeChildren(true);
    addTitle(words.title, words.second);
    letters_->addLabel(words.words, MIDDLE, WORDS_Y,
                       {.size = 18, .color = Letters::BROWN, .width = WIDTH - 2 * words.margin});
    if (words.ribbon.empty()) return;
    centre(letters_->addImage("storeFlagTitle", MIDDLE, RIBBON_Y));
    letters_->addLabel(words.ribbon, MIDDLE, RIBBON_Y, {.size = 28});
}

void StoreItemSprite::addTitle(const std::string& title, const std::string& second) {
    letters_->addLabel(title, MIDDLE, second.empty() ? TITLE_Y : TITLE_ABOVE_STRIP_Y,
                       {.size = 23, .widest = TITLE_WIDTH});
    letters_->addLabel(second, MIDDLE, STRIP_Y,
                       {.size = 20, .color = Letters::BROWN, .widest = TITLE_WIDTH});
}

void StoreItemSprite::setPrice(double price, bool isSilver) {
    constexpr double WIDEST = 130;  // on the tablet
    price_->removeChildren(true);
    price_
        ->addPart<Amount>(0, 0,
                          {.coin = isSilver ? "bpIconStoreTile" : "cpIconStoreTile",
                           .size = 20,
                           .widest = WIDEST})
        ->setNumber(price);
}

void StoreItemSprite::setQuantity(std::int32_t quantity) {
    flag_->removeChildren(true);
    if (quantity < 2) return;
    const auto flag = flag_->addImage("storeQuantFlag");
    flag_->addLabel("x" + std::to_string(quantity), 0.45 * flag->width(), flag->height() / 2,
                    {.size = 34});
}

void StoreItemSprite::setTime(double seconds, Click over) {
    constexpr double HOURGLASS = 19;
    time_->removeChildren(true);
    if (seconds <= 0) return;
    centre(time_->addImage("storeFlagTimer"));
    time_
        ->addPart<Countdown>(HOURGLASS, 0, TextStyle{.size = 16},
                             [this](double left) { return times_->forTimedStoreItem(left); })
        ->start(seconds, std::move(over));
}

void StoreItemSprite::setCastle(const std::string& castle) {
    castle_->removeChildren(true);
    const auto figure = castle_->addPart<CastleFigure>(0, 0);
    figure->setScale(CASTLE_SCALE);
    figure->showCastle(castle);
}

}  // namespace quill
