// Measures what a frame of the board costs, or keeps pictures of what happens on it.

#include <epoxy/gl.h>
#include <fmt/format.h>
#include <sys/resource.h>

#include <algorithm>
#include <chrono>
#include <cstdio>
#include <filesystem>
#include <fstream>
#include <functional>
#include <numeric>
#include <vector>

#include "client/core/board/ObjectView.h"
#include "rules/play/movement/PathingEvent.h"
#include "rules/play/show/CombatAnimator.h"
#include "rules/play/show/FigureMotion.h"
#include "rules/play/show/GameDisplayEvent.h"
#include "rules/state/actions/ActionEvent.h"
#include "rules/state/actions/BoardActions.h"
#include "rules/state/actions/SpellAction.h"
#include "rules/state/match/MatchEvent.h"
#include "rules/state/pieces/CombatObjectEvent.h"
#include "rules/state/pieces/Effect.h"
#include "rules/state/pieces/EffectsModel.h"
#include "tests/support/Board.h"

namespace {

using quill::Piece;
using Clock = std::chrono::steady_clock;
using Done = quill::Done;

// measureAll() picks from both lists by (x + y) modulo their length, so neighbouring tiles get
// different figures and a list may grow without other changes.
constexpr const char* ANNS[] = {"squire", "archer",      "sworn_brother", "shield_knight",
                                "priest", "banner_hare", "lancer"};
constexpr const char* BENS[] = {"deckhand", "snail_corsair", "cannoneer", "captain_honk"};

// The test board with shortcuts that set something off: some change a piece and announce it on the
// event bus, some ask an animator directly, and order() goes through the rules. The caller then
// lets time pass with advance() or frame().
class Show : public test::Board {
public:
    quill::CombatAnimator& animator() { return get<quill::CombatAnimator>(); }
    quill::FigureMotion& motion() { return get<quill::FigureMotion>(); }
    quill::ObjectView& objects() { return get<quill::ObjectView>(); }

    void addEffect(const Piece& piece, const char* name) {
        piece->addEffect(get<quill::EffectsModel>().get(name, "1"), 1);
        update(piece);
    }
    // Pieces are changed here behind the back of the rules, so whoever shows them has to be told.
    // Call it after the change, not before.
    void update(const Piece& piece) {
        get<quill::FastEventBus>().send(quill::CombatObjectEvent::UPDATE, piece);
        get<quill::FastEventBus>().send(quill::CombatObjectEvent::HEALTH_DISPLAY_UPDATE, piece);
    }
    // The group only carries the number that flies up; the health is lowered by hand, and before
    // update(), so that listeners already read the new value.
    void hurt(const Piece& piece, std::int32_t amount) {
        const auto group = std::make_shared<quill::DamageGroup>();
        group->add(piece, amount);
        piece->setHealth(piece->health() - amount);
        update(piece);
        animator().flyup(group, "damage", {});
    }
    // Takes all the health at once, but announces the death half a second later, which leaves time
    // to see the number. The callback holds `this` and is therefore tied to life_, which ends with
    // the show.
    void die(const Piece& piece) {
        hurt(piece, piece->health());
        tweener.after(0.5, life_, [this, piece] {
            get<quill::FastEventBus>().send(quill::CombatObjectEvent::DEATH_STATE_UPDATED, piece);
        });
    }
    // The loss of health waits in the callback, so the animation decides when the number appears.
    void strike(const Piece& striking, const Piece& struck) {
        animator().attackAnimation({.striking = striking, .struck = struck}, {},
                                   [this, struck] { hurt(struck, 1); });
    }
    /// What the player wants, with all that the rules make of it.
    template <class Order, class... Values>
    void order(Values&&... values) {
        // Every order is given in ann's name; the other values go to the constructor of Order as
        // they are.
        get<quill::FastEventBus>().send(
            quill::ActionEvent::QUEUE,
            quill::Action(std::make_shared<Order>("ann", std::forward<Values>(values)...)));
    }

    // The name is how setAlpha() finds the tile again. Tile 18,10 becomes "lit1810"; names stay
    // distinct as long as y is below 100.
    void light(quill::Tile tile, std::uint32_t colour) {
        const std::string name = fmt::format("lit{}", tile.x * 100 + tile.y);
        objects().showTile(tile, 1, name, colour);
        objects().setAlpha(name, 0.7);
    }

