#pragma once

#include <functional>
#include <map>
#include <set>
#include <string>

#include "base/Received.h"
#include "client/controller/BusDispatcher.h"

namespace quill {

class BadgeRewardViewController;
class CMSSwitcher;
class CPPopupController;
class CastleEarnedPopupController;
class CallbackAfterLoads;
class DialogPopupController;
class HCPopupController;
class NewCardsViewController;
class NewPackViewController;
class ShardsPopupController;
class ShowEndOfSeasonResults;
class SocketService;
class TapPause;
class User;
class UserCardsLoader;
class UserCardsModel;
class UserCastlesModel;
class UserCurrencyModel;
class UserDecksLoader;
class UserHardCurrencyModel;
class UserPacksLoader;
class UserShardsModel;
class WindowController;

/// Where all that the servers give becomes visible: it goes to the models, is shown when a screen
/// is there, and is confirmed when the player has seen it.
class ShowRewardsFromServer : public BusDispatcher {
public:
    void postConstruct();

private:
    void onReward(const platform::Message& message);
    void handle(const Received& reward);
    void onShown(const Received& reward);
    void confirm(const std::string& server, const std::string& key);
    void onBalances(const platform::Message& message);

    void onCards(const Received& reward);
    void onPack(const Received& reward);
    void onCastle(const Received& reward);
    void onStoreItem(const Received& item);
    void onEarlyAccess(const Received& reward);
    void onInviteAccepted(const Received& reward);

    void onDeckBought();
    void onSetBought();
    void thank(const std::string& key, const std::vector<std::string>& values = {});
    void thankForPacks();

    Inject<BadgeRewardViewController> badges_;
    Inject<CMSSwitcher> content_;
    Inject<CPPopupController> cardPoints_;
    Inject<CallbackAfterLoads> loads_;
    Inject<CastleEarnedPopupController> castlePopups_;
    Inject<DialogPopupController> dialogs_;
    Inject<HCPopupController> silver_;
    Inject<NewCardsViewController> newCards_;
    Inject<NewPackViewController> newPacks_;
    Inject<ShardsPopupController> shards_;
    Inject<ShowEndOfSeasonResults> seasons_;
    Inject<SocketService> sockets_;
    Inject<TapPause> pause_;
    Inject<User> user_;
    Inject<WindowController> windows_;

    Inject<UserCardsLoader> cardsLoader_;
    Inject<UserCardsModel> cards_;
    Inject<UserCastlesModel> castles_;
    Inject<UserCurrencyModel> pointsBalance_;
    Inject<UserDecksLoader> decks_;
    Inject<UserHardCurrencyModel> silverBalance_;
    Inject<UserPacksLoader> packs_;
    Inject<UserShardsModel> shardsBalance_;

    using Handler = std::function<void(const Received& reward)>;
    std::map<std::string, Handler, std::less<>> handlers_;  // by type
    std::set<std::string> handled_;                         // keys of rewards
};

}  // namespace quill
