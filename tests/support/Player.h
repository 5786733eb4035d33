#pragma once

#include <memory>

#include "base/FastEventBus.h"
#include "client/controller/StateController.h"
#include "client/controller/StateEvent.h"
#include "client/controller/States.h"
#include "client/startup/InitialStartup.h"
#include "client/startup/StartupGame.h"
#include "platform/app/NativeStage.h"
#include "platform/app/Runtime.h"
#include "platform/data/Random.h"
#include "platform/display/Display.h"
#include "platform/files/DiskFiles.h"
#include "platform/files/MemoryFiles.h"
#include "platform/net/MemoryNetwork.h"
#include "platform/sound/SoundDevice.h"
#include "tests/support/Folder.h"
#include "tests/support/LocalServer.h"
#include "tests/support/Rules.h"

namespace test {

/// A new player with the game's own pictures, beside the game's own server.
class Player {
public:
    Player() {
        server.ports = {.api = 1, .game = 2, .meta = 3, .chat = 4, .content = 5};
        server.file = folder.path / "server.db";
        server.packVersion("v2", platform::writeJson(gameContent()));
        server.start();
        startup.execute();
        for (int i = 0; i < 30 && state() != quill::States::START_SCREEN; ++i) advance(1);
    }

    template <class Class>
    Class& get() {
        return startup.game()->get<Class>();
    }
    const std::string& state() { return get<quill::StateController>().state(); }
    void go(const char* state) {
        get<quill::FastEventBus>().send(quill::StateEvent::SWITCH_STATE, {state});
        advance(2);
    }
    void advance(double seconds) {
        constexpr double FRAME = 1.0 / 60;
        for (const double end = clock.seconds() + seconds - 1e-3; clock.seconds() < end;) {
            network.poll();
            tweener.advance(FRAME);
            display.frame(FRAME);
        }
    }
    void tap(platform::Point place) {
        stage.send(platform::StageEvent::POINTER_DOWN, {place.x, place.y, true});
        advance(0.05);
        stage.send(platform::StageEvent::POINTER_UP, {place.x, place.y, false});
        advance(0.05);
    }

    Folder folder;
    platform::MemoryNetwork network;
    platform::Clock clock{1'700'000'000'000};
    platform::Tweener tweener{clock};
    platform::Random random{1};
    platform::MemoryStage stage;
    platform::MemoryRuntime runtime;
    std::unique_ptr<platform::SoundDevice> sound = platform::makeSilentSoundDevice();
    platform::DiskFiles packaged{contentFolder().parent_path() / "build/content"};
    platform::MemoryFiles storage;
    platform::MemoryFiles cache;
    platform::Display display{stage, {.gpu = false}};
    LocalServer server{network, clock, tweener};
    quill::InitialStartup startup{{stage, runtime, display, clock, tweener, network, *sound, random,
                                   packaged, storage, cache, [](std::string_view) {}},
                                  {.servers = {.host = "127.0.0.1",
                                               .apiPort = 1,
                                               .gamePort = 2,
                                               .metaPort = 3,
                                               .chatPort = 4,
                                               .contentPort = 5}}};
};

}  // namespace test
