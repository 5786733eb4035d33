/*
 * Runs the game from its startup on against a local server, both in one process and on one
 * simulated clock. The constructor starts the server, opens the game and waits for the start
 * screen; afterwards a test switches states, taps and lets time pass. Time moves only in frame(),
 * which serves the network, the tweens and the display in turn. Storage, cache and server outlive
 * the game object, so it can be closed and opened again as on one device.
 */
#pragma once

#include <algorithm>
#include <memory>
#include <optional>
#include <string>

#include "base/FastEventBus.h"
#include "client/controller/StateController.h"
#include "client/controller/StateEvent.h"
#include "client/controller/States.h"
#include "client/startup/InitialStartup.h"
#include "client/startup/StartupGame.h"
#include "platform/app/NativeStage.h"
#include "platform/app/Runtime.h"
#include "platform/data/Random.h"
#include "platform/display/Container.h"
#include "platform/display/Display.h"
#include "platform/files/DiskFiles.h"
#include "platform/files/MemoryFiles.h"
#include "platform/sound/SoundDevice.h"
#include "platform/text/Text.h"
#include "tests/support/Folder.h"
#include "tests/support/LocalServer.h"
#include "tests/support/Rules.h"
#include "tests/support/SharedPictures.h"
#include "tests/support/network/MemoryNetwork.h"
#include "wire/PayloadKey.h"

namespace test {

/// Whether these very words can be seen in it.
inline bool shows(const platform::DisplayObject& object, const std::string& words) {
    // An invisible group hides its children too, because the search stops here. The words must
    // equal a text object's whole text: "Play" doesn't find "Play now".
    if (!object.visible()) return false;
    if (const auto* text = dynamic_cast<const platform::Text*>(&object))
        return text->text() == words;
    const auto* group = dynamic_cast<const platform::Container*>(&object);
    return group && std::ranges::any_of(group->children(),
                                        [&](const auto& child) { return shows(*child, words); });
}

/// A window that nobody sees, and no GPU either.
class MemoryWindow {
public:
    platform::MemoryStage& stage() { return stage_; }
    platform::MemoryRuntime& runtime() { return runtime_; }

private:
    platform::MemoryStage stage_;
    platform::MemoryRuntime runtime_;
};

/// A new player with the game's own pictures, beside the game's own server.
template <class Window>
class PlayerOn {
public:
    PlayerOn() {
        // The same numbers stand in the client's configuration in open(), so a change here needs
        // one there.
        server.ports = {.api = 1, .game = 2, .meta = 3, .chat = 4, .content = 5};
        // A real file, since without one the server would forget its data at each start.
        server.file = folder.path / "server.db";
        // Packed before the start, because a version is served only from the next start on.
        server.packVersion("v2", platform::writeJson(gameContent()));
        server.start();
        open();
        advance(3);  // behind the title an account is made
        go(quill::States::START_SCREEN);
        // Waits up to 30 seconds more, of simulated time, and goes on as soon as the start screen
        // is reached.
        for (int i = 0; i < 30 && state() != quill::States::START_SCREEN; ++i) advance(1);
    }

    /// Closes the game, and opens it again on the same device.
    void reopen() {
        // The game holds references to the display, so it goes first. The new display is built at
        // the same address, which keeps the member and its later destruction valid, and it begins
        // without anything the old game had put on it.
        startup_.reset();
        std::destroy_at(&display);
        std::construct_at(&display, stage, DISPLAY);
        open();
    }

    template <class Class>
    Class& get() {
        return startup_->game()->get<Class>();
    }
    const std::string& state() { return get<quill::StateController>().state(); }
    // Leaves two seconds for the switch, so a test can look at the new state right after the call.
    void go(const char* state) {
        get<quill::FastEventBus>().send(quill::StateEvent::SWITCH_STATE, {state});
        advance(2);
    }
    void advance(double seconds) {
        // The millisecond taken off absorbs rounding: 0.05 seconds are exactly three frames, and a
        // sum that falls a hair short of the end would otherwise cost a fourth. The loop ends
        // because each frame moves the clock on.
        for (const double end = clock.seconds() + seconds - 1e-3; clock.seconds() < end;) frame();
    }
    void frame() {
        // A fixed step, not the real time passed, so a slow machine sees the same frames as a fast
        // one.
        constexpr double FRAME = 1.0 / 60;
        network.poll();
        tweener.advance(FRAME);
        display.frame(FRAME);
    }
    // Holds the pointer down for three frames and gives the game three more after the release.
    void tap(platform::Point place) {
        stage.send(platform::StageEvent::POINTER_DOWN, {place.x, place.y, true});
        advance(0.05);
        stage.send(platform::StageEvent::POINTER_UP, {place.x, place.y, false});
        advance(0.05);
    }

    // The order of the members matters: the window comes before the stage and the display that use
    // it, and the server after the network, clock and tweener it is built on.
    Folder folder;
    platform::MemoryNetwork network;
    platform::Clock clock{1'700'000'000'000};
    platform::Tweener tweener{clock};
    platform::Random random{1};
    Window window;
    platform::MemoryStage& stage = window.stage();
    std::unique_ptr<platform::SoundDevice> sound = platform::makeSilentSoundDevice();
    platform::DiskFiles packaged{contentFolder().parent_path() / "build/content"};
    platform::MemoryFiles storage;
    platform::MemoryFiles cache;
    platform::Display display{stage, DISPLAY};
    LocalServer server{network, clock, tweener};

private:
    // Only a player on a MemoryWindow goes without a GPU; with another window the display uses
    // one.
    static constexpr platform::DisplayOptions DISPLAY{.gpu = !std::is_same_v<Window, MemoryWindow>};

    void open() {
        startup_.emplace(
            quill::StartupMachine{stage, window.runtime(), display, clock, tweener, network, *sound,
                                  random, packaged, storage, cache, [](std::string_view) {}},
            quill::StartupConfig{.servers = {.host = "127.0.0.1",
                                             .apiPort = 1,
                                             .gamePort = 2,
                                             .metaPort = 3,
                                             .chatPort = 4,
                                             .contentPort = 5},
                                 .settings = {.payloadKey = quill::PAYLOAD_KEY}});
        startup_->execute();
        // Comes after the startup has run, as get() reaches the decoder through the game.
        sharePictures(get<quill::PictureDecoder>());
    }

    // Declared last, so the game is destroyed first, while all that it refers to still exists.
    std::optional<quill::InitialStartup> startup_;
};
using Player = PlayerOn<MemoryWindow>;

}  // namespace test
