#pragma once

#include "client/core/currencies/ShowNotEnoughCP.h"
#include "client/views/popups/SpecialPopupView.h"

namespace quill {

class AnalyticsController;
class UserHardCurrencyModel;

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

}  // namespace quill
