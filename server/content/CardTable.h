#pragma once

#include <deque>
#include <map>
#include <memory>
#include <string>
#include <string_view>
#include <utility>
#include <vector>

#include "base/Listed.h"
#include "base/TextMap.h"
#include "economy/Card.h"
#include "platform/data/JsonFwd.h"
#include "rules/state/cards/Spell.h"

namespace server {

/// How many cards are of use: the row of the content table "MetaGameConfig".
struct CardLimits : quill::Listed<CardLimits> {
    std::int32_t deckSizeMinimum = 40;   // also the most
    std::int32_t sealedDeckMinSize = 0;  // of a tournament's, also the most
    std::int32_t individualSpellLimit = 0;
    std::int32_t cardSellStackThreshold = 0;
    std::int32_t cardChangeBonusDays = 0;
    std::int32_t maxDeckSlots = 0;
};
BOOST_DESCRIBE_STRUCT(CardLimits, (),
                      (deckSizeMinimum, sealedDeckMinSize, individualSpellLimit,
                       cardSellStackThreshold, cardChangeBonusDays, maxDeckSlots))

/// The cards of a content version, each with its shiny twin.
class CardTable {
public:
    explicit CardTable(const json::object& tables);

    // Null for an unknown name.
    const quill::Spell* spell(std::string_view name) const;
    /// Null also for what nobody can collect.
    const quill::Card* card(std::string_view name) const;
    /// The cards of a set, or of all sets together for "", that are so rare, in the order of the
    /// content. Cards without a set come in no pack.
    const std::vector<std::string>& pool(std::string_view set, std::string_view category) const;
    const CardLimits& limits() const { return limits_; }

private:
    quill::TextMap<std::shared_ptr<const quill::Spell>> spells_;  // by the plain name
    std::deque<quill::Card> cards_;
    quill::TextMap<const quill::Card*> byName_;
    std::map<std::pair<std::string, std::string>, std::vector<std::string>, std::less<>> pools_;
    CardLimits limits_;
};

/// The shiny twin of a card.
std::string shiny(std::string_view name);

}  // namespace server
