#pragma once

#include "base/Inject.h"

namespace quill {

class CardRewards;
class CastleRewards;
class CurrencyRewards;
class InviteRewards;
class PackRewards;
class PurchaseRewards;
class ShowEndOfSeasonResults;

/// All features that show rewards of their own: they are there as soon as this is.
struct RewardFeatures {
    Inject<CardRewards> cards;
    Inject<CastleRewards> castles;
    Inject<CurrencyRewards> currencies;
    Inject<InviteRewards> invitations;
    Inject<PackRewards> packs;
    Inject<PurchaseRewards> purchases;
    Inject<ShowEndOfSeasonResults> seasons;
};

}  // namespace quill
