#pragma once

#include "base/BusListener.h"
#include "base/MultiLoadCallback.h"
#include "client/core/store/StoreSystemEvent.h"
#include "platform/data/JsonFwd.h"

namespace quill {

class CMSSwitcher;
class RequestUserCurrency;
class SocketService;
class UserCurrencyModel;
class UserHardCurrencyModel;
class UserStoreTrackingModel;

/// Brings in what the shop and the packs show, and tells the bus when all of it is there.
class StoreDataLoader : public BusListener {
public:
    void postConstruct();
    /// The event never comes within the call.
    void load();

private:
    void loadTracking();
    void loadBalances();
    void onContent();
    void onBalances(const platform::Message&);

    Inject<CMSSwitcher> content_;
    Inject<RequestUserCurrency> currencies_;
    Inject<SocketService> sockets_;
    Inject<UserCurrencyModel> points_;
    Inject<UserHardCurrencyModel> silver_;
    Inject<UserStoreTrackingModel> tracking_;
    MultiLoadCallback pending_;
};

}  // namespace quill
