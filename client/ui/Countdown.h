#pragma once

#include <functional>
#include <string>

#include "client/ui/Panel.h"

namespace platform {
class Clock;
}

namespace quill {

/// Words about a time that runs out, written anew each second. Their middle is their place.
class Countdown : public Panel {
public:
    using Words = std::function<std::string(double seconds)>;

    Countdown(const TextStyle& style, Words words) : style_(style), words_(std::move(words)) {}
    void postConstruct();

    /// Counts down from now on, and calls once when the time is up.
    void start(double seconds, Click over = {});

private:
    void tick();

    Inject<platform::Clock> clock_;
    TextStyle style_;
    Words words_;
    Click over_;
    double end_ = 0;  // in seconds since the start of the client
    std::shared_ptr<platform::Text> text_;
};

}  // namespace quill
