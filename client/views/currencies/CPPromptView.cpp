/*
 * Asks whether the missing card points should be bought with silver, and acts on the answer.
 * compose first copies the Shortage from the external data, and words, price and accept all work
 * from that copy. Accepting either runs the shortage's own callback or, with too little silver,
 * sends a request for more.
 */
#include "base/Util.h"
#include "client/core/analytics/AnalyticsController.h"
#include "client/core/currencies/ShowNotEnoughCP.h"
#include "client/core/currencies/UserCurrencyModel.h"
#include "client/framework/sound/SoundKey.h"
#include "client/framework/sound/SoundSystem.h"
#include "client/ui/button/BitmapTextButton.h"
#include "client/views/popups/SpecialPopupView.h"

namespace quill {

/// Offers to pay with silver for card points that the player lacks. It is opened with a Shortage,
/// as "shortage".
class CPPromptView : public SpecialPopupView {
protected:
    void init() override;
    void compose() override;

private:
    std::string words() const;
    std::int32_t price() const;
    void accept();

    Inject<AnalyticsController> analytics_;
    Inject<CPSilverExchangeStrategy> exchange_;
    Inject<ShowNotEnoughCP> shortages_;
    Inject<UserHardCurrencyModel> silver_;
    Shortage shortage_;
};

INJECTABLE(CPPromptView)

void CPPromptView::init() { preloadBackground("background/qm_hud_popup.png"); }

void CPPromptView::compose() {
    constexpr double CANCEL_X = -112;
    constexpr double PAY_X = 80;
    constexpr double BUTTON_Y = 76;
    composeWithoutBlur(Shrouds::STANDARD);
    shortage_ = externalData()->get<Shortage>("shortage");
    addLabel(localeText("cp.silverExchangePrompt.title"), 0, -94, {.size = 32, .width = 330});
    addLabel(words(), 0, -22, {.size = 22, .width = 330});
    addButton("confirmWindowCancel", localeText("common.cancel"), 0, 0,
              {.sound = ClickSounds::NONE}, [this] { closeFromButton(); })
        ->moveTo(CANCEL_X, BUTTON_Y);
    addButton("cpExchangeButtonBP", NumberUtil::commas(price()), 0, 0, {.sound = ClickSounds::NONE},
              [this] { accept(); })
        ->moveTo(PAY_X, BUTTON_Y);
}

std::string CPPromptView::words() const {
    const std::string missing = NumberUtil::commas(shortages_->missing(shortage_));
    const std::string title = shortages_->title(shortage_);
    // Without a title only the missing amount is named. With one, the text takes title, whole
    // price and missing amount, in that order.
    if (title.empty()) return localeText("cp.silverExchangePrompt", {missing});
    return localeText("cp.silverExchangePrompt.whole",
                      {title, NumberUtil::commas(shortages_->wholePrice(shortage_)), missing});
}

std::int32_t CPPromptView::price() const {
    // Only the gap is converted: with 70 of 100 points at hand, silver is asked for 30.
    return exchange_->getRequiredSilver(shortages_->missing(shortage_));
}

void CPPromptView::accept() {
    // A second tap while the popup is closing would otherwise run the purchase callback twice.
    if (isClosing()) return;
    close();
    // Reported before the balance is checked, so acceptances that then fail for lack of silver are
    // counted too.
    analytics_->cpSilverExchangeAccepted(shortage_.type, shortage_.item);
    const std::int32_t silver = price();
    // Having exactly the price is enough: 50 silver pays for 50.
    if (silver > silver_->amount()) {
        sound_->playSound(SoundKey::DEAD_BUTTON);
        return send(HCBuyEvent::NEED_BIT_POINTS, silver);
    }
    // The purchase itself is up to whoever made the Shortage; this popup takes no silver.
    shortage_.onAcceptPurchase(silver);
}

}  // namespace quill
