#pragma once

#include <string>

#include "platform/data/JsonFwd.h"

namespace platform {
class Clock;
}

namespace quill {
class Card;
class SpecialEvent;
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
    json::object write(const Act& act);
    json::object scrape(const Act& act);
    json::object cleanUp(const Act& act);

    const CardTable& cards() const;
    double now() const;
    /// Throws a Refusal unless the player may write it.
    void checkWritable(const std::string& account, const quill::Card& card) const;
    std::int32_t priceToWrite(const quill::Card& card) const;
    std::int32_t priceToScrape(const quill::Card& card, std::int64_t copies) const;

    const Host host_;
};

}  // namespace server
