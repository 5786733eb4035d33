/*
 * Tests the server from outside, through its HTTP interface, its sockets, its log and the files it
 * stores, and then the pool of workers by itself. Requests go in by ask, get and post, and the
 * assertions read the replies and what was left behind. A test that needs another setup sets
 * fields of the server first, then calls start and makes its player afterwards. Time is moved by
 * advance, so limits that ease with time are tested without waiting, while the test of the workers
 * has a real thread and has to poll until the results arrive.
 */
#include "server/machine/Workers.h"
#include "tests/server/ServerTest.h"

namespace server::test {

using ApiTest = ServerTest;

TEST_F(ApiTest, AnswersWhateverComes) {
    const json::object player = newPlayer();
    const auto token = "?_sys_id=" + std::string(player.at("id").as_string()) +
                       "&_sys_token=" + std::string(player.at("token").as_string());
    const auto vars = [](const json::object& values) { return quill::encodeVars(values); };
    // The sizes pick the refusal: a name of 9 << 20 (9,437,184) characters and one of 100,000 are
    // both unreadable, while a short object in place of a name is read and judged invalid. In an
    // address 6,000 characters still pass and 20,000 exceed the header limit.
    const struct {
        const char* name;
        platform::HttpRequest request;
        json::value reply;
    } rows[] = {
        {"rubbish", {"POST", "/api/checkUsernameV2", "rubbish"}, "unreadable request"},
        {"no body", {"POST", "/api/checkUsernameV2", ""}, "unreadable request"},
        {"a body that swells",
         {"POST", "/api/checkUsernameV2", vars({{"username", std::string(9 << 20, 'a')}})},
         "unreadable request"},
        {"a long name",
         {"POST", "/api/checkUsernameV2", vars({{"username", std::string(100'000, 'a')}})},
         "unreadable request"},
        {"a name of another kind",
         {"POST", "/api/checkUsernameV2", vars({{"username", {{"a", 1}}}})},
         {{"response", {{"result", "invalid"}}}}},
        {"a long report",
         {"GET", "/api/error?message=" + std::string(6000, 'a'), ""},
         {{"response", {{"result", "success"}}}}},
        {"a long address",
         {"GET", "/api/error?message=" + std::string(20'000, 'a'), ""},
         "header limit exceeded"},
        {"no login", {"GET", "/api/getStartupCardsOnly", ""}, "access_denied"},
        {"nothing yet",
         {"GET", "/api/getStartupCardsOnly" + token, ""},
         {{"response", {{"cards", json::array()}}}}},
        {"unknown", {"GET", "/api/nobodyKnows" + token, ""}, {{"response", nullptr}}},
        {"news, without a login", {"GET", "/api/getNews.php", ""}, {{"response", json::array()}}},
        {"another place", {"GET", "/", ""}, "not found"},
    };
    for (const auto& row : rows) {
        SCOPED_TRACE(row.name);
        EXPECT_EQ(ask(row.request, server.ports.api), row.reply);
    }
    const auto startup = ask({"GET", "/api/getStartupData" + token, ""}, server.ports.api);
    EXPECT_EQ(startup.at("response").at("userId"), player.at("id"));
}

// What comes short and grows long takes the server time before it knows who asks.
TEST_F(ApiTest, ReadsOnlyWhatIsShortWhereSomebodySendsMuch) {
    // Static because the lambda captures nothing and stays in the server after the test body has
    // ended. Each call gives 0.001 more than the last, so the measured work depends on the number
    // of calls and not on the speed of the machine.
    static double seconds = 0;
    server.worked = [] { return seconds += 0.001; };
    server.start();
    const json::object player = newPlayer();
    const json::object swelling = {{"username", std::string(60'000, 'a')}};
    // Counts the replies before the first "busy", and the bound of 1000 ends the loop if that
    // never comes.
    int read = 0;
    while (read < 1000 && post("checkUsernameV2", swelling) != "busy") ++read;
    EXPECT_GT(read, 10);
    EXPECT_LT(read, 40);
    EXPECT_EQ(post("getSettings", proof(player)).at("response").at("notifyEnabled"), true)
        << "others there go on";
    // A second later the same long request is judged again instead of being put off.
    advance(1);
    EXPECT_EQ(result(post("checkUsernameV2", swelling)), "invalid");
}

TEST_F(ApiTest, KeepsSecretsToItself) {
    const Folder folder;
    // Set before start, and the player is made after it, so that the account lands in the file
    // searched below.
    server.file = folder.path / "server.db";
    server.start();
    const json::object player = newPlayer();
    const std::string token(player.at("token").as_string());
    post("submitAuthV2", proof(player, {{"method", "update_password"}, {"pass", "my password"}}));
    post("submitAuthV2",
         {{"method", "password"}, {"userId", player.at("id")}, {"pass", "a guess"}});
    get("error", "message=failed%0Aready%20api=1%20" + token + "&_sys_token=" + token);
    get("nobodyKnows", "_sys_token=" + token);
    const auto socket = connect(server.ports.game);
    logIn(*socket, player);
    say(*socket, {{"route", "unknown " + token}, {"token", token}});

    // The %0A of the message arrives as a line break and is logged as "?", so a report can't start
    // a log line of its own, and the token is logged as "***".
    EXPECT_NE(server.log().find("reports: failed?ready api=1 ***"), std::string::npos);
    std::string memory;
    for (const auto& file : std::filesystem::directory_iterator(folder.path)) {
        memory += ::test::readFile(file.path());
    }
    // Shows that the search reads real data: without a hit for the id, the missing secrets below
    // would prove nothing.
    EXPECT_NE(memory.find(player.at("id").as_string()), std::string::npos);
    for (const std::string& secret :
         {token, std::string(DEVICE), std::string("my password"), std::string("a guess")}) {
        EXPECT_EQ(server.log().find(secret), std::string::npos) << secret;
        EXPECT_EQ(memory.find(secret), std::string::npos) << secret;
    }
    // The folder is a local and goes before the fixture's server does, so the server has to let go
    // of its file here.
    server.stop();
}

TEST_F(ApiTest, KeepsItsLogFromSwelling) {
    // 500 steps of 0.002 make one second. Every report is answered with success, but 10,000
    // characters leave less than 20 for each, so they can't all be written at length.
    for (int i = 0; i < 500; ++i, advance(0.002)) {
        EXPECT_EQ(result(get("error", "message=same")), "success");
    }
    EXPECT_LT(server.log().size(), 10'000);
    advance(60);
    get("error", "message=another");
    EXPECT_NE(server.log().find("reports: another"), std::string::npos);
}

TEST(WorkersTest, WorkAsideAndTurnAwayWhatIsTooMuch) {
    platform::MemoryNetwork network;
    std::mutex gate;
    int taken = 0;
    int finished = 0;
    int finishedBefore = 0;
    {
        Workers workers(network, 1);  // of several any may be the slower one
        {
            // Jobs block on this gate, so none can finish while the crowd is queued, and taken
            // ends as the number accepted before the first refusal.
            const std::lock_guard closed(gate);
            const auto job = [&]() -> std::function<void()> {
                const std::lock_guard lock(gate);
                return [&] { ++finished; };
            };
            while (taken < 1000 && workers.run("crowd", job)) ++taken;
            // Accepted right after the crowd was refused, so the limit counts for each name and
            // not for the whole pool.
            EXPECT_TRUE(workers.run("modest", [&]() -> std::function<void()> {
                return [&] { finishedBefore = finished; };
            }));
            network.poll();
            EXPECT_EQ(finished, 0);
        }
        EXPECT_GT(taken, 10);
        EXPECT_LT(taken, 1000);
        // Results come in only through poll, and finished has no lock because of that. The bound
        // keeps a lost job from hanging the test.
        for (int i = 0; i < 1000 && finished < taken; ++i)
            network.poll(std::chrono::milliseconds(20));
        EXPECT_EQ(finished, taken);
        EXPECT_LT(finishedBefore, 4) << "nobody waits for a crowd of somebody else's wishes";
        // Its result may be ready or not when the scope ends and the workers go. Either way the
        // poll below must not run it.
        workers.run("crowd", [&]() -> std::function<void()> { return [&] { ++finished; }; });
    }
    network.poll();
    EXPECT_EQ(finished, taken) << "nothing comes back once the workers are gone";
}

}  // namespace server::test
