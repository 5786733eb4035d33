/*
 * Checks how settings are read from the text of a file and from the arguments of a program. Text
 * is judged as a whole and a failure names the faulty line or value, while arguments that are no
 * settings are handed back to the caller.
 */
#include <gmock/gmock.h>

#include "apps/common/Settings.h"

using apps::Settings;
using testing::ElementsAre;
using testing::HasSubstr;

namespace {

TEST(Settings, ReadsLinesAndSaysWhichOneIsWrong) {
    // An empty error means that the text must be read without complaint. The port 70000 fails
    // because ports end at 65535, and "80a" because digits at the start are not enough.
    const struct {
        const char* name;
        const char* text;
        const char* error;
    } rows[] = {
        {"as the play command writes them", "host=127.0.0.1\ngame=4002\n", ""},
        {"as a person writes them", "# mine\n\n  os = pc \r\npackaged = /a folder", ""},
        {"an unknown name", "os = pc\nsound = 1", "line 2: there is no setting \"sound\""},
        {"an unknown system", "os = palm", "line 1: \"palm\" is no value"},
        {"no port", "game = 70000", "\"70000\" is no value"},
        {"half a number", "game = 80a", "\"80a\" is no value"},
        {"no value", "game", "line 1: \"=\" is missing"},
    };
    for (const auto& row : rows) {
        SCOPED_TRACE(row.name);
        const auto read = Settings().readLines(row.text);
        if (*row.error) {
            ASSERT_FALSE(read);
            EXPECT_THAT(read.error().text, HasSubstr(row.error));
        } else {
            EXPECT_TRUE(read) << read.error().text;
        }
    }
}

TEST(Settings, LeavesOtherArgumentsToTheProgram) {
    const char* arguments[] = {"drive", "--game", "4002", "--real", "script", "--os", "ios"};
    Settings settings;
    // The program's own name is dropped, and "--real" is passed on together with "script" in their
    // old order.
    const auto others = settings.readArguments(7, const_cast<char**>(arguments));
    ASSERT_TRUE(others);
    EXPECT_THAT(*others, ElementsAre("--real", "script"));
    EXPECT_EQ(settings.game, 4002);
    EXPECT_EQ(settings.os, "ios");
    // A count of 2 ends the list right after "--game", so its value is out of reach.
    EXPECT_FALSE(settings.readArguments(2, const_cast<char**>(arguments))) << "a value is missing";
}

}  // namespace
