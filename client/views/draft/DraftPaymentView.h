#pragma once

#include <cstdint>
#include <string>

#include "client/views/popups/SpecialPopupView.h"

namespace quill {

class DraftPrice;
class DrawPack;
class LocalizedCMSText;
class ShowNotEnoughCP;
class StartDraft;
class TournamentEventsModel;
enum class Currency;

/// Says what the tournament of these days is about, and lets the player enter it.
class DraftPaymentView : public SpecialPopupView {
protected:
    void init() override;
    void onContent() override;
    void compose() override;

private:
    std::string title() const;
    std::string body() const;
    void addEntry();
    void addPay(const char* key, const std::string& label, Click pay);
    /// Before anything is paid.
    void ask(const char* textKey, std::int32_t price, Click pay);
    void payWithPoints();
    void paySilver();
    bool canPay(std::int32_t price, Currency currency);
    void start(const char* currency, std::int32_t silver = 0, bool isExchange = false);

    Inject<DraftPrice> price_;
    Inject<DrawPack> packs_;
    Inject<LocalizedCMSText> texts_;
    Inject<ShowNotEnoughCP> shortage_;
    Inject<StartDraft> start_;
    Inject<TournamentEventsModel> events_;
    std::string mode_;  // of the tournament that this is about
};

}  // namespace quill
