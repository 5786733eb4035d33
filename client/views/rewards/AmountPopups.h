#pragma once

#include "client/views/popups/SpecialPopupView.h"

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

}  // namespace quill
