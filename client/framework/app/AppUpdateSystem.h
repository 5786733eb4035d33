#pragma once

#include <string>

#include "base/BusListener.h"

namespace platform {
class Runtime;
}

namespace quill {

class IClientLauncher;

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
