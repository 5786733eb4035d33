#pragma once

#include "platform/data/Json.h"

namespace lab {

/// The game's own content, with the events and offers of the year 2023 and the three after it.
json::object yearContent();

}  // namespace lab
