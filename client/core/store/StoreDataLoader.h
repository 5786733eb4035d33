#pragma once

#include <functional>
#include <vector>

#include "base/MultiLoadCallback.h"
#include "client/controller/BusDispatcher.h"
#include "client/core/store/StoreSystemEvent.h"
#include "platform/data/JsonFwd.h"
#include "wire/messages/Store.h"

namespace quill {

class CMSSwitcher;
class DailyDealsModel;
class RequestUserCurrency;
class SocketMetaGameRequestManager;
class SocketService;
class UserCurrencyModel;
class UserHardCurrencyModel;
class UserStoreTrackingModel;

/// Brings in what the shop and the packs show, and tells the bus when all of it is there
/// or can't be had.
class StoreDataLoader : public BusDispatcher {
public:
    void postConstruct();
    /// The event never comes within the call.
    void load();
    /// Asks for the card of the day, unless that has just been done. Without an answer the shop
    /// does without it.
    using Callback = std::function<void(bool success)>;
    void loadDailyDeals(Callback callback = {});

private:
    void loadTracking();
    void loadBalances();
    void fail();
    void onContent();
    void onBalances(const wire::SyncPoints&);
    Chain<> askForDeals();
    void onDeals(const wire::DailyDeals& answer);

    Inject<CMSSwitcher> content_;
    Inject<DailyDealsModel> deals_;
    Inject<RequestUserCurrency> currencies_;
    Inject<SocketMetaGameRequestManager> meta_;
    Inject<SocketService> sockets_;
    Inject<UserCurrencyModel> points_;
    Inject<UserHardCurrencyModel> silver_;
    Inject<UserStoreTrackingModel> tracking_;
    MultiLoadCallback pending_;
    std::vector<Callback> waitingForDeals_;
};

}  // namespace quill
