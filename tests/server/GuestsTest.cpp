#include <spdlog/sinks/ostream_sink.h>
#include <spdlog/spdlog.h>

#include <algorithm>
#include <sstream>

#include "platform/files/MemoryFiles.h"
#include "platform/tween/Clock.h"
#include "platform/tween/Tweener.h"
#include "server/machine/Guests.h"
#include "server/machine/ThriftySink.h"
#include "tests/support/network/MemoryNetwork.h"

namespace server::test {

// Somebody with twenty accounts wants all that they can get, in the same house as two others.
TEST(GuestsTest, LetNobodyBesideAGreedyOneWait) {
    platform::Clock clock;
    platform::Tweener tweener(clock);
    platform::MemoryNetwork network;
    const platform::MemoryFiles files;
    const Machine machine{network, clock, tweener, files, *spdlog::default_logger()};
    Guests guests(machine, 30);
    const Guest brother{"1.2.3.4", "brother"};
    const Guest newcomer{"1.2.3.4"};
    double served = 0;
    double longest = 0;
    for (int i = 0; i < 3000; ++i, tweener.advance(0.02)) {
        for (int account = 0; account < 20; ++account) {
            const Guest greedy{"1.2.3.4", std::to_string(account)};
            if (guests.wait(greedy) > 0) continue;
            guests.charge(greedy, 0.2);
            served += 0.2;
        }
        if (i % 50 == 0) {
            longest = std::max({longest, guests.wait(brother), guests.wait(newcomer)});
            guests.charge(brother, 0.1);
        }
    }
    EXPECT_EQ(longest, 0);
    EXPECT_LT(served, 400) << "in a minute";
    EXPECT_GT(served, 100);
}

TEST(GuestsTest, AreKnownByTheirHomes) {
    const struct {
        const char* peer;
        const char* home;
    } rows[] = {
        {"10.0.0.7:5000", "10.0.0.7"},
        {"::ffff:10.0.0.7:5000", "10.0.0.7"},
        {"2001:db8:1:2:3:4:5:6:5000", "2001:db8:1:2::"},
        {"2001:db8:1:2:ffff::1:5000", "2001:db8:1:2::"},
    };
    for (const auto& row : rows) EXPECT_EQ(addressOf(row.peer), row.home) << row.peer;
}

TEST(ThriftySinkTest, LeavesOutWhatFillsTheDisk) {
    std::ostringstream text;
    ThriftySink sink(std::make_shared<spdlog::sinks::ostream_sink_st>(text));
    auto time = spdlog::log_clock::now();
    const std::string line(1000, 'x');
    const auto log = [&](const std::string& words) {
        sink.log({time, {}, "server", spdlog::level::info, words});
    };
    for (int i = 0; i < 100'000; ++i) log(line);
    EXPECT_GT(text.str().size(), 10'000'000u);
    EXPECT_LT(text.str().size(), 20'000'000u);
    time += std::chrono::seconds(10);
    log("somebody comes");
    EXPECT_NE(text.str().find("lines were left out"), std::string::npos);
    EXPECT_NE(text.str().find("somebody comes"), std::string::npos);
}

}  // namespace server::test
