/*
 * Declares the handler that ties two kinds of pack reward to the loader of owned packs and to what
 * the player sees of them. postConstruct() has to run before either reward is handled.
 */
#pragma once

#include "client/controller/BusDispatcher.h"

namespace quill {

class DialogPopupController;
class NewPackViewController;
class Received;
class ShowRewardsFromServer;
class TapPause;
class UserPacksLoader;

/// Shows the player which packs the server gives them.
class PackRewards : public BusDispatcher {
public:
    void postConstruct();

private:
    void onPack(const Received& reward);
    void onEarlyAccess(const Received& reward);

    Inject<DialogPopupController> dialogs_;
    Inject<NewPackViewController> newPacks_;
    Inject<ShowRewardsFromServer> rewards_;
    Inject<TapPause> pause_;
    Inject<UserPacksLoader> packs_;
};

}  // namespace quill
