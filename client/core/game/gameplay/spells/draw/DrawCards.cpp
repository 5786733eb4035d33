/*
 * Throws std::logic_error when called, whether cards are named or not, and leaves the hand as it
 * was.
 */
#include "core/game/gameplay/spells/draw/DrawCards.h"

#include <stdexcept>

#include "framework/injector/ClassInfo.h"

namespace client {

INJECTABLE(DrawCards)

Chain<> DrawCards::draw(std::string, Action, std::int32_t, std::vector<std::string>,
                        PlayerSpell::Mods) {
    throw std::logic_error("not built yet: DrawCards::draw");
}

}  // namespace client
