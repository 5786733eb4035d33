/*
 * Both ways of adding to a group throw std::logic_error and leave the group as it was, so a caller
 * gets an exception and no card is queued.
 */
#include "core/game/gameplay/spells/automatic/EventSpellsActivateGroup.h"

#include <stdexcept>

namespace client {

INJECTABLE(EventSpellsActivateGroup)

void EventSpellsActivateGroup::add(std::string_view, std::string_view, double, const Piece&,
                                   const Piece&) {
    throw std::logic_error("not built yet: EventSpellsActivateGroup::add");
}

void EventSpellsActivateGroup::addFromEffectList(std::string_view, const std::vector<std::string>&,
                                                 const Piece&, const Piece&, double) {
    throw std::logic_error("not built yet: EventSpellsActivateGroup::addFromEffectList");
}

}  // namespace client
