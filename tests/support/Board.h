/*
 * Starts the whole client offscreen, loads a match and leaves only the world on the stage, ready
 * for tests that look at the board or act on it. The constructor does this in a fixed order:
 * start-up, pictures, player, content, match, view. Afterwards a test adds pieces, moves time with
 * advance or frame, and reaches any class of the client through get. Clock and random seed have
 * fixed starting values, so runs can be repeated.
 */
#pragma once

#include <memory>
#include <string>

#include "base/FastEventBus.h"
#include "client/controller/Layers.h"
#include "client/core/board/WorldDisplay.h"
#include "client/framework/identity/Auth.h"
#include "client/startup/InitialStartup.h"
#include "client/startup/StartupGame.h"
#include "platform/app/OffscreenApplication.h"
#include "platform/data/Random.h"
#include "platform/display/Display.h"
#include "platform/files/DiskFiles.h"
#include "platform/files/MemoryFiles.h"
#include "platform/sound/SoundDevice.h"
#include "platform/tween/Clock.h"
#include "platform/tween/Tweener.h"
#include "rules/state/content/CMSModel.h"
#include "rules/state/match/MatchDataSet.h"
#include "tests/support/Rules.h"
#include "tests/support/SharedPictures.h"
#include "tests/support/network/MemoryNetwork.h"

namespace test {

/// All of the client with the game's own pictures, in the middle of a match: Ann, on side 1, plays
/// Ben. Nothing but the board is on the screen.
class Board {
public:
    explicit Board(int width = 1136, int height = 640, const std::string& os = quill::OS_ANDROID)
        : application(width, height),
          display(application.stage(), {.mouse = os == quill::OS_PC}),
          startup({application.stage(), application.runtime(), display, clock, tweener, network,
                   *sound, random, packaged, storage, cache, [](std::string_view) {}},
                  {.os = os}) {
        // Has to come first, since get asks the game that the start-up builds.
        startup.execute();
        sharePictures(get<quill::PictureDecoder>());
        advance(2);
        // Ann must be known as the player before the match is loaded, so that the client can tell
        // her side from Ben's.
        get<quill::Auth>().saveId("ann");
        get<quill::CMSModel>().set("1", std::make_shared<const json::object>(gameContent()));
        // Announces the version that was just set. The content has to be in the model by then,
        // because listeners may read it at once.
        get<quill::FastEventBus>().send(quill::CMSVersionEvent::LOADED, {"1"});
        loadMatch();
        auto& screen = get<quill::MainView>();
        // Removes whatever the start-up has put on the main view, then adds the world alone.
        screen.removeChildren();
        screen.addChild(get<quill::WorldDisplay>().view());
        advance(1);
    }

    template <class Class>
    Class& get() {
        return startup.game()->get<Class>();
    }

    /// Lets time pass, frame by frame, without drawing.
    void advance(double seconds) {
        // The millisecond taken off absorbs rounding: 60 frames of 1/60 may add up to a hair under
        // one second, and would otherwise be followed by a 61st. The loop ends only because the
        // tweener moves the clock.
        for (const double end = clock.seconds() + seconds - 1e-3; clock.seconds() < end;) frame();
    }
    void frame() {
        constexpr double FRAME = 1.0 / 60;
        // Tweens move first, so the display's frame sees the positions of the same moment.
        tweener.advance(FRAME);
        display.frame(FRAME);
    }

    quill::Piece unit(const std::string& name, const std::string& owner, std::int32_t x,
                      std::int32_t y) {
        return put(get<quill::UnitFactory>().create(name, name, owner, {x, y}));
    }
    quill::Piece building(const std::string& name, const std::string& owner, std::int32_t x,
                          std::int32_t y) {
        return put(get<quill::BuildingFactory>().make(name, name, owner, {x, y}));
    }
    // A piece needs both calls: the first puts it into the match of the rules, the second passes
    // it to the client's side. Use this for pieces made by hand, too.
    quill::Piece put(const quill::Piece& piece) {
        match().addObject(piece);
        get<quill::ChangeCombatObjects>().addInstance(piece);
        return piece;
    }
    void loadMatch(const json::object& record = matchRecord(),
                   const json::object& state = matchState()) {
        get<quill::ChangeCombatObjects>().loadNewMatch(quill::MatchDataSet::read(record, state));
    }
    quill::MatchModel& match() { return get<quill::MatchModel>(); }
    // Needs a loaded match, which the constructor provides.
    quill::MatchData& state() { return *match().matchData(); }

    // Members are built in this order and destroyed in reverse. The start-up takes references to
    // nearly all the others, so it must stay last.
    platform::OffscreenApplication application;
    platform::Clock clock{1'700'000'000'000};
    platform::Tweener tweener{clock};
    platform::Random random{1};
    platform::MemoryNetwork network;
    std::unique_ptr<platform::SoundDevice> sound = platform::makeSilentSoundDevice();
    platform::DiskFiles packaged{contentFolder().parent_path() / "build/content"};
    platform::MemoryFiles storage;
    platform::MemoryFiles cache;
    platform::Display display;
    quill::InitialStartup startup;
};

}  // namespace test
