/*
 * Answers each of its four checks with std::logic_error, so a caller gets an exception and never a
 * yes or no. The arguments are unnamed and go unread, and the message tells which check was
 * called.
 */
#include "core/game/gameplay/spells/play/AllowSpellStrategy.h"

#include <stdexcept>

#include "framework/injector/ClassInfo.h"

namespace client {

INJECTABLE(AllowSpellStrategy)

bool AllowSpellStrategy::isPassRestrictions(const HandCard&) const {
    throw std::logic_error("not built yet: AllowSpellStrategy::isPassRestrictions");
}

bool AllowSpellStrategy::hasTargets(const HandCard&) const {
    throw std::logic_error("not built yet: AllowSpellStrategy::hasTargets");
}

bool AllowSpellStrategy::hasTargetsByName(std::string_view, std::string_view,
                                          const HandCard&) const {
    throw std::logic_error("not built yet: AllowSpellStrategy::hasTargetsByName");
}

bool AllowSpellStrategy::hasCost(const HandCard&, bool) const {
    throw std::logic_error("not built yet: AllowSpellStrategy::hasCost");
}

}  // namespace client
