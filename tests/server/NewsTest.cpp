#include <fstream>

#include "tests/server/ServerTest.h"

namespace server::test {
namespace {

TEST_F(ServerTest, TellsTheNewsThatLieInItsFolder) {
    const Folder folder;
    server.file = folder.path / "server.db";
    server.start();
    EXPECT_EQ(get("getNews.php").at("response"), json::value(json::array()));
    std::ofstream(folder.path / "news.json") << R"([{"id": "1", "subject": "Snails"}])";
    EXPECT_EQ(get("getNews.php").at("response").at(0).at("subject"), "Snails");
    std::ofstream(folder.path / "news.json") << "[{";
    EXPECT_TRUE(get("getNews.php").at("response").is_array());
    server.stop();
}

}  // namespace
}  // namespace server::test
