#pragma once

#include <memory>

#include "platform/data/Geometry.h"
#include "platform/events/Event.h"

namespace platform {
class DisplayObject;
}

namespace quill {

struct ItemTouch {
    std::shared_ptr<platform::DisplayObject> item;  // may be none
    platform::Point stage;
};

/// What lists tell of their items.
namespace ScrollerEvent {
/// A short touch that didn't travel.
inline constexpr platform::Event<ItemTouch> SELECT{"ScrollerEvent.SELECT"};
inline constexpr platform::Event<ItemTouch> TOUCH_BEGIN{"ScrollerEvent.TOUCH_BEGIN"};
/// Without an item when the finger has travelled.
inline constexpr platform::Event<ItemTouch> TOUCH_END{"ScrollerEvent.TOUCH_END"};
/// A finger has rested on the item for a moment, or the mouse where the list wants that.
inline constexpr platform::Event<ItemTouch> HELD{"ScrollerEvent.HELD"};
inline constexpr platform::Event<ItemTouch> HOLD_OVER{"ScrollerEvent.HOLD_OVER"};
/// Anywhere on the window; with the item under the mouse.
inline constexpr platform::Event<ItemTouch> RIGHT_CLICK{"ScrollerEvent.RIGHT_CLICK"};
inline constexpr platform::Event<ItemTouch> MOUSE_OVER{"ScrollerEvent.MOUSE_OVER"};
inline constexpr platform::Event<ItemTouch> MOUSE_HOVER{"ScrollerEvent.MOUSE_HOVER"};
inline constexpr platform::Event<ItemTouch> MOUSE_OUT{"ScrollerEvent.MOUSE_OUT"};
}  // namespace ScrollerEvent

}  // namespace quill
