#pragma once

#include "platform/display/DisplayObject.h"

namespace quill {

/// 0 for an object as it is, 1 for one in full white, with all that lies inside: for flashes; -1 is
/// black. It takes the place of any other filter.
double brightness(const platform::DisplayObject& object);
void setBrightness(platform::DisplayObject& object, double brightness);

inline constexpr platform::Property<platform::DisplayObject> BRIGHTNESS{"brightness", brightness,
                                                                        setBrightness};

}  // namespace quill
