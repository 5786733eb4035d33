#pragma once

#include "platform/data/JsonFwd.h"

namespace lab {

/// Looks for a way to make something out of nothing, by buying, writing, scraping, opening and
/// exchanging in any order and on any day of the content. Prints what it finds; true when there is
/// none.
bool findGreed(const json::object& content);

}  // namespace lab
