/*
 * Checks four smaller parts on a blank screen: what a panel leaves behind, how a popover opens and
 * closes, what a countdown says, and how a switch looks. Each test adds its part to the screen's
 * view, sends events or taps, lets time pass and reads counters or texts that the callbacks wrote.
 */
#include <gtest/gtest.h>

#include "client/ui/Countdown.h"
#include "client/ui/Popover.h"
#include "client/ui/button/Switch.h"
#include "tests/client/ui/Screen.h"

namespace quill {
namespace {

constexpr platform::Event<> NEWS{"news"};

/// Counts what it hears and what it has waited for.
struct Ear : Panel {
    // Keeps a reference to the counter, which must outlive the panel.
    explicit Ear(int& heard) : heard_(heard) {}
    void postConstruct() {
        listen(NEWS, &Ear::hear);
        after(1, &Ear::hear);
        // Locks the views; nothing here ends the loading, so it is the disposal that has to unlock
        // them.
        beginLoadingForThis();
    }
    void hear() { ++heard_; }
    int& heard_;
};

}  // namespace

INJECTABLE(Ear)

namespace {

TEST(Panel, EndsWithItsDisposal) {
    test::Screen screen;
    auto& views = screen.client.get<ViewController>();
    int heard = 0;
    const auto ear = screen.view->addPart<Ear>(0, 0, heard);
    const auto tellNews = [&] { screen.client.get<FastEventBus>().send(NEWS); };
    tellNews();
    EXPECT_EQ(heard, 1);
    EXPECT_TRUE(views.isLocked());
    screen.view->removeChild(*ear, true);
    tellNews();
    // Goes past the one second of the timer, which must not fire after the disposal, just as the
    // news must not be heard.
    screen.client.advance(2);
    EXPECT_EQ(heard, 1);
    EXPECT_FALSE(views.isLocked());
}

struct Popovers : testing::Test {
    test::Screen screen;
    int chosen = 0;
    std::shared_ptr<Popover> choices = screen.view->addPart<Popover>(-100, -100);
    std::shared_ptr<BitmapTextButton> button =
        choices->addButton("sendMessageButton", "Three", 0, 0, [this] {
            ++chosen;
            choices->close(ClickSounds::NONE);
        });
    // Added last and spread over both points that the tests tap, so an open popover has to rise
    // above it to be reached.
    std::shared_ptr<platform::DisplayObject> later =
        screen.view->add(std::make_shared<platform::Quad>(900, 600, 0), -450, -300);

    void tap(platform::Point place) {
        screen.tap(place);
        screen.client.advance(0.3);
    }
};

// The popover's corner is seen at 468, 220; this is 6 further in each direction, on its button.
constexpr platform::Point CHOICE{474, 226};
constexpr platform::Point BESIDE{900, 600};

TEST_F(Popovers, LieAboveTheirViewUntilATapEndsThem) {
    for (const platform::Point place : {CHOICE, BESIDE}) {
        tap(place);
        // While closed, the popover takes no tap.
        EXPECT_EQ(chosen, 0);
        choices->open();
        screen.client.advance(0.3);
        EXPECT_FALSE(screen.client.get<ViewController>().isLocked());
        EXPECT_EQ(choices->alpha(), 1);
        tap(place);
        // Either tap closes it, but just the one on the button chooses; the count is set back for
        // the next round.
        EXPECT_EQ(std::exchange(chosen, 0), place == CHOICE);
        EXPECT_FALSE(choices->visible());
    }
}

TEST_F(Popovers, GiveTheScreenBackWhenTheyGoInTheMiddle) {
    choices->open();
    // No time has passed, so it is still opening and holds the lock that its removal must give
    // back.
    EXPECT_TRUE(screen.client.get<ViewController>().isLocked());
    screen.view->removeChild(*choices, true);
    EXPECT_FALSE(screen.client.get<ViewController>().isLocked());
}

TEST(Countdown, SaysWhatIsLeftAndThatItIsOver) {
    test::Screen screen;
    std::string said;
    int over = 0;
    const auto count = screen.view->addPart<Countdown>(0, 0, TextStyle{}, [&](double seconds) {
        // Cuts the time to whole seconds and adds it to what was said before, so the text shows
        // each call in order.
        said += std::to_string(int(seconds));
        return said;
    });
    count->start(2.5, [&] { ++over; });
    screen.client.advance(2.4);
    EXPECT_EQ(said, "221");
    EXPECT_EQ(over, 0);
    screen.client.advance(5);
    // Five seconds more bring one 0 and one end, not a second of either.
    EXPECT_EQ(said, "2210");
    EXPECT_EQ(over, 1);
}

TEST(Switch, ShowsWhatIsChosenAndFitsItsLabel) {
    test::Screen screen;
    const auto button =
        screen.view->addSwitch({"sendMessageButton", "backButton"}, "Units", 0, 0, {}, [] {});
    const auto picture = [&] { return button->children()[0]; };
    // Holds on to the old picture, so a new one can't get the same address and look unchanged.
    const auto before = static_cast<platform::Container&>(*picture()).children()[0];
    button->setOn(true);
    EXPECT_NE(static_cast<platform::Container&>(*picture()).children()[0], before);
    EXPECT_EQ(button->text(), "Units");
}

}  // namespace
}  // namespace quill
