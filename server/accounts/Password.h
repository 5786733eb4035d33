#pragma once

#include <cstdint>
#include <string>
#include <string_view>

namespace server {

/// How much work it is to try one password, for us as for a thief: each step of `memory` doubles
/// both time and memory, `rounds` multiply the time. These take about a tenth of a second.
struct PasswordCost {
    int memory = 14;  // 16 MiB
    int rounds = 3;
};

/// A salted hash that tells its own cost, so that the cost may change.
std::string hashPassword(std::string_view password, PasswordCost cost);
/// An empty password never matches.
bool matchesPassword(std::string_view password, std::string_view hash);
/// The same for one that a player has typed. Some were once pasted together with the end of their
/// line, of which a blank was kept that nobody knows of.
bool matchesTyped(const std::string& password, std::string_view hash);

}  // namespace server