    // Renders first, so that the picture has the present state and not that of an earlier frame.
    platform::Bitmap photograph() {
        display.render();
        return display.screenshot();
    }

private:
    platform::Lifetime life_;
};

// ---- pictures

struct Part {
    // In pixels of the photograph, counted from the first row of its bitmap.
    int x, y, width, height;
};
constexpr Part WHOLE{0, 0, 1136, 640};

/// Moments of something that happens in a part of the screen.
struct Scene {
    const char* name;
    Part part;
    // Of the whole scene; the moments share it evenly.
    double seconds;
    // At least 1, since keep() divides by it.
    int moments;
    std::function<void(Show&)> play;
};

// Copies row by row, as the rows of a part don't follow each other in memory. A pixel has four
// bytes: in a picture 1136 wide, the part at 380,160 starts at byte 4 * (160 * 1136 + 380) =
// 728560. The part must lie within both bitmaps. Each replacement is as long as what it replaces,
// so `to` keeps its size.
void copy(const platform::Bitmap& from, const Part& part, platform::Bitmap& to, int x, int y) {
    for (int row = 0; row < part.height; ++row) {
        const auto source = std::size_t(4) * ((part.y + row) * from.width + part.x);
        const auto target = std::size_t(4) * ((y + row) * to.width + x);
        to.pixels.replace(target, std::size_t(4) * part.width, from.pixels, source,
                          std::size_t(4) * part.width);
    }
}

/// One picture with all moments, side by side.
void keep(Show& show, const Scene& scene, const std::filesystem::path& file) {
    // No part may be wider than WHOLE, or there would be no column to divide by. "walk" is 220
    // wide: 1136 / 220 gives 5 columns, and its 10 moments fill 2 rows.
    const int columns = std::min(scene.moments, WHOLE.width / scene.part.width);
    const int rows = (scene.moments + columns - 1) / columns;
    platform::Bitmap sheet{columns * scene.part.width, rows * scene.part.height, {}};
    // White, for places in the last row that no moment fills.
    sheet.pixels.assign(std::size_t(4) * sheet.width * sheet.height, '\xFF');
    scene.play(show);
    for (int i = 0; i < scene.moments; ++i) {
        // The picture comes before the step, so the first one shows the very start and the last is
        // one step short of the end: "walk" is seen at 0, 0.1 and so on to 0.9 seconds. Its moment
        // 7 lands in column 2 of row 1, at 440,440.
        copy(show.photograph(), scene.part, sheet, i % columns * scene.part.width,
             i / columns * scene.part.height);
        show.advance(scene.seconds / scene.moments);
    }
    std::ofstream(file, std::ios::binary) << platform::encodePng(sheet);
}

// All scenes share one show and run in the order of the list, so each begins with what the earlier
// ones left behind: the goose has died before "spells". Moving a scene may change the pictures of
// others.
void takePictures(const std::filesystem::path& folder) {
    std::filesystem::create_directories(folder);
    Show show;
    const Piece knight = show.unit("shield_knight", "ann", 15, 12);
    const Piece archer = show.unit("archer", "ann", 14, 13);
    const Piece priest = show.unit("priest", "ann", 12, 14);
    show.unit("lancer", "ann", 14, 14);
    show.unit("banner_hare", "ann", 15, 11);
    show.building("guard_tower", "ann", 13, 10);
    const Piece goose = show.unit("captain_honk", "ben", 16, 12);
    const Piece snail = show.unit("snail_corsair", "ben", 18, 10);
    const Piece cannon = show.unit("cannoneer", "ben", 18, 11);
    const Piece pirate = show.unit("deckhand", "ben", 18, 13);
    // Placing a unit plays for a while, as "summon" shows; this keeps it out of the first picture.
    show.advance(1);
    const auto wait = [](Show&) {};
    const Scene scenes[] = {
        {"board", WHOLE, 0, 1, wait},
        {"walk",
         {200, 20, 220, 440},
         1,
         10,
         [&](Show& s) {
             // The path leaves out the archer's own tile, 14,13, and names each step after it.
             s.order<quill::MovementAction>(archer->id(), quill::TileList{{14, 12}, {14, 11}});
         }},
        {"card",
         {60, 20, 280, 300},
         1.2,
         8,
         [&](Show& s) {
             // The name and the card from the hand have to agree, so the second card of ann's hand
             // must be the squire.
             const quill::HandCard squire = s.match().getSpells("ann")[1];
             s.order<quill::SpellAction>("squire", "13,11", squire);
         }},
        {"attack",
         {380, 160, 280, 200},
         1.3,
         16,
         [&](Show& s) { s.order<quill::AttackAction>(knight->id(), goose->id()); }},
        {"shoot", {380, 120, 560, 240}, 1.8, 10, [&](Show& s) { s.strike(cannon, knight); }},
        {"heal",
         {40, 200, 560, 340},
         1.6,
         8,
         [&](Show& s) {
             // Unlike hurt(), this sets no health; the group just tells the animation what to
             // show.
             const auto heals = std::make_shared<quill::DamageGroup>();
             heals->add(knight, 1);
             s.animator().healAnimation(priest, knight, heals, {});
         }},
        {"summon",
         {360, 360, 160, 190},
         0.7,
         14,
         [&](Show& s) { s.unit("shield_knight", "ann", 15, 14); }},
        {"freeze", {660, 300, 220, 160}, 0.5, 5, [&](Show& s) { s.addEffect(pirate, "freeze"); }},
        {"push",
         {660, 40, 440, 170},
         0.5,
         6,
         [&](Show& s) {
             // Two tiles along x from 18,10, by the motion alone and without an order.
             s.motion().slide(snail, {20, 10}, {});
         }},
        {"die", {440, 180, 280, 200}, 2, 16, [&](Show& s) { s.die(goose); }},
        {"spells", WHOLE, 0.9, 3,
         [&](Show& s) {
             // All six spells start together, so each of the three pictures, at 0, 0.3 and 0.6
             // seconds, shows them side by side.
             const auto cast = [&](const char* name, quill::Tile tile) {
                 s.animator().playAnimation({.name = name}, {tile}, {});
             };
             cast("fire-3x3", {18, 13});
             cast("thunderstrike", {18, 10});
             cast("heal-1x1", {15, 12});
             cast("buff-attack", {14, 14});
             cast("coins-1x1", {12, 14});
             cast("summon-unit", {16, 14});
         }},
        {"effects", WHOLE, 0, 1,
         [&](Show& s) {
             s.addEffect(snail, "stun");
             s.addEffect(knight, "fog");
             s.addEffect(priest, "summon_sick_attack");
             // Set directly on the piece, hence the update that follows.
             archer->isFoil = true;
             s.update(archer);
             // The only picture is taken as soon as this function returns, so the effects need
             // their time in here.
             s.advance(1);
         }},
        {"aim",
         {660, 220, 220, 230},
         0.35,
         5,
         [&](Show& s) {
             s.get<quill::FastEventBus>().send(quill::GameDisplayEvent::SHOW_RETICULE, pirate);
         }},
        {"targets", WHOLE, 0, 1,
         [&](Show& s) {
             s.get<quill::FastEventBus>().send(quill::PathingEvent::SHOW_MOVE_PATHS, knight);
             s.get<quill::FastEventBus>().send(quill::GameDisplayEvent::SHOW_ATTACK_TILES, snail);
             for (const Piece& piece : {pirate, cannon}) {
                 s.get<quill::FastEventBus>().send(quill::GameDisplayEvent::SHOW_RETICULE, piece);
             }
             s.advance(0.2);
         }},
    };
    for (const Scene& scene : scenes) {
        keep(show, scene, folder / fmt::format("{}.png", scene.name));
        // Lets the scene run on a little before the next one begins.
        show.advance(1);
    }
}

/// Pale and low figures in columns, among lit tiles, on every kind of land.
void takePicturesOfLands(const std::filesystem::path& folder) {
    for (const char* map : {"new_grasslands", "new_frozen", "new_desert", "new_mountainside"}) {
        // A new show for each map, as the map belongs to the state that a match is loaded from. It
        // has to be set before loadMatch().
        Show show;
        json::object state = test::matchState();
        state["map"] = map;
        show.loadMatch(test::matchRecord(), state);
        const char* columns[][5] = {
            {"tortoise_courier", "bookworm", "not_a_snail", "tortoise_courier", "bookworm"},
            {"wax_golem", "captain_honk", "ghost_writer", "snail_corsair", "battle_ram"},
            {"deckhand", "evergreen_abbot", "powder_goose", "priest", "paper_crane"}};
        // The columns stand at x = 13, 15 and 17, the middle one being ben's. That leaves 14 free
        // for a lit column between figures, and 18 for one beside them.
        for (std::int32_t column = 0; column < 3; ++column) {
            for (std::int32_t row = 0; row < 5; ++row) {
                show.unit(columns[column][row], column == 1 ? "ben" : "ann", 13 + 2 * column,
                          10 + row);
            }
        }
        for (std::int32_t y = 10; y <= 14; ++y) {
            show.light({18, y}, 0xDDB8FF);  // where a card may land
            show.light({14, y}, 0x6ABEFA);  // where a piece may go
        }
        show.advance(1);
        std::ofstream(folder / fmt::format("{}.png", map), std::ios::binary)
            << platform::encodePng(show.photograph());
    }
}

// ---- times

double milliseconds(Clock::duration time) {
    // A fractional count, so that parts of a millisecond aren't cut off.
    return std::chrono::duration<double, std::milli>(time).count();
}

/// What all cores together have done; it hardly depends on what else the machine does.
double processorMilliseconds() {
    rusage usage{};
    // Counts from the start of the process, so only the difference between two calls tells
    // something. 2 seconds and 500000 microseconds make 2500.
    getrusage(RUSAGE_SELF, &usage);
    const auto sum = [](const timeval& t) {
        return double(t.tv_sec) * 1000 + double(t.tv_usec) / 1000;
    };
    return sum(usage.ru_utime) + sum(usage.ru_stime);
}

// Times the step and the drawing of each frame together. glFinish() waits until the drawing is
// really done; without it, only the handing over of commands would be timed.
std::vector<double> measure(Show& show, int frames) {
    std::vector<double> times;
    for (int i = 0; i < frames; ++i) {
        const auto begin = Clock::now();
        show.frame();
        if (show.display.render()) glFinish();
        times.push_back(milliseconds(Clock::now() - begin));
    }
    return times;
}

// Fills the board and measures it twice, first with everything in motion and then at rest. The
// order matters: each measurement follows some time or frames that settle what came before.
void measureAll() {
    Show show;
    std::vector<Piece> army;
    for (std::int32_t x = 12; x <= 20; ++x) {
        for (std::int32_t y = 10; y <= 14; ++y) {
            // Of 9 x 5 tiles these two stay free, which leaves 43 pieces: 19 of ann's and 24 of
            // ben's.
            if (y == 12 && (x == 12 || x == 20)) continue;  // the castles
            const bool anns = x < 16;
            army.push_back(
                show.unit(anns ? ANNS[(x + y) % std::size(ANNS)] : BENS[(x + y) % std::size(BENS)],
                          anns ? "ann" : "ben", x, y));
            show.light({x, y}, 0x6ABEFA);
        }
    }
    show.advance(2);
    for (const Piece& piece : army) {
        show.get<quill::FastEventBus>().send(quill::GameDisplayEvent::SHOW_RETICULE, piece);
        // Walks on the spot, without a path, until endWalk() below.
        show.motion().beginWalk(piece);
    }
    // Passes itself on as what to do at the end, so the spell starts over again and again. It
    // refers to itself by reference and needs a variable that outlives the last round; that is why
    // the spell is ended before this function returns.
    const quill::Done cast = [&] {
        show.animator().playAnimation({.name = "fire-3x3"}, {{16, 12}}, cast);
    };
    cast();
    // The times are dropped: these frames bear the costs that come only once.
    measure(show, 20);
    // Read after the warm-up, so that just the 300 measured frames count. 1500 ms over them would
    // be 5 ms a frame.
    const double begin = processorMilliseconds();
    const std::vector<double> moving = measure(show, 300);
    const double processor = (processorMilliseconds() - begin) / double(moving.size());
    for (const Piece& piece : army) show.motion().endWalk(piece);
    show.get<quill::FastEventBus>().send(quill::MatchEvent::RESET);  // ends the spell
    // Long enough for movements to fade out before the board counts as still.
    show.advance(20);
    measure(show, 20);
    const std::vector<double> still = measure(show, 300);
    const auto mean = [](const std::vector<double>& times) {
        return std::accumulate(times.begin(), times.end(), 0.0) / double(times.size());
    };
    const auto statistics = show.display.statistics();
    // The 2 are the castles, which aren't in the army.
    std::printf("figures=%zu draw_calls=%d quads=%d cpu_ms=%.1f\n", army.size() + 2,
                statistics.drawCalls, statistics.quads, processor);
    std::printf("moving_ms=%.2f worst_ms=%.2f still_ms=%.3f\n", mean(moving),
                *std::ranges::max_element(moving), mean(still));
}

}  // namespace

int main(int count, char** arguments) {
    // The program's own name counts too, so this is the flag and a folder. Other arguments lead to
    // the measurement.
    if (count == 3 && std::string(arguments[1]) == "--pictures") {
        // Goes first, as it creates the folder that the pictures of the lands are written to.
        takePictures(arguments[2]);
        takePicturesOfLands(arguments[2]);
    } else {
        measureAll();
    }
}
