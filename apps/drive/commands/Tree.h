#pragma once

#include <memory>
#include <string>
#include <string_view>

#include "platform/data/Geometry.h"
#include "platform/data/Result.h"

namespace platform {
class Display;
class DisplayObject;
}  // namespace platform

namespace apps {

/// Everything on the display, one object a line, the inner ones indented: class, name, place and
/// size on the stage, and text. What can't be seen is listed without its content.
std::string listTree(const platform::Display& display);

/// The topmost object in sight that shows exactly this text or has this name; null without one.
std::shared_ptr<platform::DisplayObject> findLabelled(const platform::Display& display,
                                                      std::string_view label);

/// The middle of what can be seen of that object. The error says why no finger reaches it.
platform::Result<platform::Point> findTouchable(const platform::Display& display,
                                                std::string_view label);

/// What a finger at this place touches, innermost first: "Text in Button play in MainView".
std::string describeTouched(const platform::Display& display, platform::Point place);

}  // namespace apps
