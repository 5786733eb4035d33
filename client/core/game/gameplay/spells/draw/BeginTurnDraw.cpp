#include "core/game/gameplay/spells/draw/BeginTurnDraw.h"

#include <stdexcept>

namespace client {

INJECTABLE(BeginTurnDraw)

Chain<ActionEnd> BeginTurnDraw::execute(Action) {
    throw std::logic_error("not built yet: BeginTurnDraw::execute");
}

}  // namespace client
