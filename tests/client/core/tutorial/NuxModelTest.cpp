#include <gtest/gtest.h>

#include "client/core/account/User.h"
#include "client/core/analytics/AnalyticsController.h"
#include "client/framework/config/BuildSettings.h"
#include "platform/data/Json.h"
#include "rules/play/tutorial/NuxModel.h"
#include "tests/support/ApiServer.h"
#include "tests/support/Client.h"
#include "wire/messages/Account.h"

namespace quill {
namespace {

TEST(NuxModel, KeepsAndReportsEachStepOnceForThePlayerOrTheInstallation) {
    test::Client client;
    test::ApiServer api{client.network};
    auto& settings = client.get<BuildSettings>();
    settings.analyticsAddress = std::string(test::ApiServer::ADDRESS) + "events";
    settings.analyticsKey = "key";
    client.openStorage();
    auto& nux = client.get<NuxModel>();
    int heard = 0;
    client.listen(NuxModel::STEP_COMPLETE, [&] { ++heard; });
    const struct {
        const char* player;
        const char* step;
        bool always;
        const char* reported;  // empty: nothing
    } rows[] = {
        {"ann", "FirstMatch", false, "NUX_FirstMatch"},
        {"bea", "FirstMatch", false, ""},  // somebody on this device has played it
        {"ann", "SubmitButton", false, "NUX_SubmitButton"},
        {"ann", "SubmitButton", false, ""},
        {"bea", "SubmitButton", false, "NUX_SubmitButton"},
        {"bea", "SecondTurnAct", false, ""},
        {"bea", "agro_intro", true, "NUX_agro_intro"},
        {"bea", "ProcessVictory_nux_1_jun_2017", false, "NUX_ProcessVictory_nux_1_jun_2017"},
    };
    for (const auto& row : rows) {
        SCOPED_TRACE(std::string(row.player) + " " + row.step);
        client.get<User>().setup({.id = row.player, .name = row.player});
        client.advance(1);
        api.heard();
        api.lastVars = {};
        const int before = heard;
        nux.complete(row.step, row.always, {{"turns", 9}});
        client.advance(0);
        EXPECT_EQ(heard, before + 1);
        EXPECT_TRUE(nux.isComplete(row.step));
        const std::string sent = api.heard();
        EXPECT_EQ(sent.empty(), row.reported[0] == 0) << sent;
        if (sent.empty()) continue;
        const auto event = platform::parseJson(std::string(api.lastVars["event"].get_string()));
        EXPECT_EQ(event->at("event_type"), row.reported);
        EXPECT_EQ(event->at("event_properties"), (json::object{{"turns", 9}, {"nuxVersion", 112}}));
    }
}

}  // namespace
}  // namespace quill
