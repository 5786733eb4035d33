#include "client/core/rewards/ShowRewardsFromServer.h"

#include "client/controller/CallbackAfterLoads.h"
#include "client/controller/DialogPopupController.h"
#include "client/controller/StateEvent.h"
#include "client/controller/States.h"
#include "client/controller/TapPause.h"
#include "client/controller/View.h"
#include "client/controller/WindowController.h"
#include "client/controller/WindowEvent.h"
#include "client/core/account/User.h"
#include "client/core/castles/UserCastlesModel.h"
#include "client/core/collection/UserCardsLoader.h"
#include "client/core/collection/UserCardsModel.h"
#include "client/core/content/CMSSwitcher.h"
#include "client/core/currencies/UserCurrencyModel.h"
#include "client/core/decks/UserDecksLoader.h"
#include "client/core/packs/UserPacksModel.h"
#include "client/core/ranks/ShowEndOfSeasonResults.h"
#include "client/core/rewards/RewardEvent.h"
#include "client/core/rewards/RewardPopupControllers.h"
#include "client/core/store/StoreSystemEvent.h"
#include "client/core/store/UserStoreTrackingModel.h"
#include "client/framework/sockets/SocketService.h"
#include "economy/StoreItem.h"

namespace quill {

INJECTABLE(ShowRewardsFromServer)

void ShowRewardsFromServer::postConstruct() {
    handlers_ = {
        {"cards", [this](const Received& reward) { onCards(reward); }},
        {"pack", [this](const Received& reward) { onPack(reward); }},
        {"cardPoints", [this](const Received& reward) { cardPoints_->add(reward); }},
        {"shards", [this](const Received& reward) { shards_->add(reward); }},
        {"silverAward", [this](const Received& reward) { silver_->show(reward); }},
        {"castleEarned", [this](const Received& reward) { onCastle(reward); }},
        {"badgeRewardDisplay", [this](const Received& reward) { badges_->show(reward); }},
        {"endOfSeasonV2", [this](const Received& reward) { seasons_->showV2(reward); }},
        {"endOfSeasonV3", [this](const Received& reward) { seasons_->showV3(reward); }},
        {"endOfSeasonV4", [this](const Received& reward) { seasons_->showV4(reward); }},
        {"storeItem", [this](const Received& reward) { onStoreItem(reward); }},
        {"steamEARewards", [this](const Received& reward) { onEarlyAccess(reward); }},
        {"fbInviteAccepted", [this](const Received& reward) { onInviteAccepted(reward); }},
        {"webStoreItem",
         [this](const Received&) { dialogs_->basic(localeText("popup.webStoreItemsReceived")); }},
        {"deckResync", [this](const Received&) { decks_->reload(); }},
    };
    sockets_->addListener("showReward", life_, this, &ShowRewardsFromServer::onReward);
    sockets_->addListener("syncPoints", life_, this, &ShowRewardsFromServer::onBalances);
    listen(RewardEvent::SHOWN, &ShowRewardsFromServer::onShown);
}

void ShowRewardsFromServer::onReward(const platform::Message& message) {
    const Received reward(message);
    const std::string key = reward.text("_key");
    if (handled_.contains(key)) return confirm(ServerName::META_GAME_SERVER, key);
    const bool isFromTitle = loads_->isOnTitle();
    loads_->executeBehindTitle([this, reward, key, isFromTitle, owner = user_->userId()] {
        // Whoever it belongs to hears of it again at their next login.
        if (owner != user_->userId()) return;
        // Those who wait there may be logged in twice, and are told each time.
        if (!isFromTitle || !handled_.contains(key)) handle(reward);
    });
}

void ShowRewardsFromServer::handle(const Received& reward) {
    handled_.insert(reward.text("_key"));
    const auto handler = handlers_.find(reward.text("type"));
    if (handler != handlers_.end()) handler->second(reward);
}

void ShowRewardsFromServer::onShown(const Received& reward) {
    // What came with an HTTP reply is confirmed elsewhere.
    if (!reward.has("__originServer") || !reward.has("_key")) return;
    confirm(reward.text("__originServer"), reward.text("_key"));
}

void ShowRewardsFromServer::confirm(const std::string& server, const std::string& key) {
    sockets_->send(server, "rewardReceived",
                   std::make_shared<json::object>(json::object{{"key", key}}));
}

void ShowRewardsFromServer::onBalances(const platform::Message& message) {
    const Received balances(message);
    const std::string user = balances.text("_id");
    pointsBalance_->setAmount(balances.whole("card_points"));
    shardsBalance_->setAmount(balances.whole("shards"), user);
    silverBalance_->setAmount(balances.whole("hard_currency"), user);
}

void ShowRewardsFromServer::onCards(const Received& reward) {
    content_->loadLatestCmsAvailable(life_.guard([this, reward](const std::string& version) {
        cards_->updateCards(reward, version);
        newCards_->showCards(reward);
    }));
}

void ShowRewardsFromServer::onPack(const Received& reward) {
    if (reward.has("userAllPacks")) {
        packs_->setPacks(reward.at("userAllPacks"));
    } else {
        packs_->reload();
    }
    if (reward.flag("syncOnly")) {
        send(RewardEvent::SHOWN, reward);
    } else {
        newPacks_->showPack(reward);
    }
}

void ShowRewardsFromServer::onCastle(const Received& reward) {
    castles_->add(reward.text("castle"));
    castlePopups_->show(reward);
    send(StoreTrackingEvent::UPDATED);  // the shop no longer offers it
}

void ShowRewardsFromServer::onStoreItem(const Received& item) {
    constexpr std::int32_t DAY = 24;  // hours
    const std::string type = item.text("storeType");
    const std::int32_t count = item.whole("count");
    const std::string number = std::to_string(count);
    if (type == StoreType::DECK) {
        onDeckBought();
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
        onSetBought();
    } else if (type != StoreType::CASTLE) {  // which comes as a reward of its own
        packs_->reload();
        thankForPacks();
    }
    if (windows_->isShown(StoreWindows::QUANTITY)) windows_->hideWindow(StoreWindows::QUANTITY);
    send(RewardEvent::SHOWN, item);
}

void ShowRewardsFromServer::thank(const std::string& key, const std::vector<std::string>& values) {
    pause_->begin();
    dialogs_->basicWithTitle(localeText("store.purchaseComplete.title"),
                             localeText("store.purchaseComplete." + key, values));
}

void ShowRewardsFromServer::thankForPacks() {
    pause_->begin();
    const auto data = std::make_shared<DataMap>();
    data->set(DialogPopupController::WAY_ON, localeText("store.purchaseComplete.open"));
    dialogs_
        ->basicWithTitle(localeText("store.purchaseComplete.title"),
                         localeText("store.purchaseComplete.body"), data)
        ->events()
        .listen(WindowResult::CONFIRMED, life_,
                [this] { send(StateEvent::SWITCH_STATE, {States::OPEN_PACKS}); });
}

void ShowRewardsFromServer::onDeckBought() {
    content_->loadLatestOrFail(life_.guard([this](const std::string& version) {
        cardsLoader_->reload(version);
        decks_->reload();
        thank("deck.body");
    }));
}

void ShowRewardsFromServer::onSetBought() {
    content_->loadLatestOrFail(life_.guard([this](const std::string& version) {
        cardsLoader_->reload(version);
        thank("completeSet.body");
    }));
}

void ShowRewardsFromServer::onEarlyAccess(const Received& reward) {
    packs_->reload();
    pause_->begin();
    dialogs_->basic(localeText("popup.rewards.steamEarlyAccess", {reward.text("packCount")}));
    send(RewardEvent::SHOWN, reward);
}

void ShowRewardsFromServer::onInviteAccepted(const Received& reward) {
    pause_->begin();
    dialogs_->basic(localeText("fbInvite.friendAccepted", {reward.text("friendName")}));
    send(RewardEvent::SHOWN, reward);
}

}  // namespace quill
