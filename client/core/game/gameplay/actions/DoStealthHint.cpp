#include "core/game/gameplay/actions/DoStealthHint.h"

#include <stdexcept>

namespace client {

INJECTABLE(DoStealthHint)

Chain<ActionEnd> DoStealthHint::execute(Action) {
    throw std::logic_error("not built yet: DoStealthHint::execute");
}

}  // namespace client
