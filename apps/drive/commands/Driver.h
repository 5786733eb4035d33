#pragma once

#include <iosfwd>
#include <string>

#include "apps/drive/commands/Player.h"
#include "platform/data/Result.h"

namespace apps {

class Client;
class LogTail;

/// Understands what a script or a person at a terminal writes, one command a line, and prints what
/// happened.
class Driver {
public:
    Driver(platform::OffscreenApplication& application, Machine& machine, Client& client,
           Player::Time time, LogTail& log, std::ostream& out);

    /// Carries out one line. The error says why that failed; one that the client threw meanwhile
    /// counts too.
    platform::Done carryOut(const std::string& line);

    /// Carries out all lines and says whether that succeeded. An error is printed with its line and
    /// ends the script, but not what a person types.
    bool play(std::istream& script, const std::string& name, bool person);

    static std::string help();

private:
    platform::OffscreenApplication& application_;
    Machine& machine_;
    Client& client_;
    Player player_;
    LogTail& log_;
    std::ostream& out_;
};

}  // namespace apps
