#pragma once

#include <cstdint>
#include <functional>

#include "platform/data/Json.h"

namespace quill {

/// How far the player has come. Whoever knows sets how to find out.
struct PlayerFacts {
    std::function<json::object()> get = [] { return json::object(); };  // as each event says it
    std::function<std::int32_t()> getStars = [] { return 0; };
};

}  // namespace quill
