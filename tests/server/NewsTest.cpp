/*
 * Checks how a running server answers getNews.php from a news.json beside its database: a missing
 * or broken file still gives an array, and news dated by month and day come back each year.
 */
#include <fstream>

#include "base/Dates.h"
#include "base/ServerLoaded.h"
#include "tests/server/ServerTest.h"

namespace server::test {
namespace {

TEST_F(ServerTest, TellsTheNewsThatLieInItsFolder) {
    const Folder folder;
    server.file = folder.path / "server.db";
    server.start();
    EXPECT_EQ(get("getNews.php").at("response"), json::value(json::array()));
    // The temporary stream closes at the end of the statement, so the text is on disk before the
    // next request.
    std::ofstream(folder.path / "news.json") << R"([{"id": "1", "subject": "Snails"}])";
    EXPECT_EQ(get("getNews.php").at("response").at(0).at("subject"), "Snails");
    std::ofstream(folder.path / "news.json") << "[{";
    EXPECT_TRUE(get("getNews.php").at("response").is_array());
    server.stop();
}

TEST_F(ServerTest, TellsSomeNewsEachYear) {
    const Folder folder;
    server.file = folder.path / "server.db";
    std::ofstream(folder.path / "news.json") << R"([
        {"id": "geese", "date": "11/11"}, {"id": "feast", "date": "12/24"},
        {"id": "once", "time": 1700000000}, {"id": "later", "time": 1800000000}])";
    server.start();
    const auto ids = [this](const char* day) {
        clock.setWallTime(std::int64_t(quill::readContentDate(day)) * 1000);
        const auto answer = get("getNews.php");
        std::string ids;
        for (const json::value& news : answer.at("response").get_array()) {
            ids += quill::toPlainText(news.at("id")) + ", ";
        }
        return ids;
    };
    // Newest first: feast, once (1700000000), geese. By January the geese have gone, while "once"
    // still shows a year later, and 1800000000 is yet to come.
    EXPECT_EQ(ids("2023/12/24"), "feast 1703401200, once, geese 1699686000, ");
    EXPECT_EQ(ids("2024/1/15"), "feast 1703401200, once, ");
    EXPECT_EQ(ids("2024/12/23"), "geese 1731308400, once, ");
    server.stop();
}

}  // namespace
}  // namespace server::test
