/*
 * Runs two complete clients against one server over a network in memory, and follows an account
 * from its first login on one device to its use on the other. Each Installation replaces the
 * network of its base with the shared one and then opens its API address and meta socket. The
 * fixture moves both clients and the network in small steps, and a step of the account reports
 * back through note and isAccepted.
 */
#include <gtest/gtest.h>

#include "client/controller/StateMap.h"
#include "client/controller/States.h"
#include "client/controller/WindowController.h"
#include "client/core/account/AccountSteps.h"
#include "client/core/account/MaintainAuthentication.h"
#include "client/core/account/RequestLoginToken.h"
#include "client/core/account/User.h"
#include "client/framework/http/AccessDeniedResendBacklog.h"
#include "client/framework/http/UrlRequestBuilder.h"
#include "client/framework/identity/Auth.h"
#include "client/framework/sockets/SocketEvent.h"
#include "client/framework/sockets/SocketService.h"
#include "tests/support/Client.h"
#include "tests/support/LocalServer.h"

namespace quill {
namespace {

struct AlertDialogView : test::PlainView {};
struct AnyScreen : test::PlainView {};

}  // namespace

INJECTABLE(AlertDialogView)
INJECTABLE(AnyScreen)

namespace {

/// The game on one device: its own files, and a way to the server.
struct Installation : test::Client {
    Installation(platform::Network& shared, std::uint64_t seed) {
        // Each device needs its own seed, or both would draw the same random values.
        random = platform::Random(seed);
        // Takes the place of the network that the base class mapped, so it has to come before
        // anything is fetched that talks to the server.
        injector.mapInstance(shared);
        openStorage();
        get<WindowController>().add<AlertDialogView>();
        for (const char* state : {States::ACCOUNT_EMAIL_SCREEN, States::PASSWORD_SCREEN}) {
            get<StateMap>().add<AnyScreen>(state);
        }
        start<AccessDeniedResendBacklog>();
        start<MaintainAuthentication>();
    }

    void connect(const server::Ports& ports) {
        get<UrlRequestBuilder>().configure("http://127.0.0.1:" + std::to_string(ports.api) +
                                           "/api/");
        auto& sockets = get<SocketService>();
        // Listens before the connection starts, so that no early notice is missed.
        sockets.addListener("loggedInOtherDevice", life, this, &Installation::onOtherDevice);
        sockets.addServer("meta", "ws://127.0.0.1", {ports.meta});
        sockets.startConnection("meta");
    }
    void onOtherDevice(const platform::Message&) { wasReplaced = true; }

    // Initialised before the constructor's body runs, so before the seed, the shared network and
    // the storage are set. Nothing that needs these may be fetched here.
    User& user = get<User>();
    bool wasReplaced = false;
};

struct TwoInstallations : testing::Test {
    TwoInstallations() {
        server.start();
        home.connect(server.ports);
        away.connect(server.ports);
    }

    void pass(double seconds) {
        // Timers run first, then the network delivers what they sent. An exchange that goes back
        // and forth takes several rounds, of which one second has about ten.
        for (; seconds > 0; seconds -= 0.1) {
            for (Installation* one : {&home, &away}) one->tweener.advance(0.1);
            network.poll();
        }
    }
    // The callback only keeps the result; isAccepted lets the time pass in which it arrives.
    auto note() {
        return [this](bool step) { accepted = step; };
    }
    /// Whether the server accepted the latest step.
    bool isAccepted() {
        pass(1);
        // Resets the result, so a step that gets no answer counts as refused instead of inheriting
        // the success of the one before.
        return std::exchange(accepted, false);
    }

    // The order matters: both clients and the server refer to the network, and the server also
    // runs on the clock and tweener of home.
    platform::MemoryNetwork network;
    Installation home{network, 1};
    Installation away{network, 2};
    test::LocalServer server{network, home.clock, home.tweener};
    bool accepted = false;
};

TEST_F(TwoInstallations, ShareAnAccountOnceItHasANameAndAPassword) {
    home.get<RequestLoginToken>().execute([](LoginResult) {});
    pass(1);
    const std::string id = home.user.userId();
    ASSERT_FALSE(id.empty());
    EXPECT_FALSE(home.user.isSecure());

    home.get<AddUsername>().execute("Ann", note());
    EXPECT_TRUE(isAccepted());
    home.get<AddEmail>().execute("ann@example.org", note());
    EXPECT_TRUE(isAccepted());
    home.get<AddPassword>().execute("password", note());
    EXPECT_TRUE(isAccepted());
    EXPECT_TRUE(home.user.isSecure());
    // Securing the account keeps its id, so it is still the one begun without a name.
    EXPECT_EQ(home.user.userId(), id);

    auto& login = away.get<PasswordAuthModel>();
    login.setUsername("Ann");
    login.submitAuthByPassword("passwort", note());
    EXPECT_FALSE(isAccepted());
    login.submitAuthByPassword("password", note());
    EXPECT_TRUE(isAccepted());
    EXPECT_EQ(away.user.userId(), id);
    // This device was never given the address, so it must have come from the server.
    EXPECT_EQ(away.get<Auth>().getEmail(), "ann@example.org");
    EXPECT_TRUE(home.wasReplaced);

    // The first device's token may be refused; its kept password still leads back.
    home.get<Auth>().saveToken("stale");
    // The stale token can't log in, so the same id with a different token shows that the kept
    // password was used.
    home.send(SocketEvent::NEED_AUTH);
    pass(1);
    EXPECT_EQ(home.user.userId(), id);
    EXPECT_NE(home.get<Auth>().getToken(), "stale");
}

}  // namespace
}  // namespace quill
