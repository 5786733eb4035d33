#pragma once

#include "base/BusListener.h"
#include "platform/data/JsonFwd.h"
#include "wire/messages/Store.h"

namespace quill {

class CPPopupController;
class HCPopupController;
class ShardsPopupController;
class ShowRewardsFromServer;
class SocketService;
class UserCurrencyModel;
class UserHardCurrencyModel;
class UserShardsModel;

/// Shows the player what the server pays them, and keeps their balances as it tells them.
class CurrencyRewards : public BusListener {
public:
    void postConstruct();

private:
    void onBalances(const wire::SyncPoints& balances);

    Inject<CPPopupController> cardPoints_;
    Inject<HCPopupController> silver_;
    Inject<ShardsPopupController> shards_;
    Inject<ShowRewardsFromServer> rewards_;
    Inject<SocketService> sockets_;
    Inject<UserCurrencyModel> pointsBalance_;
    Inject<UserHardCurrencyModel> silverBalance_;
    Inject<UserShardsModel> shardsBalance_;
};

}  // namespace quill
