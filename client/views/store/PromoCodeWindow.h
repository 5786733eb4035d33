#pragma once

#include "client/views/popups/SpecialPopupView.h"

namespace quill {

class RedeemPromoCode;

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

}  // namespace quill
