#pragma once

#include <cstdint>
#include <memory>
#include <unordered_map>

#include "base/Inject.h"
#include "platform/events/Lifetime.h"

namespace platform {
class DisplayObject;
class Tweener;
}  // namespace platform

namespace quill {

/// Numbers display objects, from 0, and finds them again as long as they live.
class IdService {
public:
    void postConstruct();

    std::int32_t assign(const std::shared_ptr<platform::DisplayObject>& object);
    std::shared_ptr<platform::DisplayObject> get(std::int32_t id) const;

private:
    void purge();

    Inject<platform::Tweener> tweener_;
    platform::Lifetime life_;
    std::int32_t next_ = 0;
    std::unordered_map<std::int32_t, std::weak_ptr<platform::DisplayObject>> objects_;
};

}  // namespace quill
