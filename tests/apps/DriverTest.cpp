/*
 * Plays scripts of commands through the driver against a small client and checks the result, the
 * printed output and the errors. The client's buttons stand for the cases a tap can meet: one that
 * works after a delay, one that throws, and others that are hidden, covered or off the stage. Time
 * moves as the scripts ask for it, so delays can be checked to a tenth of a second.
 */
#include <gmock/gmock.h>

#include <sstream>

#include "apps/common/Client.h"
#include "apps/common/Machine.h"
#include "apps/drive/commands/Driver.h"
#include "apps/drive/commands/LogTail.h"
#include "platform/display/Container.h"
#include "platform/display/Image.h"
#include "platform/display/Touch.h"
#include "tests/apps/MemoryDevices.h"
#include "tests/support/Offscreen.h"

using namespace platform;
using testing::HasSubstr;

namespace {

/// A client with a button that leads to the menu, three seconds after it was tapped.
class ButtonClient : public apps::Client {
public:
    explicit ButtonClient(apps::Machine& machine) : machine_(machine) {
        // The state is empty until the second function sets it, which is why scripts wait for
        // "start" first.
        machine.display.start([this] { return makeRoot(); }, [this] { state_ = "start"; });
    }
    void show(const std::string&) override {}
    void play(const std::string&) override {}
    bool graduate() override { return false; }
    std::string state() const override { return state_; }
    std::string sockets() const override { return "game: open"; }
    // The state doubles as the name of the room in sight.
    bool shows(const std::string& room) const override { return room == state_; }
    bool waitsForServer() const override { return false; }

private:
    std::shared_ptr<Container> makeRoot() {
        auto root = std::make_shared<Container>();
        root->addChild(button("play", 100, [this] {
            // The delay runs on the machine's tweener, so the script's own advances decide when
            // the menu comes.
            machine_.tweener.after(3, life_, [this] { state_ = "menu"; });
        }));
        root->addChild(button("broken", 300, [] { throw std::runtime_error("no such card"); }));
        root->addChild(button("outside", 5000, [] {}));
        root->addChild(button("covered", 700, [] {}));
        // It has the same place as "covered" and is added later, so it lies on top and takes the
        // touch.
        root->addChild(button("above", 700, [] {}));
        // It stays in the tree, where the listing marks it as hidden, but a tap must not find it.
        auto hidden = button("hidden", 500, [] {});
        hidden->setVisible(false);
        root->addChild(hidden);
        return root;
    }
    std::shared_ptr<Quad> button(const std::string& name, double x, std::function<void()> tapped) {
        auto quad = std::make_shared<Quad>(100, 50, 0xFF0000);
        quad->setName(name);
        quad->moveTo(x, 100);
        // The listener holds a plain reference to the quad. A shared pointer would let the quad
        // own itself through its own listener, and it would never be freed.
        quad->events().listen(TOUCH, life_, [tapped, &button = *quad](const TouchEvent& touch) {
            if (touch.on(button, TouchPhase::ENDED)) tapped();
        });
        return quad;
    }

    apps::Machine& machine_;
    std::string state_;
    Lifetime life_;
};

class DriverTest : public testing::Test {
protected:
    DriverTest()
        : machine(test::offscreen(), {}, test::memoryDevices(), 1),
          client(machine),
          driver(test::offscreen(), machine, client, apps::Player::Time::SEALED, log, out) {}

    // Empties the output first, so that a test sees what its latest script printed. The name
    // "test" is what error messages put before the number of the script's line.
    bool play(const std::string& script) {
        std::istringstream lines(script);
        out.str("");
        return driver.play(lines, "test", false);
    }

    // The order matters: the client is built on the machine, and the driver takes references to
    // all four members above it.
    apps::Machine machine;
    ButtonClient client;
    apps::LogTail log;
    std::ostringstream out;
    apps::Driver driver;
};

TEST_F(DriverTest, PlaysAClient) {
    // The tap starts a delay of 3 seconds. After 2.9 the menu must not be there yet, and the wait
    // of 0.2 covers the remaining 0.1.
    EXPECT_TRUE(play(R"(
        # A remark.
        wait state start
        expect sockets "game: open"
        tap play
        advance 2.9
        expect no state menu
        wait state menu 0.2
        resize 1920 1080
        tree
        close
        expect ended
    )")) << out.str();
    EXPECT_THAT(out.str(), HasSubstr("after 0.0"));
    EXPECT_THAT(out.str(), HasSubstr("touched Quad play in Container in Container stage"));
    // The numbers are the place and the size that button() gave it: x 500, y 100, 100 wide and 50
    // high.
    EXPECT_THAT(out.str(), HasSubstr("    Quad hidden 500 100 100x50 (hidden)\n"));
    EXPECT_FALSE(play("advance 1")) << "the client has ended";
}

TEST_F(DriverTest, TypesLetterByLetter) {
    auto& stage = machine.application.stage();
    const Lifetime life;
    std::string heard;
    // Typing needs an open text field; without one the command fails, as a row of the next test
    // shows.
    stage.startTextInput(0, 0, 10, 10);
    stage.listen(StageEvent::TEXT_TYPED, life,
                 [&](const TypedText& typed) { heard += typed.text + "|"; });
    EXPECT_TRUE(play("type \"a ü\""));
    // The bar closes each event. The space counts as a letter of its own, and "ü" comes whole
    // although UTF-8 needs two bytes for it.
    EXPECT_EQ(heard, "a| |ü|");
}

TEST_F(DriverTest, NamesTheLineThatCouldNotBeCarriedOut) {
    const struct {
        const char* command;
        const char* error;
    } rows[] = {
        {"dance", "unknown command"},
        {"tap", "usage: tap X Y"},
        {"tap 10 left", "\"left\" is no number"},
        {"tap hidden", "nothing in sight"},
        {"tap outside", "lies outside"},
        {"tap covered", "can't be touched through Quad above in Container"},
        {"tap broken", "the client failed: no such card"},
        {"tap \"play", "quotation mark"},
        {"wait state menu 2", "after 2 s the state is \"start\""},
        {"wait for godot", "what for?"},
        {"expect no state start", "there is state \"start\""},
        {"graduate", "no account"},
        {"type hello", "no text field"},
        {"key any", "no key \"any\""},
        {"shot /no/such/folder/a.png", "can't be written"},
    };
    // All rows share one client, so no command here may change its state, or the wait at the start
    // of the next script would fail.
    for (const auto& row : rows) {
        SCOPED_TRACE(row.command);
        EXPECT_FALSE(play("wait state start\n" + std::string(row.command) + "\ntree"));
        EXPECT_THAT(out.str(), HasSubstr("test:2: " + std::string(row.command)));
        EXPECT_THAT(out.str(), HasSubstr(row.error));
        EXPECT_THAT(out.str(), Not(HasSubstr("overlay"))) << "the rest of the script is left";
    }
}

}  // namespace
