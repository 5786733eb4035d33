#include <gtest/gtest.h>

#include <cmath>

#include "client/controller/OutOfDate.h"
#include "client/controller/WindowController.h"
#include "client/core/servers/DecryptCommunication.h"
#include "client/core/servers/ServerConfigData.h"
#include "client/framework/config/BuildSettings.h"
#include "client/framework/identity/Auth.h"
#include "client/framework/sockets/SocketService.h"
#include "platform/data/Cipher.h"
#include "platform/data/Encoding.h"
#include "tests/support/Client.h"
#include "tests/support/SocketServer.h"

namespace quill {
namespace {

struct OutOfDateView : test::PlainView {};

}  // namespace

INJECTABLE(OutOfDateView)

namespace {

class ServerConfigDataTest : public testing::Test {
protected:
    ServerConfigDataTest() {
        client.openStorage();
        client.get<Auth>().saveId("7");
        client.listen(SERVER_CONFIG_UPDATED, [this] { ++updates; });
        for (const auto& [name, port] : {std::pair("meta", 8080), {"game", 80}}) {
            client.get<SocketService>().addServer(name, "127.0.0.1", {port});
            client.get<SocketService>().startConnection(name);
        }
        client.advance(0);
    }
    void authenticate(test::SocketServer& server, json::object flags) {
        flags["route"] = "authenticated";
        server.say(flags);
        client.advance(0.01);
    }

    test::Client client;
    test::SocketServer meta{client.network, 8080};
    test::SocketServer game{client.network, 80};
    ServerConfigData& config = client.get<ServerConfigData>();
    int updates = 0;
};

TEST_F(ServerConfigDataTest, TakesTheFlagsOfTheMetaServerOnly) {
    EXPECT_TRUE(std::isnan(config.videoPackTimeHours));
    authenticate(game, {{"useShards", true}});
    EXPECT_FALSE(config.isLoaded || config.useShards || updates > 0);

    authenticate(meta, {{"showPlayerStars", "false"},
                        {"useShards", 0},
                        {"rankingLevel", "7.9"},
                        {"aiGameLocation", "elsewhere"},
                        {"lockPacks", {"a", "b"}},
                        {"chatLink", nullptr}});
    EXPECT_TRUE(config.isLoaded && config.showPlayerStars && config.useBlurShrouds);
    EXPECT_FALSE(config.useShards);
    EXPECT_EQ(config.rankingLevel, 7);
    EXPECT_EQ(config.aiGameLocation, "game");
    EXPECT_EQ(config.lockPacks, (std::vector<std::string>{"a", "b"}));
    EXPECT_EQ(config.rewardedVideoMaxStack, 1);
    EXPECT_EQ(config.videoPackTimeHours, 4);

    authenticate(meta, {{"aiGameLocation", "ai"}, {"useBlurShrouds", false}});
    EXPECT_FALSE(config.showPlayerStars || config.useBlurShrouds);
    EXPECT_EQ(config.aiGameLocation, "ai");
    EXPECT_EQ(updates, 2);
}

TEST_F(ServerConfigDataTest, RequiresAnUpgradeOfOlderBuilds) {
    client.get<WindowController>().add<OutOfDateView>();
    authenticate(meta, {{"minAppVersion", 1726}});
    EXPECT_TRUE(client.get<OutOfDate>().isAllowed("game"));
    authenticate(meta, {{"minAppVersion", 1727}});
    EXPECT_FALSE(client.get<OutOfDate>().isAllowed("game"));
}

std::string errorOf(const DecryptCommunication& communication, const std::string& data) {
    try {
        communication.decrypt(data);
    } catch (const std::exception& error) {
        return error.what();
    }
    return "none";
}

TEST(DecryptCommunication, ReadsEncipheredMessagesAndTellsNoSecrets) {
    test::Client client;
    const auto& communication = client.get<DecryptCommunication>();
    std::string& key = client.get<BuildSettings>().payloadKey;
    EXPECT_EQ(errorOf(communication, std::string(34, '0')), "INVALID KEY!");
    key = "0123456789abcdefghijklmnopqrstuv";
    const auto encipher = [&](const char* text) {
        return platform::toHex(*platform::encipherCbc(key, text));
    };
    EXPECT_EQ(communication.decrypt(encipher(R"({"hand":["ü"]})")), (json::value{{"hand", {"ü"}}}));
    EXPECT_EQ(errorOf(communication, std::string(32, '0')), "INVALID CONTENT!");
    EXPECT_EQ(errorOf(communication, "xyz"), "INVALID CONTENT!");
    EXPECT_NE(errorOf(communication, std::string(34, '0')), "none");
    EXPECT_EQ(errorOf(communication, encipher("{hand")), "decrypt parse error");
    client.get<Config>().os = OS_PC;
    EXPECT_EQ(communication.decrypt(encipher("{hand")), json::value());
}

}  // namespace
}  // namespace quill
