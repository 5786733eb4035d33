#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include <functional>

#include "client/controller/DialogPopupController.h"
#include "client/controller/WindowController.h"
#include "client/core/account/User.h"
#include "client/framework/config/ServerEnvironment.h"
#include "client/framework/identity/UserEvent.h"
#include "client/framework/input/ICustomTextInput.h"
#include "client/framework/sockets/SocketService.h"
#include "client/ui/TextField.h"
#include "tests/support/Player.h"
#include "wire/messages/Session.h"

namespace quill {
class FriendManagerPopup;
}  // namespace quill

namespace quill {
namespace {

using testing::AllOf;
using testing::HasSubstr;
using testing::Not;

/// People who share a device, and do all by touching and typing.
class PeopleTest : public testing::Test, protected test::Player {
protected:
    using Visitor = std::function<void(const std::shared_ptr<platform::DisplayObject>&)>;

    static void visit(const platform::Container& parent, const Visitor& visitor) {
        for (const auto& child : parent.children()) {
            if (!child->visible()) continue;
            visitor(child);
            if (const auto* inner = dynamic_cast<const platform::Container*>(child.get())) {
                visit(*inner, visitor);
            }
        }
    }
    /// The topmost of its kind that the condition likes.
    template <class Part>
    std::shared_ptr<Part> find(const std::function<bool(const Part&)>& condition) {
        std::shared_ptr<Part> found;
        visit(*display.root(), [&](const auto& object) {
            const auto part = std::dynamic_pointer_cast<Part>(object);
            if (part && condition(*part)) found = part;
        });
        return found;
    }
    /// All words on the screen.
    std::string words() {
        std::string words;
        visit(*display.root(), [&](const auto& object) {
            const auto text = std::dynamic_pointer_cast<platform::Text>(object);
            if (text) words += text->text() + "\n";
        });
        return words;
    }

    /// Touches what says so.
    void press(const std::string& label) {
        const auto text =
            find<platform::Text>([&](const platform::Text& each) { return each.text() == label; });
        ASSERT_TRUE(text) << label << " is missing in " << state() << ":\n" << words();
        const auto place = text->boundsIn(nullptr);
        tap({place.x + place.width / 2, place.y + place.height / 2});
        advance(2);
    }
    void enter(const std::string& text) {
        const auto field = find<TextField>([](const TextField&) { return true; });
        ASSERT_TRUE(field) << "no field for " << text << " in " << state();
        field->input().focus();
        stage.send(platform::StageEvent::TEXT_TYPED, {text});
        stage.send(platform::StageEvent::KEY_DOWN, {.code = platform::KeyCode::RETURN});
        advance(2);
    }
    void closeWindows() {
        get<WindowController>().hideAll();
        advance(0.5);
    }

