#include <gtest/gtest.h>

#include "client/controller/MenuEvent.h"
#include "client/controller/StateController.h"
#include "client/core/account/AuthenticationEvent.h"
#include "client/core/account/MaintainAuthentication.h"
#include "client/core/account/RequestLoginToken.h"
#include "client/core/account/User.h"
#include "client/core/servers/HttpFailHandler.h"
#include "client/core/servers/SocketMetaGameDataRequest.h"
#include "client/core/servers/SocketMetaGameRequestManager.h"
#include "client/framework/app/FastCommandMap.h"
#include "client/framework/http/RemoteRequest.h"
#include "client/framework/http/RemoteRequestService.h"
#include "client/framework/sockets/SocketEvent.h"
#include "client/framework/sockets/SocketService.h"
#include "tests/client/core/account/AccountClient.h"
#include "tests/support/SocketServer.h"

namespace quill {
namespace {

struct StayingLoggedIn : testing::Test, AccountClient {
    StayingLoggedIn() {
        start<MaintainAuthentication>();
        get<User>().setup(DEVICE_LOGIN);
        listen(UserEvent::CLEAR, [this] { log += "CLEAR "; });
        listen(SocketEvent::AUTH_FAIL, [this] { log += "AUTH_FAIL "; });
        listen(MenuEvent::CRITICAL_FAILURE_REBOOT, [this] { log += "REBOOT "; });
    }

