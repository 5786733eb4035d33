#pragma once

#include "apps/drive/commands/Words.h"

namespace apps {

struct Scene;

/// Opens each screen and window that the start screen leads to, and says how long it took from the
/// tap until it was drawn.
platform::Done measureRooms(Scene& scene, const Words& words);

}  // namespace apps
