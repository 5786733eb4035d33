#pragma once

#include <cstdint>
#include <string_view>

namespace quill {

class Card;
class SpecialEvent;

/// What it costs to write a card, and what scraping it off pays: points, or shards where the server
/// uses those. A shiny twin is a card of its own.
///
/// The client sends the price that its player has confirmed, as "forPrice" of "craftCardCP" and of
/// "disenchantCardCP". Another one than the server reckons is refused as "incorrectPrice", and
/// nothing has changed. It is optional with "craftCardCP".
namespace CardPrices {

/// `category` is the card's own, `event` the special event of the moment, if there is one.
std::int32_t toWrite(const Card& card, std::string_view category, const SpecialEvent* event);

/// Whether players are still paid back for a change of the card. `now` is in seconds since 1970.
bool isRecentlyChanged(const Card& card, std::int32_t bonusDays, double now);

/// For somebody who owns so many copies, of which `worthOwning` are of any use.
struct Owned {
    std::int32_t copies = 0;
    std::int32_t worthOwning = 0;
};
std::int32_t toScrape(const Card& card, Owned owned, std::int32_t bonusDays, double now);

}  // namespace CardPrices

}  // namespace quill
