/*
 * Throws std::logic_error from each method, with a message that names it. No argument is read and
 * no cache is filled or cleared. The exception also reaches those who build on this class:
 * SpellAreaTargetStrategy::get asks getTargetInfo before anything else, so it ends there too.
 */
#include "core/game/gameplay/spells/targetting/SpellTargetStrategy.h"

#include <stdexcept>

#include "framework/injector/ClassInfo.h"

namespace client {

INJECTABLE(SpellTargetStrategy)

SpellTargetInfo SpellTargetStrategy::getTargetInfo(std::string_view) const {
    throw std::logic_error("not built yet: SpellTargetStrategy::getTargetInfo");
}

Pieces SpellTargetStrategy::getSpellTargets(std::string_view, const HandCard&,
                                            std::string_view) const {
    throw std::logic_error("not built yet: SpellTargetStrategy::getSpellTargets");
}

bool SpellTargetStrategy::canBeSpellTarget(std::string_view, const HandCard&, const Piece&,
                                           std::string_view) const {
    throw std::logic_error("not built yet: SpellTargetStrategy::canBeSpellTarget");
}

// The tile comes by value and the info as a pointer that may be null, as null is its default.
bool SpellTargetStrategy::canBeSpellAreaTarget(std::string_view, Tile, std::string_view,
                                               const SpellTargetInfo*) const {
    throw std::logic_error("not built yet: SpellTargetStrategy::canBeSpellAreaTarget");
}

void SpellTargetStrategy::cacheRallyPoints(std::string_view, std::string_view) {
    throw std::logic_error("not built yet: SpellTargetStrategy::cacheRallyPoints");
}

void SpellTargetStrategy::clearRallyCache() {
    throw std::logic_error("not built yet: SpellTargetStrategy::clearRallyCache");
}

// Static in the header, so it can be called without an instance and has no access to injected
// members.
bool SpellTargetStrategy::isInstantPlayUnit(const SpellTargetInfo&) {
    throw std::logic_error("not built yet: SpellTargetStrategy::isInstantPlayUnit");
}

}  // namespace client
