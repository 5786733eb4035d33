/*
 * Moves one client's network, tweens, sound and display on together, frame by frame. frame()
 * doesn't read the system's date, so a caller that wants to follow it calls readDate() as well.
 */
#include "apps/common/Machine.h"

#include <ctime>

#include "platform/app/Application.h"

namespace apps {

// The display asks the member settings, because chosen is moved from by then; this relies on
// settings being declared before display.
Machine::Machine(platform::Application& system, Settings chosen, Devices given, std::uint64_t seed)
    : application(system),
      settings(std::move(chosen)),
      devices(std::move(given)),
      random(seed),
      display(system.stage(), {.mouse = settings.os == "pc"}) {
    readDate();
}

void Machine::readDate() {
    using namespace std::chrono;
    const auto now = system_clock::now();
    clock.setWallTime(duration_cast<milliseconds>(now.time_since_epoch()).count());
    const std::time_t date = system_clock::to_time_t(now);
    std::tm local{};
    localtime_r(&date, &local);
    // tm_gmtoff counts seconds east of UTC, the clock takes minutes the other way round: two hours
    // east is 7200 and becomes -120.
    clock.setTimeZoneOffset(static_cast<int>(-local.tm_gmtoff / 60));
}

void Machine::frame(double seconds, std::chrono::milliseconds patience) {
    // Each step on its own: an error in one of them doesn't cost the others their frame.
    application.guard([&] { devices.network->poll(patience); });
    // The tweener moves the clock and is asked again for what is left until the goal is reached;
    // the millionth of a second allows for rounding.
    const double goal = clock.seconds() + seconds;
    while (clock.seconds() < goal - 1e-6) {
        application.guard([&] { tweener.advance(goal - clock.seconds()); });
    }
    application.guard([&] { devices.sound->update(seconds); });
    application.guard([&] { display.frame(seconds); });
    application.guard([&] {
        if (display.render()) application.present();
    });
}

}  // namespace apps
