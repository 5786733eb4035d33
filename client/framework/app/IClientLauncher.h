#pragma once

#include <functional>
#include <string>

namespace quill {

/// The scripts of a desktop installation that put a new client in the place of the running one.
class IClientLauncher {
public:
    virtual ~IClientLauncher() = default;

    /// Runs the shell command in the folder of the installation and calls back when it has ended or
    /// complained. False when no process can be started.
    virtual bool run(const std::string& command, std::function<void()> ended) = 0;
    /// Opens a file of the installation as the system would; false when it can't.
    virtual bool open(const std::string& file) = 0;
};

/// For clients that are installed and updated by the system's own packages.
class NoClientLauncher : public IClientLauncher {
public:
    bool run(const std::string&, std::function<void()>) override { return false; }
    bool open(const std::string&) override { return false; }
};

}  // namespace quill
