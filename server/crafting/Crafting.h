#pragma once

#include <string>

#include "platform/data/JsonFwd.h"
#include "wire/messages/Cards.h"

namespace platform {
class Clock;
}

namespace quill {
class Card;
}  // namespace quill

namespace server {

class Acts;
class Book;
class CardTable;
class Currencies;
class Decks;
class Versions;
struct Act;

/// Turns points into single cards, and cards back into points.
class Crafting {
public:
    struct Host {
        Book& book;
        Versions& versions;
        Currencies& currencies;
        Decks& decks;
        const platform::Clock& clock;
    };
    Crafting(const Host& host, Acts& acts);

private:
    wire::CardCrafted write(const Act& act, const wire::CraftCard& wish);
    wire::CardDisenchanted scrape(const Act& act, const wire::DisenchantCard& wish);
    wire::CardsCleanedUp cleanUp(const Act& act, const wire::CleanupCards& wish);

    const CardTable& cards() const;
    /// Throws a Refusal unless the player may write it.
    void checkWritable(const std::string& account, const quill::Card& card) const;
    std::int32_t priceToWrite(const quill::Card& card) const;
    std::int32_t priceToScrape(const quill::Card& card, std::int64_t copies) const;

    const Host host_;
};

}  // namespace server
