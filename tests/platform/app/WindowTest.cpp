/*
 * Pushes SDL events into the queue of an offscreen window and checks what the stage tells its
 * listeners. The fixture's listeners add a name to one list, which told() empties after polling,
 * so each check covers just the events since the last one. Tests that are about the end of the
 * application use runs() or run(), which handle the queue themselves.
 */
#include <SDL.h>
#include <gmock/gmock.h>

#include <cstdlib>
#include <stdexcept>

#include "platform/app/Application.h"
#include "platform/app/NativeStage.h"
#include "platform/app/Runtime.h"

using namespace platform;
using testing::ElementsAre;
using testing::HasSubstr;

namespace {

/// A window that nobody sees. The tests do to it what the system does to a real one.
class WindowTest : public testing::Test {
protected:
    WindowTest() {
        // The driver must be chosen before makeApplication starts SDL's video, or a real window
        // could open.
        setenv("SDL_VIDEODRIVER", "offscreen", 1);
        application = makeApplication({.title = "Test"});
        // The application does not hand out its window here, so it is found through the GL
        // context, which is current once the application is made.
        window = SDL_GL_GetCurrentWindow();
        // Handles what the creation of the window has queued before anybody listens, so that the
        // list of a test starts empty.
        application->pollEvents();

        auto& stage = application->stage();
        const auto note = [this](const char* name) { return [=, this] { heard.push_back(name); }; };
        stage.listen(StageEvent::ACTIVATED, life, note("activated"));
        stage.listen(StageEvent::DEACTIVATED, life, note("deactivated"));
        stage.listen(StageEvent::RESIZED, life, note("resized"));
        stage.listen(StageEvent::CLOSE_REQUESTED, life, note("close"));
        stage.listen(StageEvent::POINTER_DOWN, life, note("down"));
        stage.listen(StageEvent::POINTER_UP, life, note("up"));
        stage.listen(StageEvent::RIGHT_CLICK, life, note("right"));
    }

    // SDL copies the event into its queue, so the local one may go. Nothing is heard until the
    // application polls.
    void mouse(Uint32 type, Uint8 button, int x = 0, int y = 0) {
        SDL_Event event{};
        event.type = type;
        event.button.button = button;
        event.button.x = x;
        event.button.y = y;
        SDL_PushEvent(&event);
    }
    void key(SDL_Keycode sym, SDL_Scancode place = SDL_SCANCODE_UNKNOWN) {
        SDL_Event event{};
        event.type = SDL_KEYDOWN;
        event.key.keysym.sym = sym;
        event.key.keysym.scancode = place;
        SDL_PushEvent(&event);
    }
    std::vector<std::string> told() {
        application->pollEvents();
        // Hands the names over and leaves an empty list behind for the next check.
        return std::exchange(heard, {});
    }
    /// Whether the application still runs after the events so far.
    bool runs() {
        // If the queued events end the application, run() returns without a frame and this stays
        // false. Otherwise the first frame sets it and exits at once, so the call does not hang.
        bool framed = false;
        application->run([&](double) {
            framed = true;
            application->runtime().exit();
        });
        return framed;
    }

