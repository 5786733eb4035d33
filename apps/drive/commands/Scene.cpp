/*
 * Repeats the search after each frame until it succeeds or the wait ends, then returns the last
 * search's place or error.
 */
#include "apps/drive/commands/Scene.h"

#include "apps/common/Machine.h"
#include "apps/drive/commands/Tree.h"

namespace apps {

platform::Result<platform::Point> Scene::awaitTouchable(std::string_view label) const {
    auto place = findTouchable(machine.display, label);
    player.wait([&] { return bool(place = findTouchable(machine.display, label)); }, LONGEST_WAIT);
    return place;
}

}  // namespace apps
