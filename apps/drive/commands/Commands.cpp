/*
 * The commands that a script can use, and the table that names them. Each function gets the scene
 * and the words after the command's name, acts through the scene's player, client or application,
 * writes its answer to scene.out and returns an error when it can't do its work. Word counts stand
 * in the table and must be checked before run is called, as the functions index their words
 * unchecked. Those that change the client or the stage directly do so inside guard().
 */
#include "apps/drive/commands/Commands.h"

#include <fmt/format.h>

#include <algorithm>
#include <filesystem>
#include <fstream>
#include <ostream>

#include "apps/common/Client.h"
#include "apps/common/Machine.h"
#include "apps/drive/commands/Conditions.h"
#include "apps/drive/commands/LogTail.h"
#include "apps/drive/commands/Rooms.h"
#include "apps/drive/commands/Scene.h"
#include "apps/drive/commands/Tree.h"
#include "platform/app/OffscreenApplication.h"

namespace apps {
namespace {

using platform::Done;
using platform::done;
using platform::Error;
using platform::Point;

constexpr double DRAG_TIME = 0.25;

/// The numbers that the words name; the rest of them stay 0.
struct Numbers {
    // Five is the most that is needed, X Y X Y SECONDS for drag. The constructor doesn't check the
    // count, so a command that passes more words needs a longer array.
    double values[5] = {};
    Done read = done();

