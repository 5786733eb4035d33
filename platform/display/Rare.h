#pragma once

#include <memory>
#include <optional>
#include <string>

#include "platform/display/DisplayObject.h"

namespace platform {

struct DisplayObject::Rare {
    std::optional<Rectangle> clip;
    std::shared_ptr<Filter> filter;
    std::string name;
};

}  // namespace platform
