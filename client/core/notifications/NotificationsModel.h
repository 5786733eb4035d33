#pragma once

#include "base/BusListener.h"

namespace wire {
struct PlayerSettings;
}

namespace quill {

class RemoteRequestService;
class User;

/// Whether the server may send the account notifications.
class NotificationsModel : public BusListener {
public:
    void postConstruct();

    bool enabled() const { return enabled_; }
    /// Whether that is the server's word.
    bool loaded() const { return loaded_; }
    void loadSettings(const wire::PlayerSettings& settings);

private:
    void toggle();
    void unload();

    Inject<RemoteRequestService> http_;
    Inject<User> user_;
    bool enabled_ = true;
    bool loaded_ = false;
};

/// Asks for push notifications the first time in a run that the player comes to where they help.
class RequestNotificationsOnStartup : public BusListener {
public:
    void execute();

private:
    bool asked_ = false;
};

}  // namespace quill
