#pragma once

#include <iosfwd>

#include "apps/drive/commands/Player.h"
#include "apps/drive/commands/Words.h"

namespace apps {

class Client;
class LogTail;

/// All that a command may look at and act upon.
struct Scene {
    platform::OffscreenApplication& application;
    Machine& machine;
    Client& client;
    Player& player;
    LogTail& log;
    std::ostream& out;

    static constexpr double LONGEST_WAIT = 10;  // seconds
    /// The middle of what shows or is named so: a person waits until the screen has changed, too.
    platform::Result<platform::Point> awaitTouchable(std::string_view label) const;
};

}  // namespace apps
