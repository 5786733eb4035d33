#include "client/controller/BusDispatcher.h"
#include "client/controller/DialogPopupController.h"
#include "client/controller/StateEvent.h"
#include "client/controller/States.h"
#include "client/controller/TapPause.h"
#include "client/controller/View.h"
#include "client/controller/WindowController.h"
#include "client/controller/WindowEvent.h"
#include "client/core/collection/UserCardsModel.h"
#include "client/core/decks/UserDecksLoader.h"
#include "client/core/packs/UserPacksModel.h"
#include "client/core/rewards/RewardEvent.h"
#include "client/core/rewards/RewardPopupControllers.h"
#include "client/core/rewards/ShowRewardsFromServer.h"
#include "client/core/servers/SocketMetaGameRequestManager.h"
#include "client/core/store/StoreSystemEvent.h"
#include "economy/StoreItem.h"
#include "wire/messages/Rewards.h"
#include "wire/messages/Store.h"

namespace quill {

/// Thanks the player for what they have bought, and leads to it.
class PurchaseRewards : public BusDispatcher {
public:
    void postConstruct();

private:
    void onStoreItem(const Received& item);
    void onWebStoreItem(const Received& item);
    void thank(const std::string& key, const std::vector<std::string>& values = {});
    void thankForPacks();

    Inject<CPPopupController> cardPoints_;
    Inject<DialogPopupController> dialogs_;
    Inject<ShowRewardsFromServer> rewards_;
    Inject<SocketMetaGameRequestManager> meta_;
    Inject<TapPause> pause_;
    Inject<UserCardsLoader> cards_;
    Inject<UserDecksLoader> decks_;
    Inject<UserPacksLoader> packs_;
    Inject<WindowController> windows_;
};

INJECTABLE(PurchaseRewards)

void PurchaseRewards::postConstruct() {
    rewards_->add(wire::Purchase::TYPE, this, &PurchaseRewards::onStoreItem);
    rewards_->add("webStoreItem", this, &PurchaseRewards::onWebStoreItem);
}

void PurchaseRewards::onStoreItem(const Received& item) {
    constexpr std::int32_t DAY = 24;  // hours
    const auto [type, name, count] = wire::read<wire::Purchase>(item);
    const std::string number = std::to_string(count);
    if (type == StoreType::DECK) {
        cards_->reload();
        decks_->reload();
        thank("deck.body");
    } else if (type == StoreType::DECK_SLOT) {
        thank(count == 1 ? "deckSlots" : "deckSlots.plural", {number});
    } else if (type == StoreType::CAMPAIGNS) {
        thank("campaigns.body");
    } else if (type == StoreType::TOURNAMENT) {
        thank("tournament.body", {number});
    } else if (type == StoreType::POINTS) {
        cardPoints_->add(item);
    } else if (type == StoreType::BOOST) {
        const bool isInDays = count > 2 * DAY && count % DAY == 0;
        isInDays ? thank("boost.body.days", {std::to_string(count / DAY)})
                 : thank("boost.body", {number});
    } else if (type == StoreType::COMPLETE_SET) {
        cards_->reload();
        thank("completeSet.body");
    } else if (type != StoreType::CASTLE) {  // which comes as a reward of its own
        packs_->reload();
        thankForPacks();
    }
    if (windows_->isShown(StoreWindows::QUANTITY)) windows_->hideWindow(StoreWindows::QUANTITY);
    meta_->forget(wire::BuyStoreItem::ROUTE);
    send(RewardEvent::SHOWN, item);
}

void PurchaseRewards::onWebStoreItem(const Received&) {
    dialogs_->basic(localeText("popup.webStoreItemsReceived"));
}

void PurchaseRewards::thank(const std::string& key, const std::vector<std::string>& values) {
    pause_->begin();
    dialogs_->basicWithTitle(localeText("store.purchaseComplete.title"),
                             localeText("store.purchaseComplete." + key, values));
}

void PurchaseRewards::thankForPacks() {
    pause_->begin();
    const auto data =
        DataMap::with(DialogPopupController::WAY_ON, localeText("store.purchaseComplete.open"));
    dialogs_
        ->basicWithTitle(localeText("store.purchaseComplete.title"),
                         localeText("store.purchaseComplete.body"), data)
        ->events()
        .listen(WindowResult::CONFIRMED, life_,
                [this] { send(StateEvent::SWITCH_STATE, {States::OPEN_PACKS}); });
}

}  // namespace quill
