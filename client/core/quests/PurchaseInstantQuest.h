#pragma once

#include "client/controller/BusDispatcher.h"

namespace quill {

class AnalyticsController;
class DialogPopupController;
class ServerConfigData;
class SocketMetaGameRequestManager;
class UserHardCurrencyModel;

/// Buys one more quest for silver, if the player really wants it.
class PurchaseInstantQuest : public BusDispatcher {
public:
    /// Does nothing for whoever can't pay.
    void execute();

private:
    Chain<> buy();

    Inject<AnalyticsController> analytics_;
    Inject<DialogPopupController> dialogs_;
    Inject<ServerConfigData> serverConfig_;
    Inject<SocketMetaGameRequestManager> meta_;
    Inject<UserHardCurrencyModel> silver_;
};

}  // namespace quill
