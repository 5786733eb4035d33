#pragma once

#include <span>
#include <string>
#include <string_view>

#include "apps/drive/commands/Words.h"

namespace apps {

struct Scene;

struct Command {
    std::string_view name;
    std::string_view usage;  // what follows the name
    std::string_view effect;
    std::size_t least;  // how many words must follow, and may
    std::size_t most;
    platform::Done (*run)(Scene&, const Words&);
    bool afterTheEnd = false;  // whether it makes sense when the client has ended
};

std::span<const Command> commands();

}  // namespace apps
