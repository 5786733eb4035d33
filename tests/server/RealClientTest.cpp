/*
 * Lets the game's client services talk to a server in the same process, over one shared network,
 * clock and tweener. The fixture starts the server, points the client's HTTP and socket services
 * at its ports and asks for a new login. Nothing waits for real time: pass() moves the client on
 * in small steps, and answers arrive through callbacks that fill login and welcomes. The tests
 * then check the login, the loaded content and the return after the server has begun anew.
 */
#include <gtest/gtest.h>

#include "client/core/account/MaintainAuthentication.h"
#include "client/core/account/RequestLoginToken.h"
#include "client/core/account/User.h"
#include "client/core/content/CMSSwitcher.h"
#include "client/framework/http/AccessDeniedResendBacklog.h"
#include "client/framework/http/RemoteRequest.h"
#include "client/framework/http/RemoteRequestService.h"
#include "client/framework/http/UrlRequestBuilder.h"
#include "client/framework/identity/Auth.h"
#include "client/framework/sockets/SocketService.h"
#include "platform/data/Json.h"
#include "rules/state/content/CMSModel.h"
#include "tests/support/Client.h"
#include "tests/support/LocalServer.h"

namespace server::test {
namespace {

/// The game's own client, without a screen, beside the server that it is made for.
class RealClientTest : public testing::Test {
protected:
    RealClientTest() {
        // The addresses below are made from the server's ports, so it starts before the client is
        // configured.
        server.start();
        client.openStorage();
        client.get<quill::UrlRequestBuilder>().configure(
            "http://127.0.0.1:" + std::to_string(server.ports.api) + "/api/");
        client.start<quill::AccessDeniedResendBacklog>();
        client.start<quill::User>();
        client.start<quill::MaintainAuthentication>();
        auto& sockets = client.get<quill::SocketService>();
        const std::pair<const char*, std::uint16_t> servers[] = {
            {"game", server.ports.game}, {"meta", server.ports.meta}, {"chat", server.ports.chat}};
        for (const auto& [name, port] : servers) {
            sockets.addServer(name, "ws://127.0.0.1", {port});
            sockets.startConnection(name);
        }
        // The connections have already been begun here. No welcome is missed as long as messages
        // come in only while pass() advances the client.
        sockets.setConfigLoaded([this](const platform::Message& message) {
            welcomes += std::string(message->at("serverName").as_string()) + " ";
        });
        client.get<quill::RequestLoginToken>().createNewAutomatic(
            false, [this](quill::LoginResult result) { login = result; });
        pass(2);
    }

    // Goes in steps of 0.1 because replies and timers need several rounds. Rounding can add a
    // step: pass(1) makes 11, since ten subtractions leave a tiny rest above zero.
    void pass(double seconds) {
        for (; seconds > 0; seconds -= 0.1) client.advance(0.1);
    }
    // Gives "none" when no reply has come after five seconds, so a lost request fails the
    // comparison instead of blocking.
    std::string settings() {
        std::string reply = "none";
        client.get<quill::RemoteRequestService>().get(
            std::make_shared<quill::RemoteRequest>("getSettings"),
            [&](const json::value& data) { reply = platform::writeJson(data); });
        pass(5);
        return reply;
    }

    ::test::Client client;
    ::test::LocalServer server{client.network, client.clock, client.tweener};
    // Begins as something other than SUCCESS, so a login whose callback never ran is noticed.
    quill::LoginResult login = quill::LoginResult::DISCONNECT;
    std::string welcomes;
};

TEST_F(RealClientTest, LogsInAndLoadsTheContent) {
    EXPECT_EQ(login, quill::LoginResult::SUCCESS);
    EXPECT_EQ(welcomes, "game meta chat ");
    std::string version;
    client.get<quill::CMSSwitcher>().loadLatest([&](const std::string& id) { version = id; });
    pass(1);
    EXPECT_EQ(version, "v1");
    EXPECT_TRUE(client.get<quill::CMSModel>().has("v1"));
}

// Whatever becomes of the server, the player stays in the game.
TEST_F(RealClientTest, ComesBackAfterTheServerHasLostItsMemory) {
    const std::string before = client.get<quill::Auth>().getId();
    welcomes.clear();
    // This server has no file, so a second start knows nobody. The client has to get a new account
    // by itself, which is why its id differs below.
    server.start();
    pass(10);
    EXPECT_EQ(settings(), "{\"notifyEnabled\":true}");
    EXPECT_NE(client.get<quill::Auth>().getId(), before);
    // Compares only the length, 15 characters for the three names, because the connections may
    // come back in another order.
    EXPECT_EQ(welcomes.size(), std::string("game meta chat ").size()) << welcomes;
}

}  // namespace
}  // namespace server::test
