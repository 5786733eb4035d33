#pragma once

#include <string>

#include "client/views/cards/HeldCard.h"
#include "client/views/store/StorePopups.h"

namespace quill {

class CardPool;
class EventLooks;
class PlatformConstants;
class SpecialEvent;
class SpecialEventPopupTracking;
class StoreEvent;
class StoreEventPopupTracking;

/// The cards that cost less to write for some days, on a small stage. Opened as "promotional" it
/// sells nothing.
class SpecialEventPopup : public BuyPopup {
protected:
    void init() override;
    void onContent() override;
    void compose() override;

private:
    std::string picture() const;
    void addCards(const SpecialEvent& event);
    /// False when the event sells nothing.
    bool addSale(const SpecialEvent& event);

    Inject<CardPool> pool_;
    Inject<EventLooks> looks_;
    Inject<PlatformConstants> platform_;
    Inject<SpecialEventPopupTracking> seen_;
    Inject<StoreItemBuyer> buyer_;
    Inject<StoreItemPriceStrategy> prices_;
    Inject<StoreModel> items_;

    List<std::string> list_;
};

/// Somebody has come to the shop, or a castle: it stands on a small stage between its admirers.
class StoreEventPopup : public SpecialPopupView {
protected:
    void init() override;
    void compose() override;

private:
    void addAdmirers(const StoreEvent& event);

    Inject<CardPool> pool_;
    Inject<EventLooks> looks_;
    Inject<StoreEventPopupTracking> seen_;
    HeldCard card_;
};

}  // namespace quill
