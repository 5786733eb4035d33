/*
 * Starts the real client on devices that live in memory, with made-up packaged files just large
 * enough for it. Building a WholeClient runs the startup at once; after that time stands still
 * until advance() moves network, tweens, sound and display by whole frames. Tests steer it by
 * sending events, and read its state and log.
 */
#pragma once

#include <string>
#include <vector>

#include "base/FastEventBus.h"
#include "client/controller/StateController.h"
#include "client/controller/StateEvent.h"
#include "client/startup/InitialStartup.h"
#include "client/startup/StartupGame.h"
#include "platform/app/NativeStage.h"
#include "platform/app/Runtime.h"
#include "platform/data/Random.h"
#include "platform/display/Display.h"
#include "platform/display/Texture.h"
#include "platform/files/MemoryFiles.h"
#include "platform/sound/SoundDevice.h"
#include "platform/tween/Clock.h"
#include "platform/tween/Tweener.h"
#include "tests/support/network/MemoryNetwork.h"

namespace test {

/// A sheet of the picture in which all regions are the same.
inline std::string sheetOf(const std::string& picture, const std::vector<std::string>& names) {
    // Every region covers the same 16 by 16 pixels from the corner, which is the size of the
    // picture that packagedFiles() makes.
    std::string sheet = "<Sheet image=\"" + picture + "\">";
    for (const std::string& name : names) {
        sheet += "<Region name=\"" + name + R"(" x="0" y="0" width="16" height="16" )" +
                 R"(frameX="0" frameY="0" frameWidth="16" frameHeight="16"/>)";
    }
    return sheet + "</Sheet>";
}

/// The smallest packaged files with which every screen can be drawn.
inline platform::MemoryFiles packagedFiles() {
    platform::MemoryFiles files;
    // Four bytes for each pixel, 1024 in all, each at its highest value: plain opaque white.
    const std::string picture = platform::encodePng(
        {.width = 16, .height = 16, .pixels = std::string(16 * 16 * 4, '\xFF')});
    const std::pair<std::string, std::vector<std::string>> sheets[] = {
        {"ui-everywhere",
         {"qm_sendMessageButton", "qm_backButton", "qm_confirmWindowConfirm",
          "qm_confirmWindowCancel", "qm_startButtonCircleOrange", "qm_startSignFriends",
          "qm_startNotification", "qm_startGreenNotification"}},
        {"ui-hud", {"qm_hudEndTurnButton", "qm_hud-bottom-center"}},
        {"ui-newgame-live", {"qm_newGameBattle_live"}},
        {"ui-effectIcon", {}},
        {"ui-ingame-packed", {}},
    };
    std::string keys;
    for (const auto& [sheet, names] : sheets) {
        (void)files.write(sheet + ".png", picture);
        (void)files.write(sheet + ".xml", sheetOf(sheet + ".png", names));
        for (const std::string& name : names) {
            // Drops the first three characters for the picture's name: "qm_backButton" is listed
            // as "backButton", with the full name kept as its asset. A new name here needs that
            // prefix too.
            keys += "<Picture name=\"" + name.substr(3) + "\" sheet=\"" + sheet +
                    "\" assetName=\"" + name + R"(" scaleX="0.807" scaleY="0.807"/>)";
        }
    }
    // Must follow the loop above, which gathers the keys for the table of pictures.
    const std::pair<const char*, std::string> contents[] = {
        {"img/background/qm_login_bg.jpg", picture},
        {"img/background/qm_hud_popup.png", picture},
        {"localization/en-US/ui.xml", "<resources/>"},
        {"tables/configuration.xml", "<serverConfig><appVersion>1726</appVersion></serverConfig>"},
        {"tables/pictures.xml", "<List>" + keys + "</List>"},
    };
    for (const auto& [path, data] : contents) (void)files.write(path, data);
    return files;
}

/// All of the client, as the programs start it, on a machine without screen, GPU and sound card.
class WholeClient {
public:
    explicit WholeClient(platform::Network& network, quill::StartupConfig config = {})
        : network_(network),
          startup(
              {stage, runtime, display, clock, tweener, network, *sound, random, packaged, storage,
               cache, [this](std::string_view line) { log += std::string(line) + "\n"; }},
              std::move(config)) {
        startup.execute();
    }

    template <class Class>
    Class& get() {
        return startup.game()->get<Class>();
    }
    // The data takes no part in deducing the type, which comes from the event alone. That is what
    // lets callers pass a braced list, as go() does.
    template <class Data>
    void send(const quill::Event<Data>& event, std::type_identity_t<Data> data = {}) {
        get<quill::FastEventBus>().send(event, data);
    }

    /// Lets time pass, frame by frame.
    void advance(double seconds) {
        constexpr double FRAME = 1.0 / 60;
        // The hundredth of a frame makes up for rounding: without it, sixty steps that add up to a
        // hair less than a second would be followed by one more. A time of 0 draws no frame.
        for (const double end = clock.seconds() + seconds - FRAME / 100; clock.seconds() < end;) {
            // Comes first, so that what the network brings is already seen by this frame's tweens
            // and picture.
            network_.poll();
            tweener.advance(FRAME);
            sound->update(FRAME);
            display.frame(FRAME);
        }
    }

    const std::string& state() { return get<quill::StateController>().state(); }
    void go(const char* state) { send(quill::StateEvent::SWITCH_STATE, {state}); }
    /// Switches to the state and waits until it is displayed.
    void show(const char* state) {
        go(state);
        advance(1);
    }

    std::string log;
    platform::Lifetime life;
    // A fixed start, like the fixed seed below, so that runs can be repeated.
    platform::Clock clock{1'700'000'000'000};
    platform::Tweener tweener{clock};
    platform::Random random{1};
    platform::MemoryStage stage;
    platform::MemoryRuntime runtime;
    std::unique_ptr<platform::SoundDevice> sound = platform::makeSilentSoundDevice();
    platform::MemoryFiles packaged = packagedFiles();
    platform::MemoryFiles storage;
    platform::MemoryFiles cache;
    platform::Display display{stage, {.gpu = false}};

private:
    platform::Network& network_;

public:
    // Declared last, so that it is built after the devices and the log it is given and destroyed
    // before them.
    quill::InitialStartup startup;
};

}  // namespace test
