#pragma once

#include "base/Inject.h"

namespace quill {

class CastleEarnedPopupController;
class HCPopupController;
class InviteRewards;
class NewCardsViewController;
class NewPackViewController;
class PurchaseRewards;
class ShardsPopupController;
class ShowEndOfSeasonResults;
class UserHardCurrencyModel;
class UserShardsModel;

/// All features that show rewards of their own: they are there as soon as this is.
struct RewardFeatures {
    Inject<CastleEarnedPopupController> castles;
    Inject<HCPopupController> silver;
    Inject<InviteRewards> invitations;
    Inject<NewCardsViewController> cards;
    Inject<NewPackViewController> packs;
    Inject<PurchaseRewards> purchases;  // and with them card points
    Inject<ShardsPopupController> shards;
    Inject<ShowEndOfSeasonResults> seasons;
    // The balances hear with the login what there is, and never again if it doesn't change.
    Inject<UserHardCurrencyModel> silverBalance;
    Inject<UserShardsModel> shardsBalance;
};

}  // namespace quill
