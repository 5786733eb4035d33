#include <gtest/gtest.h>

#include "core/cms/CMSModel.h"
#include "core/cms/loading/CMSSwitcher.h"
#include "core/user/User.h"
#include "core/user/auth/MaintainAuthentication.h"
#include "core/user/auth/RequestLoginToken.h"
#include "framework/app/identity/Auth.h"
#include "framework/remote/http/AccessDeniedResendBacklog.h"
#include "framework/remote/http/RemoteRequest.h"
#include "framework/remote/http/RemoteRequestService.h"
#include "framework/remote/http/UrlRequestBuilder.h"
#include "framework/remote/socket/SocketService.h"
#include "platform/data/Json.h"
#include "tests/support/Client.h"
#include "tests/support/LocalServer.h"

namespace server::test {
namespace {

/// The game's own client, without a screen, beside the server that it is made for.
class RealClientTest : public testing::Test {
protected:
    RealClientTest() {
        server.start();
        client.openStorage();
        client.get<client::UrlRequestBuilder>().configure(
            "http://127.0.0.1:" + std::to_string(server.ports.api) + "/api/");
        client.start<client::AccessDeniedResendBacklog>();
        client.start<client::User>();
        client.start<client::MaintainAuthentication>();
        auto& sockets = client.get<client::SocketService>();
        const std::pair<const char*, std::uint16_t> servers[] = {
            {"game", server.ports.game}, {"meta", server.ports.meta}, {"chat", server.ports.chat}};
        for (const auto& [name, port] : servers) {
            sockets.addServer(name, "ws://127.0.0.1", {port});
            sockets.startConnection(name);
        }
        sockets.setConfigLoaded([this](const platform::Message& message) {
            welcomes += std::string(message->at("serverName").as_string()) + " ";
        });
        client.get<client::RequestLoginToken>().createNewAutomatic(
            false, [this](client::LoginResult result) { login = result; });
        pass(2);
    }

    void pass(double seconds) {
        for (; seconds > 0; seconds -= 0.1) client.advance(0.1);
    }
    std::string settings() {
        std::string reply = "none";
        client.get<client::RemoteRequestService>().get(
            std::make_shared<client::RemoteRequest>("getSettings"),
            [&](const json::value& data) { reply = platform::writeJson(data); });
        pass(5);
        return reply;
    }

    ::test::Client client;
    ::test::LocalServer server{client.network, client.clock, client.tweener};
    client::LoginResult login = client::LoginResult::DISCONNECT;
    std::string welcomes;
};

TEST_F(RealClientTest, LogsInAndLoadsTheContent) {
    EXPECT_EQ(login, client::LoginResult::SUCCESS);
    EXPECT_EQ(welcomes, "game meta chat ");
    std::string version;
    client.get<client::CMSSwitcher>().loadLatest([&](const std::string& id) { version = id; });
    pass(1);
    EXPECT_EQ(version, "v1");
    EXPECT_TRUE(client.get<client::CMSModel>().has("v1"));
}

// Whatever becomes of the server, the player stays in the game.
TEST_F(RealClientTest, ComesBackAfterTheServerHasLostItsMemory) {
    const std::string before = client.get<client::Auth>().getId();
    welcomes.clear();
    server.start();
    pass(10);
    EXPECT_EQ(settings(), "{\"notifyEnabled\":true}");
    EXPECT_NE(client.get<client::Auth>().getId(), before);
    EXPECT_EQ(welcomes.size(), std::string("game meta chat ").size()) << welcomes;
}

}  // namespace
}  // namespace server::test
