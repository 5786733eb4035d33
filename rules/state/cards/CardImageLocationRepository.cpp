/*
 * Chooses a card's picture: the override on the card first, then the location in the table, then
 * the name that was asked for. A card without a row gets the default one, with offsets 0 and scale
 * 1.
 */
#include "rules/state/cards/CardImageLocationRepository.h"

#include "base/ClassInfo.h"
#include "rules/state/cards/Spell.h"

namespace quill {

INJECTABLE(CardImageLocationRepository)

std::string CardImageLocationRepository::getBySpell(const Spell& card) const {
    return card.graphicOverride.empty() ? getGraphicByName(card.name) : card.graphicOverride;
}

std::string CardImageLocationRepository::getGraphicByName(std::string_view card) const {
    const std::string& location = find(card).location;
    return location.empty() ? std::string(card) : location;
}

const CardImageLocation& CardImageLocationRepository::find(std::string_view card) const {
    // Static because a reference to it is returned.
    static const CardImageLocation NONE;
    const CardImageLocation* found = getData(card);
    return found ? *found : NONE;
}

}  // namespace quill
