#include <gtest/gtest.h>

#include "client/core/account/User.h"
#include "platform/data/Json.h"
#include "tests/support/Client.h"
#include "wire/messages/Account.h"

namespace quill {
class MigrateStorage;
}  // namespace quill

namespace quill {
namespace {

struct Migration : testing::Test, test::Client {
    ILocalStorage& store = get<ILocalStorage>();

    void keepAsBefore(const std::string& name, const json::value& value) {
        ASSERT_TRUE(files.write("com.quillmarch.game" + name, platform::writeJson(value)));
    }
    std::string flags() {
        std::string text;
        for (const char* flag : {"isComplete", "migration_2", "migration_3"}) {
            text += store.getAsString("isMigrationComplete", flag) + " ";
        }
        return text;
    }
    void logIn() {
        start<MigrateStorage>();
        openStorage();
        EXPECT_EQ(flags(), "   ");
        get<User>().setup({.id = "7", .token = "t", .name = "Ann"});
        advance(2);
    }
};

TEST_F(Migration, HasNothingToDoOnANewDevice) {
    logIn();
    EXPECT_EQ(flags(), "1 1 1 ");
    EXPECT_FALSE(store.has("sound", "musicVolume"));
}

TEST_F(Migration, CopiesWhatTheReleaseBeforeKept) {
    keepAsBefore("authdevicePassword", "secret");
    keepAsBefore("authsteamId", 5);
    keepAsBefore("userNuxProcessVictory__7", true);
    keepAsBefore("userNuxOpenPack_8", true);
    keepAsBefore("soundmusicVolume", 0.25);
    keepAsBefore("soundsoundFxVolume", 0);
    logIn();
    EXPECT_EQ(flags(), "1 1 1 ");
    EXPECT_EQ(store.getData("auth", "devicePassword"), "secret");
    EXPECT_EQ(store.getData("auth", "steamId"), nullptr);
    EXPECT_EQ(store.getData("userNux", "ProcessVictory__7"), true);
    EXPECT_FALSE(store.has("userNux", "OpenPack_8"));
    EXPECT_EQ(store.getData("sound", "musicVolume"), 0.25);
    EXPECT_FALSE(store.has("sound", "soundFxVolume"));
    EXPECT_TRUE(files.exists("com.quillmarch.gamesoundmusicVolume"));
}

TEST_F(Migration, TriesAgainWhenACopyFailed) {
    keepAsBefore("soundmusicVolume", 0.25);
    openStorage();
    get<User>().setup({.id = "7", .token = "t", .name = "Ann"});
    advance(2);
    files.failWrites({"No space left on device", 28});
    start<MigrateStorage>();
    advance(2);
    files.failWrites({});
    EXPECT_EQ(store.getAsString("isMigrationComplete", "migration_3"), "");

    test::Client next;
    next.files = files;
    next.openStorage();
    next.start<MigrateStorage>();
    next.advance(2);
    EXPECT_EQ(next.get<ILocalStorage>().getData("sound", "musicVolume"), 0.25);
    EXPECT_EQ(next.get<ILocalStorage>().getAsString("isMigrationComplete", "migration_3"), "1");
}

}  // namespace
}  // namespace quill
