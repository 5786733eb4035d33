#pragma once

#include <cstdint>
#include <memory>

#include "client/ui/list/BaseCustomList.h"
#include "platform/display/Container.h"
#include "platform/display/Touch.h"

namespace platform {
class Clock;
}

namespace quill {

/// Tells what fingers and mouse do with the cards that lie in a container, in the words of lists.
/// Here a touch may travel and still select.
class HudCardTouchManager : public platform::EventDispatcher {
public:
    /// In place of its end: nothing comes of the touch.
    static constexpr platform::Event<> TOUCH_TAKEN_BACK{"HudCardTouchManager.TOUCH_TAKEN_BACK"};

    HudCardTouchManager(platform::Container& cards, platform::Clock& clock);

private:
    using Item = std::shared_ptr<platform::DisplayObject>;

    void onTouch(const platform::TouchEvent& event);
    void end(const ItemTouch& touch);
    void leave(platform::Point stage);
    Item cardOf(const platform::Touch& touch) const;

    platform::Container& cards_;
    platform::Clock& clock_;
    Item touched_;
    std::int32_t touchTime_ = 0;  // milliseconds
    Item hovered_;
    platform::Lifetime life_;
};

}  // namespace quill
