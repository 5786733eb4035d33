#include "core/game/gameplay/spells/automatic/ActivateEventSpells.h"

#include <stdexcept>

#include "framework/injector/ClassInfo.h"

namespace client {

INJECTABLE(ActivateEventSpells)

CastGroup ActivateEventSpells::getGroup() {
    throw std::logic_error("not built yet: ActivateEventSpells::getGroup");
}

Chain<> ActivateEventSpells::executeAndRelease(CastGroup, bool) {
    throw std::logic_error("not built yet: ActivateEventSpells::executeAndRelease");
}

}  // namespace client
