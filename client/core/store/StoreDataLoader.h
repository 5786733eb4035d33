#pragma once

#include <functional>
#include <vector>

#include "client/controller/BusDispatcher.h"
#include "client/core/store/StoreSystemEvent.h"
#include "wire/messages/Store.h"

namespace quill {

class CMSSwitcher;
class DailyDealsModel;
class SocketMetaGameRequestManager;
class User;
class UserCurrencyModel;
class UserHardCurrencyModel;
class UserStoreTrackingModel;

/// Lets the server tell the player's balances again.
class RequestUserCurrency : public BusDispatcher {
public:
    void execute(std::function<void(bool success)> callback = {});

private:
    Chain<> ask(std::function<void(bool)> callback);

    Inject<SocketMetaGameRequestManager> meta_;
    Inject<User> user_;
};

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
    Chain<> loadAll();
    void fail();
    Chain<> askForDeals();
    void onDeals(const wire::DailyDeals& answer);

    Inject<CMSSwitcher> content_;
    Inject<DailyDealsModel> deals_;
    Inject<RequestUserCurrency> currencies_;
    Inject<SocketMetaGameRequestManager> meta_;
    Inject<UserCurrencyModel> points_;
    Inject<UserHardCurrencyModel> silver_;
    Inject<UserStoreTrackingModel> tracking_;
    platform::Lifetime attempt_;
    std::vector<Callback> waitingForDeals_;
};

}  // namespace quill
