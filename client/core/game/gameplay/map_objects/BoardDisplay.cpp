/*
 * Calls `done` before returning; an empty function is skipped, as calling it would throw.
 */
#include "core/game/gameplay/map_objects/BoardDisplay.h"

#include "framework/injector/ClassInfo.h"

namespace client {

INJECTABLE(BoardDisplay)

void BoardDisplay::fastUpdate(std::function<void()> done) {
    if (done) done();
}

}  // namespace client
