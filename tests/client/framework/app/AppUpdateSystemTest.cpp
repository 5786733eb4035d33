#include <gtest/gtest.h>

#include "client/framework/app/AppUpdateSystem.h"
#include "tests/support/Client.h"

namespace quill {
namespace {

struct FakeLauncher : IClientLauncher {
    bool run(const std::string& command, std::function<void()> ended) override {
        log += "run " + command;
        onEnd = std::move(ended);
        return true;
    }
    bool open(const std::string& file) override {
        log += "open " + file;
        return works;
    }

    std::string log;
    std::function<void()> onEnd;
    bool works = true;
};

TEST(AppUpdateSystem, HandsOverToTheLauncherOnce) {
    const struct {
        const char* os;
        bool works;
        const char* log;
        bool exits;
    } rows[] = {
        {"Windows 10", true, "open windows_launcher.bat", true},
        {"Linux", false, "open windows_launcher.bat", false},
        {"Mac OS 14", true, "run bash open_launcher.sh", false},
    };
    for (const auto& row : rows) {
        SCOPED_TRACE(row.os);
        test::Client client;
        FakeLauncher launcher;
        launcher.works = row.works;
        client.runtime.os = row.os;
        client.injector.mapInstance<IClientLauncher>(launcher);
        client.start<UpdateApp>();
        for (int i = 0; i < 2; ++i) client.send(UpdateEvent::UPDATE, "http://new.client");
        EXPECT_EQ(launcher.log, row.log);
        EXPECT_EQ(client.runtime.exited, row.exits);
        if (launcher.onEnd) launcher.onEnd();
        EXPECT_EQ(client.runtime.exited, row.works);
    }
}

}  // namespace
}  // namespace quill
