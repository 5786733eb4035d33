#include "client/views/rewards/AmountPopups.h"

#include "base/Received.h"
#include "base/Util.h"
#include "client/framework/sound/SoundSystem.h"
#include "client/ui/Group.h"

namespace quill {

INJECTABLE(EarnCurrencyPopupView)
INJECTABLE(EarnShardsPopupView)
INJECTABLE(HCPurchaseCompleteView)

namespace {

constexpr double TITLE_Y = 48;
constexpr double TITLE_WIDTH = 470;  // of the ribbon
constexpr double POPPING_IN = 0.3;   // seconds
constexpr const char* SOUND = "get_cards_3";

}  // namespace

EarnCurrencyPopupView::EarnCurrencyPopupView()
    : AmountPopup({"background/qm_cp_popup.png", "earnedCP.title", 24, "cardPointIconPopup"}) {}
EarnShardsPopupView::EarnShardsPopupView()
    : AmountPopup(
          {"background/qm_shards_earned_popup.png", "earnedShards.title", 30, "shardIconPopup"}) {}
HCPurchaseCompleteView::HCPurchaseCompleteView()
    : AmountPopup({"background/qm_hc_received_popup.png", "silver.earned.title", 24,
                   "bpIconHCWindow", "silver.earned.body"}) {}

void AmountPopup::init() { preloadBackground(look_.panel); }

void AmountPopup::compose() {
    constexpr double ALONE_Y = 126;
    constexpr double AMOUNT_Y = 112;
    constexpr double WORDS_Y = 148;
    SpecialPopupView::compose();
    content_ = addGroup();
    content_->add(background_);
    const auto title =
        content_->addText(localeText(look_.title), 0, TITLE_Y, {.size = look_.titleSize});
    sizeTextToFit(*title, TITLE_WIDTH);
    centre(title);
    std::string words = externalData()->text("reason");
    if (words.empty() && look_.words) words = localeText(look_.words);
    addAmount(words.empty() ? ALONE_Y : AMOUNT_Y);
    centre(content_->addText(words, 0, WORDS_Y, {.size = 17, .color = Letters::BROWN}));
    playSound();
    rewardPopIn(content_);
    after(POPPING_IN, [this] { closeOnTap(); });
}

void AmountPopup::addAmount(double y) {
    constexpr double GAP = 12;
    constexpr double COIN = 50;
    const auto coin = content_->addImage(look_.coin);
    coin->setWidth(COIN);
    coin->setHeight(COIN);
    const auto number = content_->addText(NumberUtil::commas(amount()), 0, 0, {.size = 44});
    const double left = -(COIN + GAP + number->width()) / 2;
    coin->moveTo(left, y - COIN / 2);
    number->moveTo(left + COIN + GAP, y - number->height() / 2);
}

std::int32_t AmountPopup::amount() const {
    const auto reward = externalData()->get<Received>("reward");
    const std::int32_t amount = reward.whole("amount");
    return amount == 0 ? reward.whole("count") : amount;
}

void AmountPopup::playSound() { sound_->playSound(SOUND); }

std::int32_t HCPurchaseCompleteView::amount() const {
    return externalData()->get<Received>("reward").whole("points");
}

void HCPurchaseCompleteView::playSound() { sound_->playSting(SOUND); }

}  // namespace quill
