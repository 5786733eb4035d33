#include <gtest/gtest.h>

#include "client/controller/CallbackAfterLoads.h"
#include "client/controller/GoBackState.h"
#include "client/controller/Layers.h"
#include "client/controller/OutOfDate.h"
#include "client/controller/StateController.h"
#include "client/controller/StateEvent.h"
#include "client/controller/StateMap.h"
#include "client/controller/States.h"
#include "client/controller/ViewController.h"
#include "client/controller/WindowController.h"
#include "client/controller/WindowEvent.h"
#include "client/framework/app/AppPauseState.h"
#include "client/framework/http/RemoteRequest.h"
#include "tests/support/Client.h"

namespace quill {
namespace {

struct TestScreen;
struct Made {
    TestScreen* last = nullptr;
};
struct TestScreen : test::PlainView {
    void postConstruct() { made->last = this; }
    Inject<Made> made;
};
struct BrokenScreen : test::PlainView {
    void postConstruct() { throw std::runtime_error("no brush"); }
};
struct OutOfDateView : test::PlainView {};

}  // namespace

INJECTABLE(Made)
INJECTABLE(TestScreen)
INJECTABLE(BrokenScreen)
INJECTABLE(OutOfDateView)

namespace {

struct Switching : testing::Test {
    test::Client client;
    StateController& states = client.get<StateController>();
    ViewController& views = client.get<ViewController>();
    std::string log;

    Switching() {
        for (const char* state : {States::SPLASH_SCREEN, States::START_SCREEN, States::MY_CARDS,
                                  States::GAME, States::LOGIN_SCREEN, States::PASSWORD_SCREEN}) {
            client.get<StateMap>().add<TestScreen>(state);
        }
        client.listen(StateEvent::CANCELLED,
                      [this](StateChange& change) { log += "-" + change.state + " "; });
        client.listen(StateEvent::DISPLAYED,
                      [this](StateChange& change) { log += "+" + change.state + " "; });
    }

