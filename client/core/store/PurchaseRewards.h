#pragma once

#include "client/controller/BusDispatcher.h"

namespace quill {

class CPPopupController;
class DialogPopupController;
class Received;
class ShowRewardsFromServer;
class TapPause;
class UserCardsLoader;
class UserDecksLoader;
class UserPacksLoader;
class WindowController;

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
    Inject<TapPause> pause_;
    Inject<UserCardsLoader> cards_;
    Inject<UserDecksLoader> decks_;
    Inject<UserPacksLoader> packs_;
    Inject<WindowController> windows_;
};

}  // namespace quill
