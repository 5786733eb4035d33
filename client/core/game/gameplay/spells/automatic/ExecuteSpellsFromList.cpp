/*
 * Throws std::logic_error at the call itself, not at co_await, since the body is no coroutine.
 */
#include "core/game/gameplay/spells/automatic/ExecuteSpellsFromList.h"

#include <stdexcept>

#include "framework/injector/ClassInfo.h"

namespace client {

INJECTABLE(ExecuteSpellsFromList)

Chain<> ExecuteSpellsFromList::execute(std::string, Piece, std::vector<std::string>) {
    throw std::logic_error("not built yet: ExecuteSpellsFromList::execute");
}

}  // namespace client
