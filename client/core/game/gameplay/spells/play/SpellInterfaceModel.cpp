/*
 * Holds just the INJECTABLE line of SpellInterfaceModel, with no method bodies.
 */
#include "core/game/gameplay/spells/play/SpellInterfaceModel.h"

#include "framework/injector/ClassInfo.h"

namespace client {

INJECTABLE(SpellInterfaceModel)

}  // namespace client
