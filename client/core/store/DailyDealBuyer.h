#pragma once

#include <cstdint>
#include <string>
#include <string_view>

#include "client/controller/BusDispatcher.h"
#include "client/core/store/DailyDealsModel.h"
#include "wire/messages/Store.h"

namespace quill {

class AnalyticsController;
class DeckCopyLimitStrategy;
class DialogPopupController;
class ShowNotEnoughCP;
class SocketMetaGameRequestManager;
class SoundSystem;
class UserCardsModel;
class WindowController;

/// Whether the player has use for another copy of the card.
class DailyDealAllowedStrategy {
public:
    bool canBuy(std::string_view card) const;

private:
    Inject<DeckCopyLimitStrategy> limits_;
    Inject<UserCardsModel> cards_;
};

/// Buys the card of the day.
class DailyDealBuyer : public BusDispatcher {
public:
    using Deal = DailyDealsModel::Deal;

    /// The one that the shop shows.
    void buy(const std::string& version);
    void buy(const Deal& deal, const std::string& version);
    void buyWithQuantity(const Deal& deal, std::int32_t quantity);

private:
    void order(wire::BuyDailyDeal order, const Deal& deal);
    Chain<> ask(wire::BuyDailyDeal order, Deal deal);

    Inject<AnalyticsController> analytics_;
    Inject<DailyDealAllowedStrategy> allowed_;
    Inject<DailyDealsModel> deals_;
    Inject<DialogPopupController> dialogs_;
    Inject<ShowNotEnoughCP> shortage_;
    Inject<SocketMetaGameRequestManager> meta_;
    Inject<SoundSystem> sound_;
    Inject<WindowController> windows_;
};

}  // namespace quill
