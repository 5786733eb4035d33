#include "client/views/hand/HudCardTouchManager.h"

#include <utility>

#include "platform/tween/Clock.h"

namespace quill {

HudCardTouchManager::HudCardTouchManager(platform::Container& cards, platform::Clock& clock)
    : cards_(cards), clock_(clock) {
    cards.events().listen(platform::TOUCH, life_, this, &HudCardTouchManager::onTouch);
}

HudCardTouchManager::Item HudCardTouchManager::cardOf(const platform::Touch& touch) const {
    auto* object = touch.target.get();
    while (object && object->parent() != &cards_) object = object->parent();
    return object ? object->shared_from_this() : nullptr;
}

void HudCardTouchManager::onTouch(const platform::TouchEvent& event) {
    // The window was left in the middle of it.
    if (event.touches.empty() && std::exchange(touched_, nullptr)) send(TOUCH_TAKEN_BACK);
    const platform::Touch* touch = event.on(cards_);
    const ItemTouch now{touch ? cardOf(*touch) : nullptr, touch ? touch->stage : platform::Point{}};
    const bool hovers = touch && touch->phase == platform::TouchPhase::HOVER;
    if (hovered_ && (!touch || (hovers && hovered_ != now.item))) leave(now.stage);
    if (!touch) return;
    if (touch->phase == platform::TouchPhase::BEGAN) {
        touched_ = now.item;
        touchTime_ = clock_.elapsed();
        send(ScrollerEvent::TOUCH_BEGIN, now);
    } else if (touch->phase == platform::TouchPhase::ENDED) {
        end(now);
    } else if (hovers) {
        hovered_ = now.item;
        send(ScrollerEvent::MOUSE_HOVER, now);
    }
}

void HudCardTouchManager::end(const ItemTouch& touch) {
    constexpr std::int32_t LONGEST_SELECTION = 500;
    const Item begun = std::exchange(touched_, nullptr);
    send(ScrollerEvent::TOUCH_END, ItemTouch{begun, touch.stage});
    if (!begun || begun != touch.item) return;
    if (clock_.elapsed() - touchTime_ <= LONGEST_SELECTION) send(ScrollerEvent::SELECT, touch);
}

void HudCardTouchManager::leave(platform::Point stage) {
    send(ScrollerEvent::MOUSE_OUT, ItemTouch{std::exchange(hovered_, nullptr), stage});
}

}  // namespace quill
