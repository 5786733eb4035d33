#pragma once

#include <functional>
#include <string>

#include "base/BusListener.h"

namespace platform {
class Runtime;
}

namespace quill {

namespace UpdateEvent {
/// The player wants the new client; the data is where it can be downloaded.
inline constexpr platform::Event<std::string> UPDATE{"UpdateEvent.UPDATE"};
}  // namespace UpdateEvent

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

/// Hands over to the launcher of a desktop installation, which replaces this client, and ends the
/// application.
class AppUpdateSystem : public BusListener {
public:
    /// The launcher finds the new client by itself.
    void execute(const std::string& url);

private:
    Inject<IClientLauncher> launcher_;
    Inject<platform::Runtime> runtime_;
    bool started_ = false;
};

/// Starts the update when the player asks for it, for builds that ask.
class UpdateApp : public BusListener {
public:
    void postConstruct();

private:
    void onUpdate(const std::string& url) { system_->execute(url); }

    Inject<AppUpdateSystem> system_;
};

}  // namespace quill
