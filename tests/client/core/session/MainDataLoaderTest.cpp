#include <gtest/gtest.h>

#include "base/FastEventBus.h"
#include "client/core/account/User.h"
#include "client/core/decks/UserDecksModel.h"
#include "client/core/session/MainDataLoader.h"
#include "tests/client/core/account/AccountClient.h"

namespace quill {
namespace {

/// A client that asks for what the account has. Whoever waits for it keeps the screen locked, so it
/// always has to end.
struct MainDataLoaderTest : testing::Test, AccountClient {
    MainDataLoaderTest() {
        get<User>().setup(DEVICE_LOGIN);
        api.answer("getStartupData", dataOf("device"));
        seen();
    }

    static json::object dataOf(const std::string& user) {
        return {{"userId", user},
                {"decksAndLevels", {{"decks", json::array{{{"_id", "of " + user}}}}}}};
    }
    std::string deck() {
        const auto& decks = get<UserDecksModel>().all();
        return decks.empty() ? "" : decks[0]->id;
    }

    MainDataLoader& loader = get<MainDataLoader>();
};

TEST_F(MainDataLoaderTest, AsksOnceForAllWhoWaitAndOnceForEachUser) {
    loader.execute(note());
    loader.execute(note());
    EXPECT_EQ(seen(), "accepted accepted ");
    loader.execute(note());
    EXPECT_EQ(seen(), "accepted ");
    EXPECT_EQ(api.heard(), "getStartupData ");
    EXPECT_EQ(deck(), "of device");
    get<User>().setup(ANNS_LOGIN);
    api.answer("getStartupData", dataOf("ann"));
    loader.execute(note());
    EXPECT_EQ(seen(), "accepted ");
    EXPECT_EQ(deck(), "of ann");
    get<FastEventBus>().send(UserEvent::CLEAR);
    EXPECT_EQ(deck(), "");
    get<User>().setup(ANNS_LOGIN);
    loader.execute(note());
    EXPECT_EQ(seen(), "accepted ");
    EXPECT_EQ(deck(), "of ann") << "who logs out and in again has everything as before";
}

TEST_F(MainDataLoaderTest, AsksAgainWhenAnotherUserComesMeanwhile) {
    loader.execute(note());
    get<User>().setup(ANNS_LOGIN);
    EXPECT_EQ(seen(), "refused ") << "these are another account's";
    EXPECT_EQ(deck(), "");
    loader.execute(note());
    api.answer("getStartupData", dataOf("ann"));
    EXPECT_EQ(seen(), "accepted ");
}

TEST_F(MainDataLoaderTest, EndsWhateverTheServerSays) {
    const char* const answers[] = {"desync", "maintenance", "no JSON",
                                   R"({"response": {"userId": "device"}})"};
    for (const char* answer : answers) {
        SCOPED_TRACE(answer);
        api.fail("getStartupData", answer);
        loader.execute(note());
        for (int i = 0; i < 10; ++i) advance(1);
        EXPECT_EQ(seen(), "refused ");
    }
}

}  // namespace
}  // namespace quill
