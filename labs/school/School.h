#pragma once

#include <spdlog/logger.h>

#include <functional>
#include <memory>
#include <string>
#include <vector>

#include "base/FastEventBus.h"
#include "client/startup/InitialStartup.h"
#include "client/startup/StartupGame.h"
#include "platform/app/NativeStage.h"
#include "platform/app/OffscreenApplication.h"
#include "platform/app/Runtime.h"
#include "platform/data/Random.h"
#include "platform/display/Display.h"
#include "platform/files/DiskFiles.h"
#include "platform/files/MemoryFiles.h"
#include "platform/sound/SoundDevice.h"
#include "platform/tween/Clock.h"
#include "platform/tween/Tweener.h"
#include "server/Server.h"
#include "tests/support/TappedNetwork.h"
#include "tests/support/network/MemoryNetwork.h"

namespace test {

/// The whole game in one process: a player's client with the game's own pictures, and the server.
/// Nothing is drawn, and time passes as fast as both can think.
class School {
public:
    /// `os` is that of the player's device. A seed repeats everything. With an application to draw
    /// for, pictures can be taken.
    School(const char* os, std::uint64_t seed, platform::OffscreenApplication* drawn = nullptr);

    template <class Class>
    Class& get() {
        return client_->game()->get<Class>();
    }
    template <class Data>
    void send(const quill::Event<Data>& event, std::type_identity_t<Data> data = {}) {
        get<quill::FastEventBus>().send(event, data);
    }

    void advance(double seconds);
    /// False when it doesn't hold within so many seconds.
    bool wait(const std::function<bool()>& condition, double longest);
    /// Ends the client and starts it anew, on the same device.
    void restartClient();
    /// The same on another device of the player, which knows nothing of what they have learnt.
    void restartWithoutMemories();
    /// The same on a device that has never seen the game.
    void changeDevice();
    /// For so many seconds nothing reaches the server, nor comes from there.
    void cutLine(double seconds);
    double seconds() const { return clock_.seconds(); }
    platform::MemoryStage& stage() { return stage_; }
    /// Between the client and the server; to be told what to do before time passes.
    TappedNetwork& line() { return line_; }

    platform::Display& display() { return *display_; }

    std::string errors;  // of the client, a line each
    std::function<void()> onFrame;

private:
    /// Nobody may rely on who begins first: each client after the first one builds what must exist
    /// from the start in another order.
    void startClient();
    void endClient();

    /// That of a client. What it had begun ends with it, as when a program ends.
    struct Time {
        explicit Time(std::int64_t date) : clock(date) {}

        platform::Clock clock;
        platform::Tweener tweener{clock};
    };

    const std::string os_;
    platform::Random order_;
    std::vector<const quill::ClassInfo*> selfStarts_;
    platform::Clock clock_{1'798'912'800'000};
    platform::Tweener tweener_{clock_};
    platform::Random random_;
    platform::MemoryNetwork network_;
    TappedNetwork line_{network_};
    platform::MemoryStage ownStage_;
    platform::MemoryRuntime ownRuntime_;
    platform::MemoryStage& stage_;
    platform::MemoryRuntime& runtime_;
    const bool isDrawn_;
    std::unique_ptr<platform::SoundDevice> sound_ = platform::makeSilentSoundDevice();
    platform::DiskFiles packaged_;
    platform::MemoryFiles storage_;
    platform::MemoryFiles cache_;
    spdlog::logger log_{"server"};
    server::Server server_;
    std::unique_ptr<Time> time_;
    std::unique_ptr<platform::Display> display_;
    std::unique_ptr<quill::InitialStartup> client_;
    platform::Lifetime life_;
};

}  // namespace test
