#pragma once

#include <cstdint>
#include <optional>

#include "base/BusListener.h"

namespace platform {
class Clock;
class NativeStage;
}  // namespace platform

namespace quill {

/// Announces a new session at the start, and when the player comes back after a long time.
class SessionTracker : public BusListener {
public:
    void postConstruct();

private:
    void onActivate();
    void onDeactivate();
    void announce();
    std::int64_t now() const;  // milliseconds since the start
    bool isLately(std::optional<std::int64_t> time) const;

    Inject<platform::Clock> clock_;
    Inject<platform::NativeStage> stage_;
    std::optional<std::int64_t> deactivated_;
    std::optional<std::int64_t> announced_;
};

}  // namespace quill
