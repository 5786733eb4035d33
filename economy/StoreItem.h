#pragma once

#include "base/Listed.h"

namespace quill {

/// Something that the shop sells: one row of the content table "Store".
class StoreItem : public Listed<StoreItem> {
public:
    void load(const json::object& row) override;

    // Seconds since 1970; 0 without a date.
    std::uint32_t getStartsTime() const { return startsTime_; }
    std::uint32_t getEndsTime() const { return endsTime_; }
    /// Only a row with both dates has a time of its own.
    bool isInSeason(double now) const;
    bool hasFilter(std::string_view filter) const;

    // What one of it costs. Of a bundle of campaigns the player pays for those that are still
    // locked.
    double getSoftPrice(std::int32_t unlockedCampaigns = 0) const;
    double getHardPrice(std::int32_t unlockedCampaigns = 0) const;

    /// Whether it is offered to players of that rank.
    bool isForRank(std::int32_t rank) const {
        return rank >= minBadgeLevel && (exactBadgeLevel == 0 || rank == exactBadgeLevel);
    }

    std::string name;
    std::int32_t ordinal = 0;
    std::string type;  // one of StoreType, or another for packs
    std::int32_t minVersion = 0;
    std::int32_t maxVersion = 0;
    std::string filters;
    double price = 0;       // in card points
    double hard_price = 0;  // in silver, which then is the only price
    bool visible = false;
    std::string value;
    std::string img;
    std::string displayGroup;
    std::string ribbonText;
    std::int32_t quantityPerUser = 0;
    bool production = false;
    double minPlayTimeHours = 0;
    std::int32_t count = 0;
    bool allowQuantity = false;
    std::int32_t expireTime = 0;
    std::int32_t exactBadgeLevel = 0;
    std::int32_t minBadgeLevel = 0;
    bool devOnly = false;
    bool isTimedDeal = false;
    bool showQuantityFlag = false;
    bool onePerDay = false;
    std::string startDate;
    std::string endDate;
    std::string prereq;
    bool linkToEventPopup = false;

private:
    double shareToPay(std::int32_t unlockedCampaigns) const;

    std::uint32_t startsTime_ = 0;
    std::uint32_t endsTime_ = 0;
};
BOOST_DESCRIBE_STRUCT(StoreItem, (),
                      (name, ordinal, type, minVersion, maxVersion, filters, price, hard_price,
                       visible, value, img, displayGroup, ribbonText, quantityPerUser, production,
                       minPlayTimeHours, count, allowQuantity, expireTime, exactBadgeLevel,
                       minBadgeLevel, devOnly, isTimedDeal, showQuantityFlag, onePerDay, startDate,
                       endDate, prereq, linkToEventPopup))

/// A card in a deck or set that the shop sells: one row of the content table "CardBundleItem".
class CardBundleItem : public Listed<CardBundleItem> {
public:
    std::string name;
    std::string bundle_name;  // the `value` of what is for sale
    std::string item;
    std::int32_t quantity = 0;
    bool notInDeck = false;
    bool deckOnly = false;
};
BOOST_DESCRIBE_STRUCT(CardBundleItem, (), (name, bundle_name, item, quantity, notInDeck, deckOnly))

namespace StoreType {
inline constexpr std::string_view DAILY_DEAL = "daily_deal";  // the row's name, too
inline constexpr std::string_view TIMED_DEAL = "__timed_deal";
inline constexpr std::string_view CAMPAIGNS = "campaigns";
inline constexpr std::string_view DECK_SLOT = "deckSlot";
inline constexpr std::string_view CASTLE = "castle";
inline constexpr std::string_view DECK = "deck";
inline constexpr std::string_view COMPLETE_SET = "completeSet";
inline constexpr std::string_view TOURNAMENT = "tournament";
inline constexpr std::string_view POINTS = "cp";
inline constexpr std::string_view BOOST = "boost";
}  // namespace StoreType

/// Nobody buys more of a thing at once.
inline constexpr std::int32_t MOST_AT_ONCE = 99;

}  // namespace quill
