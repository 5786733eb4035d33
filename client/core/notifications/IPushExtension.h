#pragma once

#include <functional>
#include <string>

namespace quill {

struct PushOptions {
    std::string senderId;
    // Packaged files for the notifications that the system shows.
    std::string sound;
    std::string icon;
    bool vibrate = false;
};

/// What the system's push service tells.
struct PushListener {
    std::function<void(const std::string& token)> registered;
    /// `opened`: the player opened the application through the notification.
    std::function<void(const std::string& info, bool opened)> received;
    std::function<void(const std::string& text)> failed;
};

/// The push notifications of the system.
class IPushExtension {
public:
    virtual ~IPushExtension() = default;

    /// False when the system has none; then nothing else is asked of it.
    virtual bool create(const PushOptions& options, PushListener listener) = 0;
    /// The device's token comes later.
    virtual void registerDevice() = 0;
    /// Whether the system shows notifications while the application runs.
    virtual void showWhileRunning(bool show) = 0;
    /// Removes those that are shown.
    virtual void cancelNotifications() = 0;
};

/// For systems without push notifications, such as desktops.
class NoPushExtension : public IPushExtension {
public:
    bool create(const PushOptions&, PushListener) override { return false; }
    void registerDevice() override {}
    void showWhileRunning(bool) override {}
    void cancelNotifications() override {}
};

}  // namespace quill
