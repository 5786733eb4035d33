#include "client/core/store/RedeemPromoCode.h"
#include "client/framework/input/ICustomTextInput.h"
#include "client/ui/Group.h"
#include "client/ui/TextField.h"
#include "client/ui/button/BitmapTextButton.h"
#include "client/views/popups/SpecialPopupView.h"

namespace quill {

/// A place for a code that somebody gave the player.
class PromoCodeWindow : public SpecialPopupView {
protected:
    void init() override;
    void compose() override;

private:
    void submit();

    Inject<RedeemPromoCode> redeeming_;
    std::shared_ptr<TextField> field_;
};

INJECTABLE(PromoCodeWindow)

void PromoCodeWindow::init() {
    preloadBackground("background/qm_credits_popup.png");
    preloadSheet("ui-options");
}

void PromoCodeWindow::compose() {
    constexpr std::int32_t LONGEST_CODE = 32;
    SpecialPopupView::compose();
    const auto page = addPage();
    page->addLabel(localeText("promoCode.title"), 450, 62, {.size = 40});
    field_ = page->addEntry(215, 199, [this] { submit(); });
    field_->input().setMaxChars(LONGEST_CODE);
    keepTyped(field_);
    page->addLabel(localeText("promoCode.body"), 450, 341, {.color = Letters::BROWN, .width = 640});
    page->addButton("confirmWindowCancel", localeText("common.cancel"), 283, 390,
                    {.sound = ClickSounds::NONE}, [this] { closeFromButton(); });
    page->addButton("confirmWindowConfirm", localeText("login.common.submit"), 465, 390,
                    {.sound = ClickSounds::NAVIGATE}, [this] { submit(); });
}

void PromoCodeWindow::submit() {
    if (!beginLoadingForThis()) return;
    const std::string code = field_->text();
    field_->input().setText({});
    redeeming_->execute(code, life().guard([this, code](bool isRedeemed) {
        // Nobody types a long code twice because of a slip, or of a silent server.
        if (!isRedeemed && field_->text().empty()) field_->input().setText(code);
        endLoadingForThis();
    }));
}

}  // namespace quill
