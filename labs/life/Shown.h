#pragma once

#include <cstdint>
#include <map>
#include <string>

namespace lab {

class Villager;

/// What the client shows of its player, named as in the truth.
std::map<std::string, std::int64_t> shownBy(Villager& client);

}  // namespace lab
