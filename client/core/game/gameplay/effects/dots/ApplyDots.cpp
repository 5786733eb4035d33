#include "core/game/gameplay/effects/dots/ApplyDots.h"

#include <stdexcept>

#include "framework/injector/ClassInfo.h"

namespace client {

INJECTABLE(ApplyDots)

Chain<ActionEnd> ApplyDots::execute(Action) {
    throw std::logic_error("not built yet: ApplyDots::execute");
}

}  // namespace client