    explicit Numbers(const Words& words) {
        for (std::size_t i = 0; i < words.size(); ++i) {
            const auto number = toNumber(words[i]);
            // One bad word is enough to make read an error, and the last bad one is named. It
            // counts as 0 among the values, so callers look at read before they use them.
            if (!number) read = Error{quote(words[i]) + " is no number"};
            values[i] = number.value_or(0);
        }
    }
    double operator[](std::size_t i) const { return values[i]; }
    Point point(std::size_t i) const { return {values[i], values[i + 1]}; }
};

Done tapAt(Scene& scene, Point place) {
    // Described before the tap, which may change what lies at that place.
    scene.out << fmt::format("touched {}\n", describeTouched(scene.machine.display, place));
    scene.player.tap(place);
    return done();
}

Done tap(Scene& scene, const Words& words) {
    // Two words are taken as a place and one as a text or name: "tap 100 200" goes straight to the
    // point, "tap Play" first has to find where it can touch.
    if (words.size() == 2) {
        const Numbers numbers(words);
        return numbers.read ? tapAt(scene, numbers.point(0)) : numbers.read;
    }
    const auto place = scene.awaitTouchable(words[0]);
    return place ? tapAt(scene, *place) : place.error();
}

Done drag(Scene& scene, const Words& words) {
    const Numbers numbers(words);
    if (!numbers.read) return numbers.read;
    const double seconds = words.size() == 5 ? numbers[4] : DRAG_TIME;
    // Zero or negative times are raised to a millisecond, so that the drag has a duration. Without
    // a fifth word it takes DRAG_TIME.
    scene.player.drag(numbers.point(0), numbers.point(2), std::max(seconds, 0.001));
    return done();
}

Done move(Scene& scene, const Words& words) {
    const Numbers numbers(words);
    if (!numbers.read) return numbers.read;
    // A move without a time starts from 0 and so takes the least, a millisecond.
    const double seconds = words.size() == 3 ? numbers[2] : 0;
    scene.player.move(numbers.point(0), std::max(seconds, 0.001));
    return done();
}

Done rightClick(Scene& scene, const Words& words) {
    const Numbers numbers(words);
    // A bad word has become 0 by now, so clicking anyway would hit a place that the script never
    // named.
    if (numbers.read) scene.player.rightClick(numbers.point(0));
    return numbers.read;
}

Done wheel(Scene& scene, const Words& words) {
    const Numbers numbers(words);
    if (numbers.read) scene.player.wheel(numbers.point(0), numbers[2]);
    return numbers.read;
}

Done key(Scene& scene, const Words& words) {
    constexpr std::pair<std::string_view, int> NAMES[] = {
        {"backspace", platform::KeyCode::BACKSPACE},
        {"tab", platform::KeyCode::TAB},
        {"return", platform::KeyCode::RETURN},
        {"escape", platform::KeyCode::ESCAPE},
        {"space", platform::KeyCode::SPACE},
        {"end", platform::KeyCode::END},
        {"home", platform::KeyCode::HOME},
        {"left", platform::KeyCode::LEFT},
        {"up", platform::KeyCode::UP},
        {"right", platform::KeyCode::RIGHT},
        {"down", platform::KeyCode::DOWN},
        {"delete", platform::KeyCode::DELETE},
        {"back", platform::KeyCode::BACK},
    };
    const std::string& name = words[0];
    // A single letter or digit stands for itself, in upper case: "a" and "A" give 65, "7" gives
    // 55. Anything else stays 0 unless the table has its name, so 0 means unknown below.
    int code = name.size() == 1 && std::isalnum(name[0]) ? std::toupper(name[0]) : 0;
    for (const auto& [known, known_code] : NAMES) {
        if (name == known) code = known_code;
    }
    if (code == 0) return Error{"there is no key " + quote(name)};
    scene.player.press(code);
    return done();
}

Done type(Scene& scene, const Words& words) {
    // Asked first, so that a script which forgot to tap the field fails here and not at some later
    // step.
    if (!scene.application.stage().takesText()) return Error{"no text field has the focus"};
    scene.player.type(join(words));
    return done();
}

Done advance(Scene& scene, const Words& words) {
    const Numbers numbers(words);
    if (numbers.read) scene.player.advance(numbers[0]);
    return numbers.read;
}

Done wait(Scene& scene, const Words& words) {
    const auto condition = readCondition(scene, words);
    if (!condition) return condition.error();
    // What the condition leaves over is the time limit: "wait text Play 5" leaves "5", and without
    // it LONGEST_WAIT holds.
    const Numbers limit(condition->rest);
    if (!limit.read) return limit.read;
    const double longest = condition->rest.empty() ? Scene::LONGEST_WAIT : limit[0];
    const double begin = scene.machine.clock.seconds();
    // The player asks the condition while time passes. On failure it is asked once more, so the
    // message tells what there is at the end of the wait.
    if (!scene.player.wait([&] { return condition->missing().empty(); }, longest)) {
        return Error{fmt::format("after {:g} s {}", longest, condition->missing())};
    }
    // Measured on the machine's clock, which frames move on, and so in the client's time.
    scene.out << fmt::format("after {:.2f} s\n", scene.machine.clock.seconds() - begin);
    return done();
}

Done expect(Scene& scene, const Words& words) {
    const auto condition = readCondition(scene, words);
    if (!condition) return condition.error();
    // expect looks once and has no time limit, so "expect text Play 5" is an error instead of a
    // wait that never happens.
    if (!condition->rest.empty()) return Error{quote(condition->rest[0]) + " is too much"};
    const std::string instead = condition->missing();
    return instead.empty() ? done() : Error{instead};
}

Done shot(Scene& scene, const Words& words) {
    const auto picture = scene.machine.display.screenshot();
    const platform::Bytes file = platform::encodePng(picture);
    std::ofstream stream(words[0], std::ios::binary);
    stream.write(reinterpret_cast<const char*>(file.data()), file.size());
    // A stream that couldn't be opened or written stays failed, so this one test covers opening,
    // writing and flushing.
    if (!stream.flush()) return Error{words[0] + " can't be written"};
    scene.out << fmt::format("{} x {} pixels in {}\n", picture.width, picture.height, words[0]);
    return done();
}

Done frames(Scene& scene, const Words&) {
    auto times = scene.player.takeFrameTimes();
    if (times.empty()) return Error{"frames are only measured with --real"};
    std::ranges::sort(times);
    // Needs sorted times and at least one of them, as size() - 1 would wrap around at 0. The index
    // is cut to a whole number: of 51 times, 0.5 takes number 25, 0.99 takes 49 (from 49.5) and 1
    // takes 50, the longest, counted from 0.
    const auto share = [&](double part) { return times[std::size_t(part * (times.size() - 1))]; };
    scene.out << fmt::format(
        "{} frames: half within {:.1f} ms, 99% within {:.1f}, all within {:.1f}\n", times.size(),
        share(0.5), share(0.99), share(1));
    return done();
}

Done tree(Scene& scene, const Words&) {
    scene.out << listTree(scene.machine.display);
    return done();
}

Done resize(Scene& scene, const Words& words) {
    const Numbers numbers(words);
    if (!numbers.read) return numbers.read;
    auto& stage = scene.application.stage();
    // Fractions are cut off, so 800.9 becomes 800. The answer below is asked from the stage
    // afterwards and so tells the size it really has.
    scene.application.guard([&] { stage.resizeWindow(int(numbers[0]), int(numbers[1])); });
    scene.out << fmt::format("{} x {}\n", stage.width(), stage.height());
    return done();
}

// A template because run is a plain function pointer with no room for a flag; the table takes one
// instance for minimise and one for restore.
template <bool ACTIVE>
Done activate(Scene& scene, const Words&) {
    scene.application.guard([&] { scene.application.stage().setActive(ACTIVE); });
    return done();
}

Done loseContext(Scene& scene, const Words&) {
    scene.application.guard([&] { scene.machine.display.loseContext(); });
    return done();
}

Done closeWindow(Scene& scene, const Words&) {
    scene.player.closeWindow();
    return done();
}

Done log(Scene& scene, const Words&) {
    for (const auto& line : scene.log.take()) scene.out << line << "\n";
    return done();
}

Done show(Scene& scene, const Words& words) {
    scene.application.guard([&] { scene.client.show(words[0]); });
    return done();
}

Done play(Scene& scene, const Words& words) {
    scene.application.guard([&] { scene.client.play(words[0]); });
    return done();
}

Done graduate(Scene& scene, const Words&) {
    bool graduated = false;
    // The client refuses as long as the player's data aren't there, so it is asked again as time
    // passes. If the call throws, nothing is assigned and graduated stays false, which counts as
    // not yet.
    const auto tryIt = [&] {
        scene.application.guard([&] { graduated = scene.client.graduate(); });
        return graduated;
    };
    if (!scene.player.wait(tryIt, Scene::LONGEST_WAIT)) return Error{"there is no account yet"};
    // Gives the start screen time to come up, so that the script's next command finds it.
    scene.player.wait([&] { return scene.client.shows("start_screen"); }, Scene::LONGEST_WAIT);
    return done();
}

Done state(Scene& scene, const Words&) {
    scene.out << scene.client.state() << "\n";
    return done();
}

Done sockets(Scene& scene, const Words&) {
    const std::string sockets = scene.client.sockets();
    // A word in place of an empty line, so that the answer can be seen.
    scene.out << (sockets.empty() ? "none" : sockets) << "\n";
    return done();
}

// The two numbers are the least and the most words after the name. The last value, false where it
// is left out, marks commands that still make sense once the client has ended; those look, wait or
// report, and none of them sends input. Every function that reads words[0] has a least count of 1
// or more, which has to stay so.
constexpr Command COMMANDS[] = {
    {"wait", "CONDITION [SECONDS]", "lets time pass until it holds (10 s at most)", 1, 5, wait,
     true},
    {"expect", "CONDITION", "fails when it doesn't hold now", 1, 4, expect, true},
    {"advance", "SECONDS", "lets so much time pass", 1, 1, advance},
    {"tap", "X Y | TEXT-OR-NAME", "taps there, or what shows or is named so, once it can", 1, 2,
     tap},
    {"drag", "X Y X Y [SECONDS]", "draws a finger from there to there", 4, 5, drag},
    {"move", "X Y [SECONDS]", "leads the mouse there from where it is", 2, 3, move},
    {"rightclick", "X Y", "", 2, 2, rightClick},
    {"wheel", "X Y STEPS", "turns the wheel there, away from the player above 0", 3, 3, wheel},
    {"key", "NAME", "escape, back, return, left, a, 7 ...", 1, 1, key},
    {"type", "TEXT", "types it into the field that has the focus", 1, 1000, type},
    {"shot", "FILE.png", "keeps what the player sees", 1, 1, shot, true},
    {"frames", "", "says what frames have cost since the last time", 0, 0, frames, true},
    {"rooms", "", "opens all that the start screen leads to, and says how long each took", 0, 0,
     measureRooms},
    {"tree", "", "lists what is on the display", 0, 0, tree, true},
    {"state", "", "names the screen", 0, 0, state, true},
    {"show", "SCREEN", "goes to it, as \"my_cards\"", 1, 1, show},
    {"play", "SCENARIO", "begins that match against the computer, as \"nux_puzzle_1\"", 1, 1, play},
    {"graduate", "", "takes all lessons as won, and goes to the start screen", 0, 0, graduate},
    {"sockets", "", "lists the connections", 0, 0, sockets, true},
    {"log", "", "shows the client's log since the last time", 0, 0, log, true},
    {"resize", "WIDTH HEIGHT", "", 2, 2, resize},
    {"minimise", "", "", 0, 0, activate<false>},
    {"restore", "", "", 0, 0, activate<true>},
    {"losecontext", "", "takes all pictures from the GPU", 0, 0, loseContext},
    {"close", "", "closes the window", 0, 0, closeWindow},
};

}  // namespace

// The span refers to a constant array, so it and its iterators stay valid throughout the program.
std::span<const Command> commands() { return COMMANDS; }

}  // namespace apps
