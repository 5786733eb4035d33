/*
 * Measures how quickly rooms open. For each entry of the table it taps its way in, waits until the
 * client shows the room, prints the times and goes back, since the next entry's taps begin on the
 * start screen again. The frame times that the player collects are cleared before each tap and
 * read once the room is there. The first room that can't be entered or left ends the measurement
 * with an error.
 */
#include "apps/drive/commands/Rooms.h"

#include <fmt/format.h>

#include <algorithm>
#include <initializer_list>
#include <ostream>
#include <string>

#include "apps/common/Client.h"
#include "apps/common/Machine.h"
#include "apps/drive/commands/Scene.h"
#include "platform/app/NativeStage.h"
#include "platform/app/OffscreenApplication.h"
#include "platform/data/Seconds.h"

namespace apps {
namespace {

using platform::Done;
using platform::done;
using platform::Error;

// Seconds.
constexpr double LONGEST = 0.1;       // until a room is drawn, the server's answer aside
constexpr double TIME_TO_LOOK = 0.5;  // before the next tap

/// What it is called, and what is tapped on the way there from the start screen; nothing for one
/// that isn't open to everybody.
struct Room {
    // Both show() and shows() of the client take this name, and the printed line begins with it.
    const char* name;
    std::initializer_list<const char*> taps;
};

const Room ROOMS[] = {
    {"new_game_", {"Battle"}},
    {"new_game_", {"Practice"}},
    {"ReplaysPopup", {"Replays"}},
    {"draft_main", {}},
    {"my_cards", {"My Cards"}},
    {"QuestLogView", {"Quests"}},
    {"FriendManagerPopup", {"Friends"}},
    {"open_packs", {"Open Packs"}},
    {"store_main", {"Shop"}},
    {"NewsPopup", {"News"}},
    {"OptionsWindow", {"Options"}},
    {"CreditsWindow", {"Options", "Credits"}},
    {"PromoCodeWindow", {"Options", "Enter a Code"}},
    {"account_management", {}},
};

/// The moment of the last tap.
platform::Result<double> enter(Scene& scene, const Room& room) {
    // No tap leads here, so the client is sent there directly, and the time begins before that
    // call because the call itself may do much of the work.
    if (room.taps.size() == 0) {
        scene.player.takeFrameTimes();
        const double begin = platform::steadySeconds();
        scene.application.guard([&] { scene.client.show(room.name); });
        // Short, but longer than the tolerance in wait(), so a frame runs and there is a frame
        // time to read later.
        scene.player.advance(0.001);
        return begin;
    }
    for (const char* label : room.taps) {
        const auto place = scene.awaitTouchable(label);
        if (!place) return place.error();
        // Cleared before each tap, so only frames since the last one remain: for the credits,
        // those of opening the options are dropped.
        scene.player.takeFrameTimes();
        scene.player.tap(*place);
    }
    return scene.player.lifted();
}

/// How long the room took since the finger was lifted, and for how much of that an answer was to
/// come.
struct Opening {
    double seconds;
    double server;
};

// The condition also keeps the time, as it is asked once before each frame. A span counts for the
// server if an answer was awaited at its start. With checks 16, 33 and 50 ms after the lifting and
// an answer awaited only at the first, 17 of the 50 ms are the server's.
platform::Result<Opening> awaitRoom(Scene& scene, const char* name, double begin) {
    double last = begin;
    double server = 0;
    bool waited = false;
    const bool opened = scene.player.wait(
        [&] {
            const double time = platform::steadySeconds();
            if (waited) server += time - last;
            last = time;
            waited = scene.client.waitsForServer();
            return scene.client.shows(name);
        },
        Scene::LONGEST_WAIT);
    if (!opened) return Error{fmt::format("{} never came", name)};
    return Opening{last - begin, server};
}

Done leave(Scene& scene, const Room& room) {
    // One Escape for each tap, so two for the credits, and one for a room without taps.
    for (std::size_t i = 0; i < std::max<std::size_t>(room.taps.size(), 1); ++i) {
        scene.player.press(platform::KeyCode::ESCAPE);
        scene.player.advance(TIME_TO_LOOK);
    }
    const auto isBack = [&] {
        // A window can lie over the start screen while that is still the state, so the room itself
        // must be gone too.
        return scene.client.shows("start_screen") && !scene.client.shows(room.name);
    };
    if (scene.player.wait(isBack, Scene::LONGEST_WAIT)) return done();
    return Error{fmt::format("there was no way back from {}", room.name)};
}

}  // namespace

Done measureRooms(Scene& scene, const Words&) {
    // The player records frame times only in real time, and the maximum below needs at least one.
    if (!scene.player.takesTime()) return Error{"this is only measured with --real"};
    if (!scene.client.shows("start_screen")) return Error{"this begins on the start screen"};
    for (const Room& room : ROOMS) {
        const auto begin = enter(scene, room);
        if (!begin) return begin.error();
        const auto opening = awaitRoom(scene, room.name, *begin);
        if (!opening) return opening.error();
        const double longest = std::ranges::max(scene.player.takeFrameTimes());
        // 180 ms with 90 of them for the server leave 90, which is in time. Being late only marks
        // the line; it is no error.
        const bool isLate = opening->seconds - opening->server > LONGEST;
        scene.out << fmt::format(
            "{:<20}{:4.0f} ms, {:3.0f} of them for the server; longest frame {:.0f}{}\n", room.name,
            1000 * opening->seconds, 1000 * opening->server, longest, isLate ? "; too late" : "");
        if (const Done left = leave(scene, room); !left) return left;
    }
    return done();
}

}  // namespace apps
