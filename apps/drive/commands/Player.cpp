/*
 * Turns gestures, keys and waiting into stage events and frames of the client. Time passes for the
 * client only in frame(), which wait() and travel() repeat until the machine's clock has gone far
 * enough; taps, drags and keys send their events and then run at least one frame, so that the
 * client can react. With real time a frame also sleeps and records what it cost, otherwise it runs
 * at once.
 */
#include "apps/drive/commands/Player.h"

#include <algorithm>
#include <cctype>
#include <chrono>
#include <thread>

#include "apps/common/Machine.h"
#include "platform/app/OffscreenApplication.h"
#include "platform/data/Seconds.h"

namespace apps {
namespace {

using platform::Point;
using namespace platform::StageEvent;

// In seconds. It is how long a tap presses, and a hundredth of it is the tolerance for rounding;
// the length of a frame itself follows the client's frame rate.
constexpr double FRAME = 1.0 / 60;

// How many bytes a UTF-8 character has, judged by its first byte: 0xC3, which begins "é", lies
// below 0xE0 and gives 2.
std::size_t lengthOfCharacter(unsigned char first) {
    return first < 0x80 ? 1 : first < 0xE0 ? 2 : first < 0xF0 ? 3 : 4;
}

}  // namespace

Player::Player(platform::OffscreenApplication& application, Machine& machine, Time time)
    : application_(application), machine_(machine), time_(time) {}

void Player::frame() {
    // At least 1, so that a frame rate of zero can't divide by zero.
    const double period = 1.0 / std::max(1, application_.runtime().frameRate);
    if (time_ != Time::REAL) {
        // A server on this machine answers within milliseconds; without them its answers would come
        // after the client's patience has run out.
        const std::chrono::milliseconds forServers{time_ == Time::QUICK ? 1 : 0};
        machine_.frame(period, forServers);
        return;
    }
    // If the last frame took longer than its period, this duration is negative and the sleep
    // returns at once.
    std::this_thread::sleep_for(
        std::chrono::duration<double>(lastFrame_ + period - platform::steadySeconds()));
    const double begin = platform::steadySeconds();
    const double worked = platform::workedSeconds();
    // While no command ran, no time passed for the client.
    machine_.frame(std::min(begin - lastFrame_, 2 * period));
    lastFrame_ = begin;
    application_.finish();
    // This includes finish(), but neither the sleep above nor time in which the processor did
    // other work.
    frameTimes_.push_back(1000 * (platform::workedSeconds() - worked));
}

void Player::advance(double seconds) {
    wait([] { return false; }, seconds);
}

// The condition is asked before the clock, so one that comes true in the last frame still counts.
// A wait of 0 seconds runs no frame.
bool Player::wait(const std::function<bool()>& condition, double longest) {
    // The last frame may miss the end by a rounding error.
    const double end = machine_.clock.seconds() + longest - FRAME / 100;
    while (!condition()) {
        if (machine_.clock.seconds() >= end || application_.runtime().exited) return false;
        frame();
    }
    return true;
}

void Player::tap(Point place) { drag(place, place, FRAME); }

void Player::point(const platform::Event<platform::Pointer>& event, Point place, bool pressed) {
    pointer_ = place;
    application_.guard([&] { application_.stage().send(event, {place.x, place.y, pressed}); });
}

void Player::travel(Point to, double seconds, bool pressed) {
    // A copy, because point() moves pointer_ on in each round.
    const Point from = pointer_;
    const double begin = machine_.clock.seconds();
    for (double part = 0; part < 1 && !application_.runtime().exited;) {
        frame();
        // The share of the way done by now. 0.05 seconds at 60 frames a second give about 0.34,
        // 0.67 and 1; without the tolerance, rounding could leave the third just short of 1 and
        // cost a fourth frame.
        part = std::min(1.0, (machine_.clock.seconds() - begin + FRAME / 100) / seconds);
        if (from == to) continue;
        point(POINTER_MOVED, {from.x + (to.x - from.x) * part, from.y + (to.y - from.y) * part},
              pressed);
    }
}

void Player::drag(Point from, Point to, double seconds) {
    point(POINTER_MOVED, from, false);
    point(POINTER_DOWN, from, true);
    travel(to, seconds, true);
    // Taken before the event goes out, so that work done by its listeners counts as time since the
    // lifting.
    lifted_ = platform::steadySeconds();
    point(POINTER_UP, to, false);
    frame();
}

void Player::move(Point place, double seconds) { travel(place, seconds, false); }

void Player::rightClick(Point place) {
    point(POINTER_MOVED, place, false);
    point(RIGHT_CLICK, place, false);
    frame();
}

void Player::wheel(Point place, double delta) {
    application_.guard([&] { application_.stage().send(WHEEL, {place.x, place.y, delta}); });
    frame();
}

void Player::press(int keyCode) {
    application_.guard([&] {
        if (application_.stage().pressKey({.code = keyCode})) application_.runtime().exit();
        application_.stage().send(KEY_UP, {.code = keyCode});
    });
    frame();
}

void Player::type(const std::string& text) {
    for (std::size_t i = 0; i < text.size();) {
        // substr() stops at the end of the text, so a character that is cut off there can't lead
        // beyond it.
        const std::string character = text.substr(i, lengthOfCharacter(text[i]));
        i += character.size();
        const unsigned char first = character[0];
        const int code = std::isalnum(first) ? std::toupper(first) : platform::KeyCode::OTHER;
        application_.guard([&] {
            auto& stage = application_.stage();
            stage.pressKey({.code = code});
            stage.send(TEXT_TYPED, {character});
            stage.send(KEY_UP, {.code = code});
        });
    }
    frame();
}

void Player::closeWindow() {
    application_.guard([&] { application_.stage().send(CLOSE_REQUESTED); });
    application_.runtime().exit();
}

}  // namespace apps
