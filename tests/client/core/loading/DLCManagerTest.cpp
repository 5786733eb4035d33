/*
 * Runs the download of pictures named in the content against a small HTTP server inside the test.
 * The fixture opens the storage, listens for the end of each run, starts the server and only then
 * asks for the DLCManager. A test loads content with announce(), lets simulated time pass with
 * wait(), and then compares the requested names, the run results and the stored files.
 */
#include <gmock/gmock.h>

#include "client/controller/WindowController.h"
#include "client/core/loading/DLCManager.h"
#include "client/framework/assets/BoneAssetLoader.h"
#include "client/framework/storage/IFileStorage.h"
#include "tests/support/Content.h"

namespace quill {

namespace {
struct AlertDialogView : test::PlainView {};
}  // namespace
INJECTABLE(AlertDialogView)

namespace {

using testing::ElementsAre;

struct Downloads : testing::Test, test::Client {
    Downloads() {
        openStorage();
        // Each finished run adds one sign, so "+-+" reads as success, failure, success.
        listen(DLCManager::COMPLETE,
               [this](const DownloadResult& end) { ends += end.result ? "+" : "-"; });
        auto opened =
            network.serveHttp("127.0.0.1", 80, [this](const auto& request, const auto& answer) {
                // Keeps what follows the last slash. Without a slash, rfind gives npos, and adding
                // 1 wraps to 0, so the whole address is kept.
                const std::string name = request.url.substr(request.url.rfind('/') + 1);
                asked.push_back(name);
                // The && stops the countdown at zero. With failures = 1 the first request gets 503
                // and the next one 200.
                const bool fails = failures > 0 && failures--;
                answer({fails ? 503 : 200, name, "image/png"});
            });
        server = std::move(*opened);
        get<DLCManager>();
    }
    // Takes a JSON array as text and wraps it as the DLC table. A test that announces twice passes
    // another version the second time.
    void announce(const char* rows, const std::string& version = "1") {
        test::loadContent(*this, ("{\"DLC\": " + std::string(rows) + "}").c_str(), version);
    }
    // Advances in steps of 0.1 seconds, so wait(0.5) makes five steps, and timers can fire one
    // after another as they would in a running client.
    void wait(double seconds) {
        for (int i = 0; i < 10 * seconds; ++i) advance(0.1);
    }
    bool has(const char* path) { return get<IFileStorage>().hasFile(path); }

    std::unique_ptr<platform::Listening> server;
    std::vector<std::string> asked;
    std::string ends;  // of runs: a sign each
    int failures = 0;
};

TEST_F(Downloads, BringWhatTheContentNamesAndGoOnWhereTheyStood) {
    // A castle needs one picture for each colour and a spell a single card image, while the row of
    // type music leads to no request.
    announce(
        R"([{"name": "kraken", "type": "castle"}, {"name": "gale", "type": "spell"}, {"name": "x", "type": "music"}])");
    wait(1);
    EXPECT_THAT(asked, testing::UnorderedElementsAre("gale.jpg", "castle-kraken-blue.png",
                                                     "castle-kraken-red.png"));
    EXPECT_TRUE(has("img/cards/gale.jpg") && has("castle-kraken-red.png"));
    EXPECT_TRUE(get<DLCManager>().isComplete());
    EXPECT_EQ(ends, "+");

    // Four failures are too many; the next run asks only for what is missing.
    asked.clear();
    failures = 4;
    announce(R"([{"name": "kraken", "type": "castle"}, {"name": "mist", "type": "popup"}])", "2");
    wait(15);
    EXPECT_EQ(ends, "+-");
    EXPECT_FALSE(get<DLCManager>().isComplete());
    // The fifth request for mist.png comes from this call. The four before it were used up by the
    // 503 answers, and the castle pictures are not asked for again because they are already
    // stored.
    get<DLCManager>().downloadMissingDLC();
    wait(1);
    EXPECT_EQ(ends, "+-+");
    EXPECT_THAT(asked, ElementsAre("mist.png", "mist.png", "mist.png", "mist.png", "mist.png"));
}

TEST_F(Downloads, ADamagedFileIsFetchedAnewOnce) {
    announce(R"([{"name": "kraken", "type": "castle"}])");
    wait(1);
    asked.clear();
    // What the server sends is no picture at all, so it stays unreadable.
    int loaded = 0;
    const auto preload = [&] {
        get<BoneAssetLoader>().preload("castle-kraken-blue", [&] { ++loaded; });
    };
    failures = 1;  // so that it takes a while
    preload();
    wait(1);
    // The second call arrives while the first still waits for its file. Both callbacks run in the
    // end, yet the server sees only two requests: the one that got 503 and its repetition.
    preload();
    wait(0.5);
    EXPECT_EQ(loaded, 0);
    wait(2);
    EXPECT_EQ(loaded, 2);
    EXPECT_THAT(asked, ElementsAre("castle-kraken-blue.png", "castle-kraken-blue.png"));
}

TEST_F(Downloads, AFullDiskIsNoSuccess) {
    get<WindowController>().add<AlertDialogView>();
    // The server answers with 200 here, so the minus sign can only come from the write. A run
    // counts as successful once its files are stored, not once they have arrived.
    files.failWrites({"no space left on the device"});
    announce(R"([{"name": "gale", "type": "spell"}])");
    wait(1);
    EXPECT_EQ(ends, "-");
}

}  // namespace
}  // namespace quill
