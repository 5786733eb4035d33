#pragma once

#include "platform/display/DisplayObject.h"

namespace platform {

/// Both scales, for what keeps its shape.
inline constexpr Property<DisplayObject> SCALE{"scale",
                                               [](const DisplayObject& o) { return o.scaleX(); },
                                               [](DisplayObject& o, double v) { o.setScale(v); }};

}  // namespace platform
