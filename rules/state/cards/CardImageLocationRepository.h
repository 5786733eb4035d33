#pragma once

#include <cstdint>
#include <string>
#include <string_view>

#include "base/TextMap.h"

namespace platform {
struct XmlElement;
}

namespace quill {

class Spell;

/// Which picture a card shows, and where it lies in the small card.
class CardImageLocationRepository {
public:
    void loadXml(const platform::XmlElement& table);

    std::string getBySpell(const Spell& card) const;
    /// The card's own name when the table names no other picture.
    std::string getGraphicByName(std::string_view card) const;
    // In design points.
    std::int32_t getOffsetX(std::string_view card) const { return find(card).x; }
    std::int32_t getOffsetY(std::string_view card) const { return find(card).y; }
    double getOffsetScale(std::string_view card) const { return find(card).scale; }

private:
    struct Location {
        std::string location;
        std::int32_t x = 0;
        std::int32_t y = 0;
        double scale = 1;
    };
    const Location& find(std::string_view card) const;

    TextMap<Location> locations_;
};

}  // namespace quill