    std::unique_ptr<Application> application;
    SDL_Window* window = nullptr;
    std::vector<std::string> heard;
    Lifetime life;
};

TEST_F(WindowTest, IsActiveWhileItCanBeSeen) {
    SDL_HideWindow(window);
    EXPECT_THAT(told(), ElementsAre("deactivated"));
    EXPECT_FALSE(application->stage().isActive());
    SDL_ShowWindow(window);
    EXPECT_THAT(told(), ElementsAre("activated"));
}

// It may have been larger on another screen.
TEST_F(WindowTest, NeverGrowsOutOfTheScreen) {
    auto& stage = application->stage();
    stage.resizeWindow(9000, 9000);
    EXPECT_EQ(stage.width(), stage.screenWidth());
    EXPECT_EQ(stage.height(), stage.screenHeight());
}

TEST_F(WindowTest, LiftsTheFingerWhenItGoesAway) {
    mouse(SDL_MOUSEBUTTONDOWN, SDL_BUTTON_LEFT);
    EXPECT_THAT(told(), ElementsAre("down"));
    SDL_HideWindow(window);
    // Hiding the window must lift the finger before it tells of the deactivation, so that no
    // listener is left with a press that never ends.
    EXPECT_THAT(told(), ElementsAre("up", "deactivated"));
    mouse(SDL_MOUSEBUTTONUP, SDL_BUTTON_LEFT);
    EXPECT_THAT(told(), ElementsAre()) << "the finger is up already";
}

// Whatever was being dragged must not be dropped where it was, nor where the mouse goes on.
TEST_F(WindowTest, LiftsTheFingerOutsideWhenThePlayerGoesElsewhere) {
    mouse(SDL_MOUSEBUTTONDOWN, SDL_BUTTON_LEFT, 10, 10);
    // The focus goes to another window while the button is down. The move and the release that
    // follow stand for a mouse that goes on elsewhere.
    SDL_Event left{};
    left.type = SDL_WINDOWEVENT;
    left.window.event = SDL_WINDOWEVENT_FOCUS_LOST;
    SDL_PushEvent(&left);
    // The rest of this event is zero, so it points at (0, 0). If it were passed on after the lift,
    // y would end at 0 and the last check would fail.
    SDL_Event moved{};
    moved.type = SDL_MOUSEMOTION;
    SDL_PushEvent(&moved);
    mouse(SDL_MOUSEBUTTONUP, SDL_BUTTON_LEFT, 10, 10);
    // Holds the height of the last move heard. It starts at 0, so the check below also fails if
    // the finger is lifted without being moved outside first.
    double y = 0;
    application->stage().listen(StageEvent::POINTER_MOVED, life,
                                [&](const Pointer& pointer) { y = pointer.y; });
    EXPECT_THAT(told(), ElementsAre("down", "up"));
    EXPECT_LT(y, -100);
}

TEST_F(WindowTest, TakesOnlyTheMainButtonForAFinger) {
    mouse(SDL_MOUSEBUTTONDOWN, SDL_BUTTON_RIGHT);
    mouse(SDL_MOUSEBUTTONUP, SDL_BUTTON_RIGHT);
    mouse(SDL_MOUSEBUTTONDOWN, SDL_BUTTON_MIDDLE);
    mouse(SDL_MOUSEBUTTONUP, SDL_BUTTON_MIDDLE);
    // The press and release of the right button make one click together, and the middle button is
    // not heard at all.
    EXPECT_THAT(told(), ElementsAre("right"));
}

TEST_F(WindowTest, NamesKeysAlikeOnAllKeyboards) {
    // A Latin letter counts by its character, so q on the place of A is Q. Where the character is
    // no such letter, the place decides: the foreign letter gives A, and & on the place of 1 gives
    // 1. The full stop must not pass on its own character value, 46.
    const struct {
        const char* name;
        SDL_Keycode sym;
        SDL_Scancode place;
        int code;
    } rows[] = {
        {"a letter", SDLK_q, SDL_SCANCODE_A, 'Q'},
        {"a letter of another script", 0x444, SDL_SCANCODE_A, 'A'},
        {"a digit", SDLK_7, SDL_SCANCODE_7, '7'},
        {"a sign where others have a digit", '&', SDL_SCANCODE_1, '1'},
        {"a sign whose character is another key's code", '.', SDL_SCANCODE_PERIOD, KeyCode::OTHER},
        {"an arrow", SDLK_LEFT, SDL_SCANCODE_LEFT, KeyCode::LEFT},
        {"enter on the number pad", SDLK_KP_ENTER, SDL_SCANCODE_KP_ENTER, KeyCode::RETURN},
    };
    // Keeps the last code heard. Neighbouring rows expect different codes, so a key that is not
    // reported leaves the old code and fails.
    int code = -1;
    application->stage().listen(StageEvent::KEY_DOWN, life, [&](Key& key) { code = key.code; });
    for (const auto& row : rows) {
        SCOPED_TRACE(row.name);
        key(row.sym, row.place);
        application->pollEvents();
        EXPECT_EQ(code, row.code);
    }
}

TEST_F(WindowTest, EndsWithTheBackKeyUnlessTheClientWantsItself) {
    bool prevented = true;
    // The listener gets the key by reference, and what it sets there is read after the call. With
    // the default prevented the application goes on to its first frame.
    application->stage().listen(StageEvent::KEY_DOWN, life,
                                [&](Key& key) { key.defaultPrevented = prevented; });
    key(SDLK_AC_BACK);
    EXPECT_TRUE(runs());
}

TEST_F(WindowTest, EndsWithTheBackKeyThatNobodyWants) {
    key(SDLK_AC_BACK);
    EXPECT_FALSE(runs());
}

TEST_F(WindowTest, TellsThatItIsClosedAndNothingAfterwards) {
    SDL_Event quit{};
    quit.type = SDL_QUIT;
    SDL_PushEvent(&quit);
    // This press waits behind the quit in the queue and must not be delivered any more.
    mouse(SDL_MOUSEBUTTONDOWN, SDL_BUTTON_LEFT);
    EXPECT_FALSE(runs());
    // Reads the list directly, since told() would poll once more after the end.
    EXPECT_THAT(heard, ElementsAre("close"));
}

TEST_F(WindowTest, GoesOnAfterErrorsAndReportsThem) {
    std::vector<std::string> messages;
    // The handler throws as well, so a failing report must not end the loop or keep later errors
    // from being reported.
    application->runtime().onUncaughtError([&](const UncaughtError& error) {
        messages.push_back(error.message);
        EXPECT_THAT(error.stack, HasSubstr("\n"));
        throw std::runtime_error("the handler fails too");
    });
    // The fixture's own listener for the press was added earlier and still notes it. The release
    // behind it in the queue must arrive too.
    application->stage().listen(StageEvent::POINTER_DOWN, life,
                                [] { throw std::runtime_error("in an event"); });
    mouse(SDL_MOUSEBUTTONDOWN, SDL_BUTTON_LEFT);
    mouse(SDL_MOUSEBUTTONUP, SDL_BUTTON_LEFT);

    int frames = 0;
    // A high rate keeps the three frames short.
    application->runtime().setFrameRate(1000);
    application->run([&](double) {
        // Exit is asked for in the third frame, which then throws like the others. The thrown
        // value is an int, so errors that do not derive from std::exception must be caught too.
        if (++frames == 3) application->runtime().exit();
        throw frames;
    });
    EXPECT_EQ(frames, 3);
    EXPECT_THAT(heard, ElementsAre("down", "up"));
    // One message comes from the press and three from the frames. The assertion stops the test
    // here, because the next line reads the first element.
    ASSERT_EQ(messages.size(), 4u);
    EXPECT_EQ(messages[0], "in an event");
}

}  // namespace
