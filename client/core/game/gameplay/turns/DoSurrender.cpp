#include "core/game/gameplay/turns/DoSurrender.h"

#include <stdexcept>

namespace client {

INJECTABLE(DoSurrender)

Chain<ActionEnd> DoSurrender::execute(Action) {
    throw std::logic_error("not built yet: DoSurrender::execute");
}

}  // namespace client
