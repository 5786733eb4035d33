#include <gtest/gtest.h>

#include "client/framework/localization/TimerDisplay.h"
#include "tests/support/Client.h"

namespace quill {
namespace {

TEST(TimerDisplay, SaysTimesInWords) {
    test::Client client;
    std::map<std::string, std::string> texts;
    for (const char* unit : {"day", "hour", "minute", "second"}) {
        const std::string name(unit);
        texts["timeSimple." + name] = "#* " + name;
        texts["timeSimple." + name + "s"] = "#* " + name + "s";
        texts["time." + name + "s"] = name == "second" ? "#* s" : "#* " + name + "s #*";
    }
    client.setTexts(texts);
    const auto& times = client.get<TimerDisplay>();
    const struct {
        double seconds;
        const char* simple;
        const char* two;
        const char* clock;
    } rows[] = {
        {-5, "-5 second", "-5 s", "00:00"},         {1, "1 second", "1 s", "00:01"},
        {59.9, "59 seconds", "59 s", "00:59"},      {60, "1 minute", "60 s", "01:00"},
        {61, "1 minute", "1 minutes 1", "01:01"},   {3600, "1 hour", "60 minutes 0", "1:00:00"},
        {7260, "2 hours", "2 hours 1", "2:01:00"},  {86400, "1 day", "24 hours 0", "24:00:00"},
        {180000, "2 days", "2 days 2", "2 days 2"},
    };
    for (const auto& row : rows) {
        EXPECT_EQ(times.getSimpleText(row.seconds), row.simple);
        EXPECT_EQ(times.getTimerDisplay(row.seconds), row.two);
        EXPECT_EQ(times.clockTimer(row.seconds), row.clock);
    }
}

}  // namespace
}  // namespace quill
