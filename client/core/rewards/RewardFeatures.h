#pragma once

#include "base/Inject.h"

namespace quill {

class CardRewards;
class CastleRewards;
class CurrencyRewards;
class InviteRewards;
class PackRewards;
class PurchaseRewards;
class SeasonRewards;

/// All features that show rewards of their own: they are there as soon as this is.
struct RewardFeatures {
    Inject<CardRewards> cards;
    Inject<CastleRewards> castles;
    Inject<CurrencyRewards> currencies;
    Inject<InviteRewards> invitations;
    Inject<PackRewards> packs;
    Inject<PurchaseRewards> purchases;
    Inject<SeasonRewards> seasons;
};

}  // namespace quill
