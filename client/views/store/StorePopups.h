#pragma once

#include <cstdint>
#include <memory>
#include <string>
#include <vector>

#include "client/core/store/DailyDealsModel.h"
#include "client/ui/list/List.h"
#include "client/views/popups/SpecialPopupView.h"

namespace quill {

class Amount;
class CardBundleModel;
class CraftingPrices;
class DailyDealBuyer;
class LocalizedCMSText;
class MetaGameConfig;
class StoreItem;
class StoreItemBuyer;
class StoreItemPriceStrategy;
class StoreModel;
class UserCardsModel;
class UserCurrencyModel;
class UserHardCurrencyModel;

/// A window with a Buy button: it tells what the player pays, and what they have.
class BuyPopup : public SpecialPopupView {
protected:
    void addBalance(double x, double y, bool isSilver, std::uint32_t color);
    std::int32_t balance(bool isSilver) const;

private:
    Inject<UserCurrencyModel> points_;
    Inject<UserHardCurrencyModel> silver_;
};

/// Asks how many the player wants. It is opened with "itemName", for the card of the day with
/// "deal" too.
class StoreQuantityPopup : public BuyPopup {
protected:
    void init() override;
    void compose() override;

private:
    struct Ware {
        std::string name;
        double price = 0;  // of one
        bool isSilver = false;
        std::int32_t most = 0;
    };
    Ware ware() const;
    void addChoice();
    void change(std::int32_t by);
    void buy();

    Inject<DailyDealBuyer> dealBuyer_;
    Inject<CraftingPrices> crafting_;
    Inject<LocalizedCMSText> texts_;
    Inject<MetaGameConfig> config_;
    Inject<StoreItemBuyer> buyer_;
    Inject<StoreItemPriceStrategy> prices_;
    Inject<StoreModel> items_;
    Inject<UserCardsModel> cards_;

    DailyDealsModel::Deal deal_;
    Ware ware_;
    std::int32_t quantity_ = 1;
    std::shared_ptr<platform::Text> number_;
    std::shared_ptr<Button> fewer_;
    std::shared_ptr<Button> more_;
    std::shared_ptr<Amount> total_;
};

/// Shows all cards of a deck that is for sale. It is opened with "itemName".
class DeckBuyPopup : public BuyPopup {
protected:
    void init() override;
    void compose() override;

private:
    void addCards(const StoreItem& item);
    void addOffer(const StoreItem& item);

    Inject<CardBundleModel> bundles_;
    Inject<LocalizedCMSText> texts_;
    Inject<StoreItemBuyer> buyer_;
    Inject<StoreItemPriceStrategy> prices_;
    Inject<StoreModel> items_;
};

}  // namespace quill
