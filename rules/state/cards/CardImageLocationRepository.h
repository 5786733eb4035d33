#pragma once

#include <cstdint>
#include <string>
#include <string_view>

#include "base/PackagedTable.h"

namespace quill {

class Spell;

/// The picture of a card, and where it lies in the small card.
struct CardImageLocation {
    static constexpr const char* ELEMENT = "Card";

    std::string name;
    std::string location;
    std::int32_t x = 0;
    std::int32_t y = 0;
    double scale = 1;
};
BOOST_DESCRIBE_STRUCT(CardImageLocation, (), (name, location, x, y, scale))

/// The packaged table of the pictures of cards.
class CardImageLocationRepository : PackagedTable<CardImageLocation> {
public:
    void loadXml(const platform::XmlElement& table) { load(table); }

    std::string getBySpell(const Spell& card) const;
    /// The card's own name when the table names no other picture.
    std::string getGraphicByName(std::string_view card) const;
    // In design points.
    std::int32_t getOffsetX(std::string_view card) const { return find(card).x; }
    std::int32_t getOffsetY(std::string_view card) const { return find(card).y; }
    double getOffsetScale(std::string_view card) const { return find(card).scale; }

private:
    const CardImageLocation& find(std::string_view card) const;
};

}  // namespace quill
