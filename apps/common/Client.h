#pragma once

#include <memory>
#include <string>

namespace apps {

struct Machine;

/// The game's client as the programs see it.
class Client {
public:
    virtual ~Client() = default;

    /// Once a frame, after the time has moved on and before the display is drawn.
    virtual void frame(double seconds) = 0;

    /// Shows the screen of that name; an unknown one is an error.
    virtual void show(const std::string& state) = 0;

    // What the driver asks about.
    virtual std::string state() const = 0;
    virtual std::string sockets() const = 0;  // "game authenticated, chat closed"
};

std::unique_ptr<Client> makeClient(Machine& machine);

}  // namespace apps