    /// Gives a name and a password to the account that each device has.
    void signUp(const std::string& name, const std::string& password) {
        openOptions();
        press("Account");
        enter(name);
        press("Skip");
        enter(password);
    }
    void logIn(const std::string& name, const std::string& password) {
        press("Tap to March!");
        press("Log In");
        enter(name);
        enter(password);
    }
    void openOptions() {
        closeWindows();
        get<WindowController>().showWindow(Windows::OPTIONS);
        advance(1);
    }
    void logOut() {
        openOptions();
        press("Log Out");
    }
    void openFriends() {
        closeWindows();
        get<WindowController>().showWindow<FriendManagerPopup>();
        advance(2);
    }
};

TEST_F(PeopleTest, KeepTheirLettersWhenAThumbTouchesTheEdge) {
    const auto isAsked = [&] { return get<WindowController>().isShown(Windows::ENTER_USER_NAME); };
    const auto touchTheEdge = [&] {
        tap({5, 300});
        advance(1);
    };
    for (const char* letters : {"", "Lud"}) {
        openOptions();
        press("Account");
        ASSERT_TRUE(isAsked());
        find<TextField>([](const TextField&) { return true; })->input().focus();
        stage.send(platform::StageEvent::TEXT_TYPED, {letters});
        touchTheEdge();
        EXPECT_EQ(isAsked(), *letters != '\0') << letters;
    }
    press("Cancel");
    EXPECT_FALSE(isAsked());
}

TEST_F(PeopleTest, FindTheirCodeAgainWhenNobodyHasAnswered) {
    get<Config>().os = OS_PC;
    openOptions();
    press("Enter a Code");
    server.stop();
    enter("GOOSE-4711");
    advance(10);
    EXPECT_THAT(words(), HasSubstr("No Answer"));
    get<WindowController>().goBackFromTop();
    advance(1);
    EXPECT_EQ(find<TextField>([](const TextField&) { return true; })->text(), "GOOSE-4711");
}

TEST_F(PeopleTest, ShareADeviceWithoutATraceOfEachOther) {
    signUp("Annabel", "secret of Annabel");
    logOut();

    signUp("Benedict", "secret of Benedict");
    openFriends();
    enter("annabel");
    EXPECT_THAT(words(), HasSubstr("Your request is on its way to Annabel."));
    logOut();

    logIn("Annabel", "secret of Benedict");
    EXPECT_THAT(words(), HasSubstr("The user name or the password is wrong."));
    EXPECT_EQ(get<User>().userId(), "");
    closeWindows();
    enter("secret of Annabel");
    EXPECT_THAT(words(), HasSubstr("Benedict wants to be your friend!"));
    press("Accept");
    openFriends();
    press("Benedict");
    enter("Quack! 🦆 שלום <b>%s</b>");
    logOut();

    signUp("Nobody", "secret of Nobody");
    openFriends();
    EXPECT_THAT(words(), Not(HasSubstr("Benedict")));
    logOut();

    logIn("Benedict", "secret of Benedict");
    openFriends();
    press("Annabel");
    EXPECT_THAT(words(), HasSubstr("Quack! 🦆 שלום <b>%s</b>"));
}

TEST_F(PeopleTest, CanTypeOnAfterAClickBesideAField) {
    get<Config>().os = OS_PC;
    openFriends();
    const auto field = find<TextField>([](const TextField&) { return true; });
    ASSERT_TRUE(field);
    tap(field->localToStage({-6, -5}));
    stage.send(platform::StageEvent::TEXT_TYPED, {"annabel"});
    EXPECT_EQ(field->text(), "annabel");
    press("Friends");
    stage.send(platform::StageEvent::TEXT_TYPED, {" lee"});
    EXPECT_EQ(field->text(), "annabel lee");
    get<DialogPopupController>().basic("A goose!");
    advance(1);
    press("A goose!");
    stage.send(platform::StageEvent::TEXT_TYPED, {"s"});
    EXPECT_EQ(field->text(), "annabel lees");
}

TEST_F(PeopleTest, AreAskedBeforeTheGameCloses) {
    press("Exit");
    press("Stay");
    press("Exit");
    EXPECT_FALSE(window.runtime().exited);
    press("Exit");  // on the question
    EXPECT_TRUE(window.runtime().exited);
}

TEST_F(PeopleTest, LeaveByTheSystemsOwnWayOnIos) {
    get<Config>().os = OS_IOS;
    go(States::MY_CARDS);
    go(States::START_SCREEN);
    EXPECT_THAT(words(), AllOf(HasSubstr("Options"), Not(HasSubstr("Exit"))));
}

TEST_F(PeopleTest, FindTheirOptionsAgain) {
    openOptions();
    press("Glow");
    EXPECT_THAT(words(), HasSubstr("In Color"));
    openOptions();
    EXPECT_THAT(words(), HasSubstr("In Color"));
}

TEST_F(PeopleTest, GoToTheTestServersWhenTheirAccountMay) {
    get<Config>().os = OS_PC;
    const auto mayGo = [this] {
        openOptions();
        return test::shows(*display.root(), "Live");
    };
    EXPECT_FALSE(mayGo());
    get<SocketService>().deliver(ServerName::META_GAME_SERVER, wire::BetaAllowed::ROUTE,
                                 std::make_shared<json::object>());
    EXPECT_TRUE(mayGo());
    press("Live");
    press("Continue");
    EXPECT_TRUE(window.runtime().exited);
    EXPECT_EQ(ServerEnvironment::atStart(storage, "game"), "stage");
    get<FastEventBus>().send(UserEvent::CHANGED);
    EXPECT_FALSE(mayGo());
}

}  // namespace
}  // namespace quill