    void go(const char* state) { client.send(StateEvent::SWITCH_STATE, {state}); }
    void load() { client.get<Made>().last->load(); }
    void show(const char* state) {
        go(state);
        load();
    }
};

TEST_F(Switching, TheScreenLiesBetweenItsLayersAndLooseDisplaysGo) {
    states.startup();
    views.addToMainView(std::make_shared<platform::Container>());
    EXPECT_TRUE(views.isLocked());
    load();
    EXPECT_FALSE(views.isLocked());
    const std::vector<ViewController::Display> expected = {
        views.getTransitionView().shared_from_this(), views.getWindowView().shared_from_this(),
        client.get<Made>().last->shared_from_this(),
        client.get<BehindScreenView>().shared_from_this()};
    EXPECT_EQ(views.getMainDisplayList(), expected);
    EXPECT_EQ(log, "+logged_out ");
}

// Or a wait would hide behind a window, with the way out of it.
TEST_F(Switching, WhatComesBelowTheWindowsLeavesTheTransitionOnTop) {
    states.startup();
    const auto card = std::make_shared<platform::Container>();
    const auto words = std::make_shared<platform::Container>();
    views.addToMainView(card);
    views.addBelowWindowView(words);
    const std::vector<ViewController::Display> expected = {
        views.getTransitionView().shared_from_this(), views.getWindowView().shared_from_this(),
        words, card, client.get<BehindScreenView>().shared_from_this()};
    EXPECT_EQ(views.getMainDisplayList(), expected);
}

TEST_F(Switching, ANewerRequestAbandonsTheLoad) {
    show(States::START_SCREEN);
    go(States::MY_CARDS);
    go(States::START_SCREEN);  // the displayed state: the load goes on
    EXPECT_EQ(states.pendingState(), States::MY_CARDS);
    go(States::PASSWORD_SCREEN);
    EXPECT_EQ(states.prevState(), States::START_SCREEN);
    EXPECT_TRUE(views.isLocked());
    load();
    EXPECT_EQ(log, "+start_screen -my_cards +password_screen ");
    EXPECT_FALSE(views.isLocked());
}

TEST_F(Switching, OnlyTheLastOfSeveralRequestsIsDisplayed) {
    show(States::START_SCREEN);
    std::shared_ptr<platform::DisplayObject> inBetween;
    client.listen(StateEvent::CANCELLED, [&](StateChange& change) {
        if (change.state != States::MY_CARDS) return;
        go(States::LOGIN_SCREEN);
        inBetween = client.get<Made>().last->shared_from_this();
    });
    go(States::MY_CARDS);
    go(States::PASSWORD_SCREEN);
    inBetween->tell(View::LOADED);
    EXPECT_EQ(states.state(), States::START_SCREEN);
    load();
    EXPECT_EQ(states.state(), States::PASSWORD_SCREEN);
}

TEST_F(Switching, AScreenThatCantBeMadeLocksNobodyOut) {
    client.get<StateMap>().add<BrokenScreen>(States::GAME);
    show(States::START_SCREEN);
    EXPECT_THROW(go(States::GAME), std::runtime_error);
    EXPECT_EQ(log, "+start_screen -game ");
    EXPECT_FALSE(states.loading());
    EXPECT_FALSE(views.isLocked());
}

TEST_F(Switching, AFailedRequestOfTheLoadEndsIt) {
    const struct {
        const char* displayed;
        const char* request;
        const char* log;
    } rows[] = {
        {States::START_SCREEN, "getStartupData", "-my_cards "},
        {States::PASSWORD_SCREEN, "getStartupData", "-my_cards +start_screen "},
        {States::PASSWORD_SCREEN, "submitAuthV2", "-my_cards "},
    };
    for (const auto& row : rows) {
        SCOPED_TRACE(row.request);
        show(row.displayed);
        go(States::MY_CARDS);
        const auto request = std::make_shared<RemoteRequest>(row.request);
        const auto other = std::make_shared<RemoteRequest>(row.request);
        client.send(HttpEvent::START_LOAD, {request});
        log.clear();
        states.requestFail(other);
        EXPECT_EQ(log, "");
        states.requestFail(request);
        if (states.loading()) load();
        EXPECT_EQ(log, row.log);
        show(States::MY_CARDS);
    }
}

TEST_F(Switching, AForbiddenStateLeavesEverythingAsItIs) {
    client.get<WindowController>().add<OutOfDateView>();
    show(States::START_SCREEN);
    EXPECT_THROW(go("nowhere"), std::invalid_argument);
    EXPECT_THROW(go(""), std::invalid_argument);
    client.get<OutOfDate>().requireUpgrade();
    client.get<WindowController>().hideAll();
    go(States::MY_CARDS);
    EXPECT_TRUE(client.get<WindowController>().isShown(Windows::OUT_OF_DATE));
    EXPECT_FALSE(states.loading());
    EXPECT_FALSE(views.isLocked());
}

TEST_F(Switching, BackWalksTheStackOfScreens) {
    auto& back = client.get<GoBackState>();
    using Stack = std::vector<std::string>;
    show(States::START_SCREEN);
    show(States::LOGIN_SCREEN);
    show(States::PASSWORD_SCREEN);
    EXPECT_EQ(back.stack(), (Stack{"start_screen", "login_screen", "password_screen"}));
    show(States::START_SCREEN);
    EXPECT_EQ(back.stack(), (Stack{"start_screen"}));
    show(States::GAME);
    show(States::MY_CARDS);
    client.send(StateEvent::BACK_STATE);
    load();
    EXPECT_EQ(states.state(), States::START_SCREEN);  // never back into a match
    EXPECT_EQ(back.stack(), (Stack{"start_screen", "game"}));
}

TEST_F(Switching, CallbacksWaitForAnAwakeClientAndAScreen) {
    client.get<AppPauseState>().setup(&client.stage);
    show(States::START_SCREEN);
    go(States::MY_CARDS);
    client.stage.setActive(false);
    client.get<CallbackAfterLoads>().execute([this] { log += "! "; });
    client.stage.setActive(true);
    EXPECT_EQ(log, "+start_screen ");
    load();
    client.get<CallbackAfterLoads>().execute([this] { log += "at once"; });
    EXPECT_EQ(log, "+start_screen +my_cards ! at once");
    log.clear();
    go(States::PASSWORD_SCREEN);
    client.get<CallbackAfterLoads>().execute([this] { log += "! "; });
    go(States::START_SCREEN);
    client.advance(0.1);
    EXPECT_EQ(log, "-password_screen ");
    states.cancel();
    client.advance(0.1);
    EXPECT_EQ(log, "-password_screen -start_screen ! ");
}

}  // namespace
}  // namespace quill
