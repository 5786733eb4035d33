#include <gtest/gtest.h>

#include "client/core/account/User.h"
#include "tests/client/core/account/AccountClient.h"

namespace quill {
class SyncTimezone;
}  // namespace quill

namespace quill {
namespace {

TEST(SyncTimezone, TellsTheServerEveryOtherDayForEachAccount) {
    AccountClient client;
    client.api.answer("setTimezone", nullptr);
    client.clock.setTimeZoneOffset(-345);
    const auto heardAfter = [&](double seconds) {
        client.advance(seconds);
        client.stage.setActive(false);
        client.stage.setActive(true);
        client.advance(0);
        return client.api.heard();
    };
    client.start<SyncTimezone>();
    EXPECT_EQ(heardAfter(1), "");
    client.get<User>().setup(DEVICE_LOGIN);
    EXPECT_EQ(heardAfter(0), "setTimezone ");
    EXPECT_EQ(client.api.lastVars, (json::object{{"timezoneOffset", -5}}));
    EXPECT_EQ(heardAfter(172'799), "");
    EXPECT_EQ(heardAfter(1), "setTimezone ");
    client.get<User>().setup(ANNS_LOGIN);
    EXPECT_EQ(heardAfter(0), "setTimezone ");
}

}  // namespace
}  // namespace quill