    void show(const char* state) {
        get<StateController>().goToState(state);
        advance(0.1);
        log.clear();
    }
    void ask(const std::string& name = "getSettings") {
        const auto request = std::make_shared<RemoteRequest>(name);
        request->onFail = [this] { log += "failed "; };
        get<RemoteRequestService>().get(request, [this](const json::value&) { log += "data "; });
    }
    void refuse(const char* name) { api.fail(name, "access_denied"); }
    std::string heardAfter(double seconds) {
        advance(seconds);
        return api.heard();
    }
};

TEST_F(StayingLoggedIn, OneLoginServesEveryRefusedRequest) {
    refuse("getSettings");
    for (int i = 0; i < 3; ++i) ask();
    EXPECT_EQ(heardAfter(0), "getSettings getSettings getSettings submitAuthV2 ");
}

TEST_F(StayingLoggedIn, TriesAgainEverMoreSlowlyWithoutAServer) {
    show("start_screen");
    api.fail("submitAuthV2", "");
    send(SocketEvent::NEED_AUTH);
    const std::string login = "submitAuthV2 submitAuthV2 submitAuthV2 submitAuthV2 ";
    EXPECT_EQ(heardAfter(0), login);
    for (const double pause : {2, 4, 8, 16, 16}) {
        EXPECT_EQ(heardAfter(pause - 0.1), "");
        EXPECT_EQ(heardAfter(0.1), login);
    }
    api.answer("submitAuthV2", wire::write(DEVICE_LOGIN));
    EXPECT_EQ(heardAfter(60), "submitAuthV2 ");
    EXPECT_EQ(log.find("CLEAR"), log.npos);
}

TEST_F(StayingLoggedIn, SlowsDownARequestThatIsRefusedInSpiteOfEachLogin) {
    refuse("getSettings");
    api.answer("submitAuthV2", wire::write(DEVICE_LOGIN));
    ask();
    for (const double pause : {0, 2, 4, 8, 16, 16}) {
        EXPECT_EQ(heardAfter(pause).find("submitAuthV2"), pause == 0 ? 12u : 0u);
        EXPECT_EQ(heardAfter(0.1), "");
    }
}

TEST_F(StayingLoggedIn, AnotherWayInEndsTheWaitToo) {
    const struct {
        const char* name;
        wire::AccountReply reply;
        const char* heard;
        const char* seen;
    } rows[] = {
        {"the same account", DEVICE_LOGIN, "submitAuthV2 getSettings ", "data "},
        {"another account", ANNS_LOGIN, "submitAuthV2 ", "failed "},
    };
    for (const auto& row : rows) {
        SCOPED_TRACE(row.name);
        refuse("getSettings");
        ask();
        api.fail("submitAuthV2", "");
        heardAfter(1);
        log.clear();
        api.answer("getSettings", 1);
        api.answer("submitAuthV2", wire::write(row.reply));
        get<RequestLoginToken>().loginByPassword("Ann", "secret", [](LoginResult) {});
        EXPECT_EQ(heardAfter(60), row.heard);
        refuse("submitAuthV2");
        send(SocketEvent::NEED_AUTH);
        advance(0);
        EXPECT_EQ(log.substr(0, log.find("CLEAR")), row.seen) << "each request is answered once";
        get<User>().setup(DEVICE_LOGIN);
    }
}

TEST_F(StayingLoggedIn, ALogoutEndsTheWaitForAnotherLogin) {
    for (const char* answer : {"", "banned", "outofdate"}) {
        SCOPED_TRACE(answer);
        show("start_screen");
        api.fail("submitAuthV2", answer);
        send(SocketEvent::NEED_AUTH);
        heardAfter(0);
        if (std::string(answer).empty()) send(AuthenticationEvent::LOGOUT);
        EXPECT_EQ(heardAfter(60), "");
    }
}

TEST_F(StayingLoggedIn, ARefusedLoginAsksThePlayer) {
    const struct {
        const char* state;
        const char* seen;
    } rows[] = {
        {"", "failed CLEAR "},
        {"game", "failed CLEAR AUTH_FAIL "},
        {"start_screen", "failed CLEAR AUTH_FAIL REBOOT dialog.loggedOut.pass "},
    };
    for (const auto& row : rows) {
        SCOPED_TRACE(row.state);
        if (*row.state) show(row.state);
        refuse("getSettings");
        refuse("submitAuthV2");
        ask();
        EXPECT_EQ(seen(), row.seen);
    }
}

TEST_F(StayingLoggedIn, WhoIsTurnedAwayHearsTheReasonAlone) {
    test::SocketServer server{network, 81};
    get<SocketService>().addServer("meta", "ws://127.0.0.1", {81});
    get<SocketService>().startConnection("meta");
    get<FastCommandMap>().mapEvent<HttpFailHandler>(HttpEvent::FAIL);
    for (const char* answer : {"banned", "outofdate", ""}) {
        for (const wire::AccountReply& account : {ANNS_LOGIN, DEVICE_LOGIN}) {
            SCOPED_TRACE(answer + account.id);
            get<User>().setup(account);
            show("start_screen");
            get<SocketMetaGameDataRequest>().load("getQuests");
            get<SocketMetaGameRequestManager>().request("craft", {});
            if (*answer) api.fail("submitAuthV2", answer);
            send(SocketEvent::NEED_AUTH);
            if (!*answer) send(AuthenticationEvent::LOGOUT);
            for (int i = 0; i < 60; ++i) advance(1);
            EXPECT_EQ(seen().find("connectionError"), std::string::npos);
        }
    }
}

TEST_F(StayingLoggedIn, LeavesThePasswordScreenAlone) {
    show("password_screen");
    send(SocketEvent::NEED_AUTH);
    EXPECT_EQ(heardAfter(1), "");
}

TEST_F(StayingLoggedIn, ForgetsTheDeviceAccountOnlyWhenItCanBeHadBack) {
    const struct {
        const char* name;
        Event<> event;
        bool hasPassword;
        const char* id;
    } rows[] = {
        {"no other way back", AuthenticationEvent::LOGOUT, false, "device"},
        {"has a password", AuthenticationEvent::LOGOUT, true, ""},
        {"the player wants it", AuthenticationEvent::FORCE_LOGOUT, false, ""},
    };
    for (const auto& row : rows) {
        SCOPED_TRACE(row.name);
        get<User>().setup(DEVICE_LOGIN);
        auth.saveHasAuthPw(row.hasPassword);
        log.clear();
        send(row.event);
        EXPECT_EQ(seen(), "-> logged_out CLEAR ");
        EXPECT_EQ(get<User>().userId(), row.id);
    }
}

TEST_F(StayingLoggedIn, TakesTheAccountsNameFromTheMetaServerOnly) {
    auto& sockets = get<SocketService>();
    auth.savePassword("secret");
    const auto logInTo = [&](const char* name, std::uint16_t port) {
        test::SocketServer server{network, port};
        sockets.addServer(name, "ws://127.0.0.1", {port});
        sockets.startConnection(name);
        advance(0);
        server.say({{"route", "authenticated"}, {"username", name}, {"email", "a@b"}});
        advance(0);
    };
    logInTo("chat", 80);
    EXPECT_EQ(get<User>().userName(), "");
    EXPECT_EQ(auth.getPassword(), "secret");
    logInTo("meta", 81);
    EXPECT_EQ(get<User>().userName(), "meta");
    EXPECT_EQ(auth.getPassword(), "");
}

}  // namespace
}  // namespace quill
