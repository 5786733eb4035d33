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
};

}  // namespace apps
