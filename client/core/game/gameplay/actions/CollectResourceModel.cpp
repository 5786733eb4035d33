/*
 * execute is no coroutine, so its std::logic_error comes at the call itself, not when a chain is
 * awaited.
 */
#include "core/game/gameplay/actions/CollectResourceModel.h"

#include <stdexcept>

namespace client {

INJECTABLE(CollectResourceModel)

Chain<ActionEnd> CollectResourceModel::execute(Action) {
    throw std::logic_error("not built yet: CollectResourceModel::execute");
}

}  // namespace client
