/*
 * Throws std::logic_error at the call, whatever the amount, so there is no chain to await.
 */
#include "core/game/gameplay/spells/draw/DiscardCards.h"

#include <stdexcept>

#include "framework/injector/ClassInfo.h"

namespace client {

INJECTABLE(DiscardCards)

Chain<> DiscardCards::discardRandom(std::string, std::int32_t) {
    throw std::logic_error("not built yet: DiscardCards::discardRandom");
}

}  // namespace client
