#pragma once

#include <cstdint>
#include <optional>
#include <string>

#include "client/controller/BusDispatcher.h"

namespace quill {

class Card;
class CardModel;
class DeckCopyLimitStrategy;
class GetCardInfo;
class MetaGameConfig;
class RanksModel;
class ServerClock;
class ServerConfigData;
class SpecialEventModel;
class Spell;
class SpellModel;
class UserCardsModel;

/// What cards cost when they are written and bring when they are scraped off, and which of them
/// can't be.
class CraftingRules : public BusDispatcher {
public:
    /// Whether anybody collects the card; for any other, all answers are empty.
    bool isCollected(const std::string& card, const std::string& version) {
        return bool(find(card, version));
    }
    /// In which currency; else it is card points.
    bool usesShards() const;
    std::int32_t getCraftPrice(const std::string& card, const std::string& version);
    std::int32_t getSellPrice(const std::string& card, const std::string& version);
    /// Whether players are still paid back for a change of the card.
    bool isRecentlyChanged(const Card& card) const;

    /// What the two buttons below a card show. One that looks disabled still tells why.
    struct Buttons {
        std::int32_t craftPrice = 0;
        std::int32_t sellPrice = 0;
        bool canCraft = false;
        bool canDisenchant = false;
        bool showsDisenchant = true;
    };
    std::optional<Buttons> getButtons(const std::string& card, const std::string& version);

    struct Refusal {
        std::string text;
        std::string title = {};
    };
    std::optional<Refusal> whyNotCraft(const std::string& card, const std::string& version);
    std::optional<Refusal> whyNotDisenchant(const std::string& card, const std::string& version);

    /// The card's name for players, "(shiny)" for a foil.
    std::string getTitle(const std::string& card, const std::string& version) const;

private:
    /// A card as all tables know it.
    struct Subject {
        explicit operator bool() const { return row && card; }
        const Card* row;
        const Spell* card;
        std::int32_t owned;
    };
    Subject find(const std::string& card, const std::string& version);
    std::int32_t craftPrice(const Subject& subject, const std::string& version);
    std::int32_t sellPrice(const Subject& subject) const;
    bool lacksBaseCard(const Card& card) const;
    bool isReleased(const Card& card) const;
    std::string otherWay(const Subject& subject, const std::string& version);

    Inject<CardModel> rows_;
    Inject<DeckCopyLimitStrategy> limits_;
    Inject<GetCardInfo> info_;
    Inject<MetaGameConfig> config_;
    Inject<RanksModel> ranks_;
    Inject<ServerClock> clock_;
    Inject<ServerConfigData> server_;
    Inject<SpecialEventModel> events_;
    Inject<SpellModel> spells_;
    Inject<UserCardsModel> cards_;
};

}  // namespace quill
