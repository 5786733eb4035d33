#pragma once

#include <string_view>

#include "client/controller/BusDispatcher.h"
#include "wire/messages/Store.h"

namespace quill {

class AnalyticsController;
class CMSSwitcher;
class DialogPopupController;
class SocketMetaGameRequestManager;
class SoundSystem;
class StoreItem;

/// The server's shop is newer than this client's: the player is told and comes in again.
class ShowStoreOutOfDate : public BusDispatcher {
public:
    void execute();

private:
    Inject<CMSSwitcher> content_;
    Inject<DialogPopupController> dialogs_;
};

/// Has the server sell something, once for each tap. What was bought comes as a reward, and
/// balances are told by the server.
class StoreOrders : public BusDispatcher {
public:
    void place(const StoreItem& item, wire::BuyStoreItem order);
    /// Tells the player why nothing is sold.
    void refuse(std::string_view status);

private:
    Chain<> ask(const StoreItem* item, wire::BuyStoreItem order);
    void track(const StoreItem& item, const wire::ItemBought& result);

    Inject<AnalyticsController> analytics_;
    Inject<DialogPopupController> dialogs_;
    Inject<ShowStoreOutOfDate> outOfDate_;
    Inject<SocketMetaGameRequestManager> meta_;
    Inject<SoundSystem> sound_;
};

}  // namespace quill
