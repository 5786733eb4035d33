/*
 * Hands out ascending numbers for display objects and looks them up again. The map holds weak
 * pointers, so a number doesn't keep its object alive, and a timer clears out dead entries every
 * 300 seconds.
 */
#include "client/framework/display/IdService.h"

#include "platform/display/DisplayObject.h"
#include "platform/tween/Tweener.h"

namespace quill {

INJECTABLE(IdService)

void IdService::postConstruct() {
    constexpr double PURGE_SECONDS = 300;
    tweener_->after(PURGE_SECONDS, life_, this, &IdService::purge);
}

std::int32_t IdService::assign(const std::shared_ptr<platform::DisplayObject>& object) {
    objects_[next_] = object;
    return next_++;
}

std::shared_ptr<platform::DisplayObject> IdService::get(std::int32_t id) const {
    const auto found = objects_.find(id);
    // Null for an unknown number, and for an object that is gone but not yet purged.
    return found == objects_.end() ? nullptr : found->second.lock();
}

void IdService::purge() {
    std::erase_if(objects_, [](const auto& entry) { return entry.second.expired(); });
    // Sets the timer for the next round.
    postConstruct();
}

}  // namespace quill
