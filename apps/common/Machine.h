#pragma once

#include <chrono>
#include <memory>

#include "apps/common/Settings.h"
#include "platform/data/Random.h"
#include "platform/display/Display.h"
#include "platform/files/Files.h"
#include "platform/net/Network.h"
#include "platform/sound/SoundDevice.h"
#include "platform/tween/Clock.h"
#include "platform/tween/Tweener.h"

namespace platform {
class Application;
}

namespace apps {

/// The parts of a machine that differ between playing, driving and testing.
struct Devices {
    std::unique_ptr<platform::Network> network;
    std::unique_ptr<platform::SoundDevice> sound;
    std::unique_ptr<platform::Files> packaged;
    std::unique_ptr<platform::Files> storage;
    std::unique_ptr<platform::Files> cache;
};

/// Everything that one client needs of a machine.
struct Machine {
    Machine(platform::Application& system, Settings chosen, Devices given, std::uint64_t seed);

    platform::Application& application;
    Settings settings;
    Devices devices;
    platform::Random random;
    platform::Clock clock;
    platform::Tweener tweener{clock};
    platform::Display display;

    /// Sets the client's date and time zone to those of the machine.
    void readDate();
    /// Moves everything on by one frame and shows it. Waits up to `patience` for the network.
    void frame(double seconds, std::chrono::milliseconds patience = {});
};

}  // namespace apps
