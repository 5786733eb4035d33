#include <gtest/gtest.h>

#include "client/core/ads/RewardedVideoControl.h"
#include "client/core/servers/ServerConfigData.h"
#include "client/framework/identity/Auth.h"
#include "client/framework/sockets/SocketService.h"
#include "tests/support/Client.h"
#include "tests/support/SocketServer.h"

namespace quill {
namespace {

struct FakeNetwork : IRewardedVideoNetwork {
    FakeNetwork(std::string networkName, bool hasVideo)
        : name(std::move(networkName)), available(hasVideo) {}

    void init() override {
        if (name == "broken") throw std::runtime_error("no key");
    }
    void start() override {}
    std::string getName() const override { return name; }
    bool requestVideo() override { return ++plays > 0; }
    bool isAdAvailable() override { return available; }
    std::string getUserIdForAds() const override { return "viewer"; }

    std::string name;
    bool available;
    int plays = 0;
};

struct RewardedVideo : testing::Test, test::Client {
    RewardedVideo() {
        injector.mapInterface<IRewardedVideo, RewardedVideoControl>();
        get<ServerConfigData>().rewardedVideo = true;
    }

    std::shared_ptr<FakeNetwork> add(const std::string& name, bool available) {
        const auto network = std::make_shared<FakeNetwork>(name, available);
        get<IRewardedVideo>().addNetwork([network] { return network; });
        return network;
    }
    void prefer(std::vector<std::string> names) {
        get<ServerConfigData>().adNetworkPriority = std::move(names);
        send(SERVER_CONFIG_UPDATED);
    }
};

TEST_F(RewardedVideo, PlaysFromTheNetworksThatTheServerPrefers) {
    auto& videos = get<IRewardedVideo>();
    const auto first = add("first", true);
    const auto second = add("second", true);
    const auto empty = add("empty", false);
    const auto unknown = add("unknown", true);
    add("broken", true);
    openStorage();
    EXPECT_FALSE(videos.isSystemAvailable());
    EXPECT_FALSE(videos.requestVideo());

    prefer({"broken", "nobody", "empty", "second", "first"});
    EXPECT_TRUE(videos.isSystemAvailable());
    EXPECT_TRUE(videos.requestVideo());
    EXPECT_EQ(first->plays + empty->plays + unknown->plays, 0);
    EXPECT_EQ(second->plays, 1);
    prefer({"empty"});
    EXPECT_FALSE(videos.isAdAvailable());
}

TEST_F(RewardedVideo, RedeemsEachWatchedVideoByItself) {
    test::SocketServer server{network, 80};
    openStorage();
    get<Auth>().saveId("7");
    get<SocketService>().addServer("meta", "ws://127.0.0.1", {80});
    get<SocketService>().startConnection("meta");
    advance(0);
    server.say({{"route", "authenticated"}});
    const auto network = add("first", true);
    prefer({"first"});
    advance(0);
    server.heard();
    const auto heardAfter = [&](double seconds) {
        advance(seconds);
        return server.heard();
    };

    for (int i = 0; i < 3; ++i) network->onVideoComplete();
    for (int i = 0; i < 3; ++i) {
        EXPECT_TRUE(get<IRewardedVideo>().isWaitingForServerUpdate());
        EXPECT_EQ(heardAfter(0), "redeemVideo ");
        EXPECT_EQ(server.lastMessage["clientId"], "viewer");
        server.say({{"route", "redeemVideoResult"}});
        advance(0);
    }
    EXPECT_FALSE(get<IRewardedVideo>().isWaitingForServerUpdate());
    EXPECT_EQ(heardAfter(0), "");
}

}  // namespace
}  // namespace quill
