#pragma once

#include <memory>
#include <optional>
#include <string>

#include "platform/display/DisplayObject.h"

namespace platform {

struct FilteredPicture;

struct DisplayObject::Rare {
    std::optional<Rectangle> clip;
    std::shared_ptr<Filter> filter;
    /// Kept for filters that are drawn once.
    std::shared_ptr<FilteredPicture> filtered;
    std::string name;
    std::optional<Matrix> matrix;
    Lifetime life;
};

}  // namespace platform
