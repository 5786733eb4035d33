#pragma once

#include <functional>
#include <string>
#include <utility>
#include <vector>

#include "platform/data/Geometry.h"
#include "platform/events/Event.h"

namespace platform {
class OffscreenApplication;
struct Pointer;
}  // namespace platform

namespace apps {

struct Machine;

/// Plays the client as a person does: with a finger, with keys, and in time, which passes as fast
/// as the client can compute it or as fast as it does outside.
class Player {
public:
    enum class Time {
        REAL,    // passes as outside
        QUICK,   // as fast as possible, with a moment for servers to answer
        SEALED,  // as fast as possible: nothing outside of this process takes part
    };

    Player(platform::OffscreenApplication& application, Machine& machine, Time time);

    /// Whether time passes as outside.
    bool takesTime() const { return time_ == Time::REAL; }
    /// Lets so much time pass; less when the client ends itself.
    void advance(double seconds);
    /// Lets time pass until the condition holds; false when it doesn't within `longest` seconds.
    bool wait(const std::function<bool()>& condition, double longest);

    void tap(platform::Point place);
    void drag(platform::Point from, platform::Point to, double seconds);
    /// Leads the mouse there from where it is, with no button held.
    void move(platform::Point place, double seconds);
    /// When the finger was last lifted, in steadySeconds().
    double lifted() const { return lifted_; }
    void rightClick(platform::Point place);
    void wheel(platform::Point place, double delta);
    void press(int keyCode);
    void type(const std::string& text);
    void closeWindow();

    /// What each frame since the last call has cost, in milliseconds of one processor. That of
    /// drawing is among it where the environment has LP_NUM_THREADS=0.
    std::vector<double> takeFrameTimes() { return std::exchange(frameTimes_, {}); }

private:
    void frame();
    void point(const platform::Event<platform::Pointer>& event, platform::Point place,
               bool pressed);
    /// Lets so much time pass, and tells in each frame where the pointer is by then.
    void travel(platform::Point to, double seconds, bool pressed);

    platform::OffscreenApplication& application_;
    Machine& machine_;
    Time time_;
    platform::Point pointer_;
    double lastFrame_ = 0;
    double lifted_ = 0;
    std::vector<double> frameTimes_;
};

}  // namespace apps
