#include "client/framework/sound/SoundKey.h"
#include "client/framework/sound/SoundSystem.h"
#include "client/ui/Amount.h"
#include "client/ui/Group.h"
#include "client/views/popups/SpecialPopupView.h"
#include "wire/messages/Rewards.h"

namespace quill {

/// So much of a currency was earned: a snail brings it as its house. It is opened with the server's
/// message, as "reward", and perhaps a "reason".
class AmountPopup : public SpecialPopupView {
protected:
    struct Look {
        const char* panel;
        const char* title;  // a key
        double titleSize;
        const char* coin;
        const char* words = nullptr;  // a key, for want of a reason
    };
    explicit AmountPopup(const Look& look) : look_(look) {}

    void init() override;
    void compose() override;

    virtual std::int32_t amount() const;
    virtual void playSound();

private:
    const Look look_;
};

class EarnCurrencyPopupView : public AmountPopup {
public:
    EarnCurrencyPopupView();
};

class EarnShardsPopupView : public AmountPopup {
public:
    EarnShardsPopupView();
};

class HCPurchaseCompleteView : public AmountPopup {
public:
    HCPurchaseCompleteView();

protected:
    std::int32_t amount() const override;
    void playSound() override;
};

INJECTABLE(EarnCurrencyPopupView)
INJECTABLE(EarnShardsPopupView)
INJECTABLE(HCPurchaseCompleteView)

namespace {

constexpr double TITLE_Y = 48;
constexpr double TITLE_WIDTH = 470;  // of the ribbon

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
    addLabel(localeText(look_.title), 0, TITLE_Y, {.size = look_.titleSize, .widest = TITLE_WIDTH});
    std::string words = externalData()->text("reason");
    if (words.empty() && look_.words) words = localeText(look_.words);
    addPart<Amount>(
        0, words.empty() ? ALONE_Y : AMOUNT_Y,
        {.coin = look_.coin, .size = 44, .coinFirst = true, .coinHeight = 50, .gap = 12})
        ->setNumber(amount());
    addLabel(words, 0, WORDS_Y, {.size = 17, .color = Letters::BROWN});
    playSound();
    popIn();
    closeOnLaterTap();
}

std::int32_t AmountPopup::amount() const {
    const auto reward = externalData()->get<Received>("reward");
    const std::int32_t amount = wire::read<wire::PointsGift>(reward).amount;
    return amount == 0 ? wire::read<wire::Purchase>(reward).count : amount;
}

void AmountPopup::playSound() { sound_->playSound(SoundKey::PRESENT); }

std::int32_t HCPurchaseCompleteView::amount() const {
    return wire::read<wire::SilverGift>(externalData()->get<Received>("reward")).points;
}

void HCPurchaseCompleteView::playSound() { sound_->playSting(SoundKey::PRESENT); }

}  // namespace quill
