#include <gtest/gtest.h>

#include "client/controller/StateEvent.h"
#include "client/controller/StateMap.h"
#include "client/controller/States.h"
#include "client/controller/WindowController.h"
#include "client/core/account/UserLoginPendingState.h"
#include "client/core/draft/TournamentEventsModel.h"
#include "client/core/matchmaking/NewGameSettingsModel.h"
#include "client/core/ranks/UserLevelModel.h"
#include "client/core/servers/ServerConfigData.h"
#include "client/core/start/OfferWayBack.h"
#include "client/core/start/StartScreenDoors.h"
#include "client/framework/identity/Auth.h"
#include "rules/play/tutorial/NuxModel.h"
#include "tests/support/Client.h"

namespace quill {
namespace {

struct AlertDialogView : test::PlainView {};
struct ConfirmDialogView : test::PlainView {};
struct EnterUserNameWindow : test::PlainView {};
struct AnyScreen : test::PlainView {};

}  // namespace

INJECTABLE(AlertDialogView)
INJECTABLE(ConfirmDialogView)
INJECTABLE(EnterUserNameWindow)
INJECTABLE(AnyScreen)

namespace {

class StartScreenDoorsTest : public testing::Test {
protected:
    StartScreenDoorsTest() {
        client.openStorage();
        auto& windows = client.get<WindowController>();
        windows.add<AlertDialogView>();
        windows.add<ConfirmDialogView>();
        windows.add<EnterUserNameWindow>();
        for (const char* state : {States::MY_CARDS, States::OPEN_PACKS, States::DRAFT_MAIN,
                                  States::NEW_GAME_MULTIPLAYER}) {
            client.get<StateMap>().add<AnyScreen>(state);
        }
        client.listen(WindowEvent::WAS_SHOWN,
                      [this](const WindowChange& change) { seen += change.c + " "; });
        client.listen(StateEvent::SWITCH_STATE,
                      [this](const StateChange& change) { seen += "-> " + change.state + " "; });
    }
    std::string take() {
        client.get<WindowController>().hideAll();
        return std::exchange(seen, {});
    }

    test::Client client;
    StartScreenDoors& doors = client.get<StartScreenDoors>();
    std::string seen;
};

TEST_F(StartScreenDoorsTest, AskOnTheWayForWhatTheScreenNeeds) {
    const struct {
        const char* who;
        const char* id;
        const char* name;
        const char* state;
        const char* seen;
    } rows[] = {
        {"nobody", "", "", States::MY_CARDS, "ConfirmDialogView "},
        {"a nameless player looks at their cards", "ann", "", States::MY_CARDS, "-> my_cards "},
        {"a nameless player fights", "ann", "", States::NEW_GAME_MULTIPLAYER,
         "EnterUserNameWindow "},
        {"and is asked once a session", "ann", "", States::NEW_GAME_MULTIPLAYER, "-> new_game_ "},
        {"a name is enough", "bob", "Bob", States::NEW_GAME_MULTIPLAYER, "-> new_game_ "},
    };
    for (const auto& row : rows) {
        SCOPED_TRACE(row.who);
        client.get<Auth>().saveId(row.id);
        client.get<Auth>().saveName(row.name);
        doors.goToState(row.state);
        EXPECT_EQ(take(), row.seen);
    }
    EXPECT_EQ(client.get<UserLoginPendingState>().pendingState, States::NEW_GAME_MULTIPLAYER);
}

TEST_F(StartScreenDoorsTest, OfferAWayBackOnceAfterTheFirstMatch) {
    const struct {
        const char* who;
        const char* name;
        int experience;
        const char* password;
        const char* seen;
    } rows[] = {
        {"a newcomer with a name", "Ann", 0, "", ""},
        {"a nameless player", "", 5, "", ""},
        {"somebody with a password", "Ann", 5, "hare and snail", ""},
        {"a player who would lose all", "Ann", 5, "", "ConfirmDialogView "},
        {"and once is enough", "Ann", 5, "", ""},
    };
    client.get<Auth>().saveId("ann");
    for (const auto& row : rows) {
        SCOPED_TRACE(row.who);
        client.get<Auth>().saveName(row.name);
        client.get<Auth>().savePassword(row.password);
        client.get<UserLevelModel>().setData(Received(
            json::object{{"levels", {{"playerLevel", 1}, {"playerExp", row.experience}}}}));
        EXPECT_EQ(client.get<OfferWayBack>().execute(), *row.seen != '\0');
        EXPECT_EQ(take(), row.seen);
    }
}

TEST_F(StartScreenDoorsTest, StayClosedWhileTheFirstPackWaits) {
    client.get<Auth>().saveId("ann");
    auto& nux = client.get<NuxModel>();
    nux.doingPacksTutorial = true;
    doors.goToState(States::OPEN_PACKS);
    EXPECT_EQ(take(), "");
    nux.canClickPacksButton = true;
    doors.goToState(States::MY_CARDS);
    EXPECT_EQ(take(), "");
    doors.goToState(States::OPEN_PACKS);
    EXPECT_EQ(take(), "-> open_packs ");
}

TEST_F(StartScreenDoorsTest, RememberAgainstWhomThePlayerWants) {
    client.get<Auth>().saveId("ann");
    client.get<Auth>().saveName("Ann");
    auto& settings = client.get<NewGameSettingsModel>();
    doors.practice();
    EXPECT_EQ(settings.getMode() + settings.getBattleMode(), "singlePlayerpractice");
    doors.battle();
    EXPECT_EQ(settings.getMode(), "realtime2");
    client.get<ServerConfigData>().isTournamentEvents = true;
    take();
    doors.tournament();
    EXPECT_EQ(take(), "AlertDialogView ");
    client.get<TournamentEventsModel>().setNextEvent({.startsIn = 0, .endsIn = 60});
    doors.tournament();
    EXPECT_EQ(take(), "-> draft_main ");
}

}  // namespace
}  // namespace quill
