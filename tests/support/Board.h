#pragma once

#include <memory>
#include <string>

#include "controller/bus/FastEventBus.h"
#include "controller/view/Layers.h"
#include "core/cms/CMSModel.h"
#include "core/game/match/MatchDataSet.h"
#include "framework/app/identity/Auth.h"
#include "framework/app/startup/InitialStartup.h"
#include "framework/app/startup/StartupGame.h"
#include "platform/app/OffscreenApplication.h"
#include "platform/data/Random.h"
#include "platform/display/Display.h"
#include "platform/files/DiskFiles.h"
#include "platform/files/MemoryFiles.h"
#include "platform/net/MemoryNetwork.h"
#include "platform/sound/SoundDevice.h"
#include "platform/tween/Clock.h"
#include "platform/tween/Tweener.h"
#include "tests/support/Rules.h"
#include "worldDisplay/WorldDisplay.h"

namespace test {

/// All of the client with the game's own pictures, in the middle of a match: Ann, on side 1, plays
/// Ben. Nothing but the board is on the screen.
class Board {
public:
    explicit Board(int width = 1136, int height = 640)
        : application(width, height),
          display(application.stage(), {}),
          startup({application.stage(), application.runtime(), display, clock, tweener, network,
                   *sound, random, packaged, storage, cache, [](std::string_view) {}},
                  {}) {
        startup.execute();
        advance(2);
        get<client::Auth>().saveId("ann");
        get<client::CMSModel>().set("1", std::make_shared<const json::object>(gameContent()));
        get<client::FastEventBus>().send(client::CMSVersionEvent::LOADED, {"1"});
        loadMatch();
        auto& screen = get<client::MainView>();
        screen.removeChildren();
        screen.addChild(get<client::WorldDisplay>().view());
        advance(1);
    }

    template <class Class>
    Class& get() {
        return startup.game()->get<Class>();
    }

    /// Lets time pass, frame by frame, without drawing.
    void advance(double seconds) {
        for (const double end = clock.seconds() + seconds - 1e-3; clock.seconds() < end;) frame();
    }
    void frame() {
        constexpr double FRAME = 1.0 / 60;
        tweener.advance(FRAME);
        display.frame(FRAME);
    }

    client::Piece unit(const std::string& name, const std::string& owner, std::int32_t x,
                       std::int32_t y) {
        const std::string id = client::UnitFactory::getNextId(state());
        return put(get<client::UnitFactory>().create(name, name, owner, x, y, *match().current(),
                                                     state(), id));
    }
    client::Piece building(const std::string& name, const std::string& owner, std::int32_t x,
                           std::int32_t y) {
        return put(get<client::BuildingFactory>().make(name, name, owner, {x, y},
                                                       *match().current(), state()));
    }
    client::Piece put(const client::Piece& piece) {
        match().addObject(piece);
        get<client::ChangeCombatObjects>().addInstance(piece);
        return piece;
    }
    void loadMatch(const json::object& record = matchRecord(),
                   const json::object& state = matchState()) {
        auto match = std::make_shared<client::Match>();
        match->load(record);
        auto data = std::make_shared<client::MatchData>();
        data->load(state);
        client::MatchDataSet set(match->id);
        set.setData(match, data);
        get<client::ChangeCombatObjects>().loadNewMatch(set);
    }
    client::MatchModel& match() { return get<client::MatchModel>(); }
    client::MatchData& state() { return *match().matchData(); }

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
    client::InitialStartup startup;
};

}  // namespace test
