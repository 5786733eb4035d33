#pragma once

#include "platform/data/JsonFwd.h"

namespace lab {

/// Prints what playing is worth: how far players come who play more or less every day for a year,
/// and win half of their matches. `players` are as many of each kind.
void showEconomy(const json::object& content, int players, int days);

}  // namespace lab
