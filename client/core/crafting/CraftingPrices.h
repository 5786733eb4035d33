#pragma once

#include <cstdint>
#include <string>

#include "client/controller/BusDispatcher.h"

namespace quill {

class Card;
class CardModel;
class GetAnyItemPrice;
class GetCardInfo;
class MetaGameConfig;
class ServerClock;
class SpecialEventModel;
class Spell;
class SpellModel;
class UserCardsModel;

/// What cards cost when they are written, and bring when they are scraped off.
class CraftingPrices : public BusDispatcher {
public:
    static constexpr const char* KIND = "crafting";  // of things that cost points

    void postConstruct();

    /// A card as all tables know it; false when nobody collects it.
    struct Subject {
        explicit operator bool() const { return row && card; }
        const Card* row;
        const Spell* card;
        std::int32_t owned;
    };
    Subject find(const std::string& card, const std::string& version);
    std::int32_t toWrite(const Subject& subject, const std::string& version);
    std::int32_t toScrape(const Subject& subject) const;
    /// Whether players are still paid back for a change of the card.
    bool isRecentlyChanged(const Card& card) const;
    /// The card's name for players, "(shiny)" for a foil.
    std::string titleOf(const std::string& card, const std::string& version) const;

private:
    Inject<CardModel> rows_;
    Inject<GetAnyItemPrice> wares_;
    Inject<GetCardInfo> info_;
    Inject<MetaGameConfig> config_;
    Inject<ServerClock> clock_;
    Inject<SpecialEventModel> events_;
    Inject<SpellModel> spells_;
    Inject<UserCardsModel> cards_;
};

}  // namespace quill
