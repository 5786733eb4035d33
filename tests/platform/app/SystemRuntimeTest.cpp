/*
 * Checks how the runtime turns a locale variable into a language tag and which addresses it hands
 * to the browser. The second test puts a script named xdg-open first in PATH and reads from its
 * notes what it was started with.
 */
#include <gtest/gtest.h>
#include <sys/wait.h>

#include <cstdlib>
#include <filesystem>
#include <fstream>

#include "platform/app/SystemRuntime.h"
#include "tests/support/Folder.h"

using namespace platform;

namespace {

TEST(SystemRuntime, ReadsTheLocaleOfTheEnvironment) {
    // What follows the dot or the @ is dropped and the underscore becomes a hyphen. C and POSIX
    // name no language, so they give en-US.
    const struct {
        const char* variable;
        const char* locale;
    } rows[] = {
        {"de_DE.UTF-8", "de-DE"}, {"sr_RS@latin", "sr-RS"}, {"fr", "fr"},
        {"C.UTF-8", "en-US"},     {"POSIX", "en-US"},       {"", "en-US"},
    };
    for (const auto& row : rows) EXPECT_EQ(localeOf(row.variable), row.locale) << row.variable;
}

TEST(SystemRuntime, GivesTheBrowserWebAddressesAndNothingElse) {
    // A browser that only notes how it was started.
    const test::Folder folder;
    const auto notes = folder.path / "notes";
    std::ofstream(folder.path / "xdg-open")
        << "#!/bin/sh\nprintf '%s|' \"$@\" >> " << notes << "\n";
    std::filesystem::permissions(folder.path / "xdg-open", std::filesystem::perms::owner_all);
    const std::string path = std::getenv("PATH");
    // The script's folder goes in front, to be found before a real xdg-open. The old value is put
    // back at the end, because the environment belongs to the whole process.
    setenv("PATH", (folder.path.string() + ":" + path).c_str(), 1);

    SystemRuntime runtime;
    for (const char* address : {"file:///etc/passwd", "javascript:alert(1)", "--help", "/bin/sh",
                                "http://a b", "http://a\n", ""}) {
        EXPECT_FALSE(runtime.openAddress(address)) << address;
    }
    EXPECT_TRUE(runtime.openAddress("https://example.com/?a=$(id)&b=';'"));
    // The script runs as a child process, so its notes may be read only after it has ended.
    wait(nullptr);

    // The script writes a bar after each argument. One bar at the end shows that the address came
    // as a single argument and that no shell acted on its signs.
    EXPECT_EQ(test::readFile(notes), "https://example.com/?a=$(id)&b=';'|");
    setenv("PATH", path.c_str(), 1);
}

}  // namespace
