#pragma once

#include <functional>
#include <string>
#include <string_view>
#include <vector>

#include "client/framework/config/BuildSettings.h"
#include "client/framework/config/Config.h"
#include "client/framework/config/ServerAddresses.h"

namespace platform {
class Clock;
class Display;
class Files;
class NativeStage;
class Network;
class Random;
class Runtime;
class SoundDevice;
class Tweener;
}  // namespace platform

namespace quill {

class App;
using Configuration = std::function<void(App&)>;
/// The modules that only some builds have.
std::vector<Configuration> ownConfigurations();

/// What kind of build is started.
struct StartupConfig {
    bool pc() const { return os == OS_PC; }
    /// Those whose screen the splash fills.
    bool isDevice() const { return os == OS_ANDROID || os == OS_AMAZON; }

    std::string os = OS_ANDROID;
    std::string serverEnv = "game";
    std::string localStoragePrefix = "com.quillmarch.game";
    std::string authPrefix;
    bool isBeta = false;
    bool isLocal = false;
    bool isMac = false;
    bool isWindows = false;
    bool isSteam = false;
    bool constrainedSplash = false;
    bool hasSize = false;      // the window keeps the one that it was given
    bool hasMode = false;      // the same for the full screen, or none
    bool usesThreads = false;  // time passes as outside, so pictures can be decoded beside the game
    ServerAddresses servers;
    BuildSettings settings;
    std::vector<Configuration> configs = ownConfigurations();  // before those of all builds
};

/// The machine on which the client runs. All of it outlives the client.
struct StartupMachine {
    platform::NativeStage& stage;
    platform::Runtime& runtime;
    platform::Display& display;
    platform::Clock& clock;
    platform::Tweener& tweener;
    platform::Network& network;
    platform::SoundDevice& sound;
    platform::Random& random;
    platform::Files& packaged;
    platform::Files& storage;
    platform::Files& cache;
    std::function<void(std::string_view line)> trace;
};

}  // namespace quill
