#pragma once

#include <optional>

#include "client/core/crafting/CraftingPrices.h"

namespace quill {

class RanksModel;
class ServerConfigData;
enum class Currency;

/// Which cards can be written and scraped off, and for how much.
class CraftingRules : public BusDispatcher {
public:
    /// What the player is told of a card. One that can't be had still has its price.
    struct Deal {
        bool isOpen() const { return refusal.empty(); }

        std::string title;
        std::int32_t price = 0;
        std::string refusal = {};  // why not
        std::string refusalTitle = {};
    };
    // None for a card that nobody collects.
    std::optional<Deal> toCraft(const std::string& card, const std::string& version);
    std::optional<Deal> toDisenchant(const std::string& card, const std::string& version);
    /// Whether single copies of the card may be scraped off at all.
    bool showsDisenchant(const std::string& card, const std::string& version);
    /// In which currency one pays, and is paid; else it is card points.
    bool usesShards() const;
    Currency currency() const;

private:
    using Subject = CraftingPrices::Subject;
    void refuseToCraft(Deal& deal, const Subject& subject, const std::string& version);
    std::string whyNotDisenchant(const Subject& subject) const;
    bool lacksBaseCard(const Card& card) const;
    std::string otherWay(const Subject& subject, const std::string& version);

    Inject<CraftingPrices> prices_;
    Inject<MetaGameConfig> config_;
    Inject<RanksModel> ranks_;
    Inject<ServerClock> clock_;
    Inject<ServerConfigData> server_;
    Inject<UserCardsModel> cards_;
};

}  // namespace quill
