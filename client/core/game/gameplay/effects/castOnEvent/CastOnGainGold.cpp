/*
 * Throws std::logic_error as soon as it is called, whatever the owner and amount, even for 0.
 */
#include "core/game/gameplay/effects/castOnEvent/CastOnGainGold.h"

#include <stdexcept>

#include "framework/injector/ClassInfo.h"

namespace client {

INJECTABLE(CastOnGainGold)

Chain<> CastOnGainGold::activateProcs(std::string, std::int32_t) {
    throw std::logic_error("not built yet: CastOnGainGold::activateProcs");
}

}  // namespace client
