#pragma once

#include <memory>
#include <string>

namespace apps {

struct Machine;

/// The game's client as the programs see it.
class Client {
public:
    virtual ~Client() = default;

    /// Shows the screen of that name; an unknown one is an error.
    virtual void show(const std::string& state) = 0;
    /// Asks for the match against the computer that the content calls so, as a lesson or a puzzle.
    virtual void play(const std::string& scenario) = 0;
    /// Takes all lessons as won until the next start, and shows the start screen. False as long as
    /// the player's data aren't there: ask again then.
    virtual bool graduate() = 0;

    // What the driver asks about.
    virtual std::string state() const = 0;
    virtual std::string sockets() const = 0;  // "game authenticated, chat closed"
    /// Whether that screen or window is open and drawn.
    virtual bool shows(const std::string& room) const = 0;
    virtual bool waitsForServer() const = 0;
};

std::unique_ptr<Client> makeClient(Machine& machine);

}  // namespace apps
