#include "core/game/gameplay/turns/CurrentTurnPlaying.h"

#include <stdexcept>

#include "framework/injector/ClassInfo.h"

namespace client {

INJECTABLE(CurrentTurnPlaying)

std::string CurrentTurnPlaying::get() const {
    throw std::logic_error("not built yet: CurrentTurnPlaying::get");
}

}  // namespace client
