/*
 * Drives NewsManager against scripted answers: publish() sets what getNews.php returns,
 * api.heard() lists the requests made, and the clock decides whether an earlier answer is still
 * fresh enough to be used again.
 */
#include <gtest/gtest.h>

#include "client/core/news/NewsManager.h"
#include "tests/client/core/account/AccountClient.h"

namespace quill {
namespace {

struct NewsTest : testing::Test, AccountClient {
    void publish(std::initializer_list<const char*> ids) {
        json::array list;
        // The body is escaped twice, so it takes two rounds of decoding to arrive at "&".
        for (const char* id : ids) list.push_back({{"id", id}, {"body", "&amp;amp;"}});
        api.answer("getNews.php", list);
    }
    void check() {
        news.checkNews();
        advance(0.1);
    }

    NewsManager& news = get<NewsManager>();
};

TEST_F(NewsTest, AreUnreadOnlyWhenTheyCameAfterThePlayer) {
    publish({"1", "2"});
    check();
    // Whatever the first check brings counts as read; item 3, which joins later, is unread.
    EXPECT_EQ(news.unread(), 0);
    EXPECT_EQ(news.getNews().at(0).body, "&");
    publish({"1", "2", "3"});
    check();
    EXPECT_EQ(api.heard(), "getNews.php ") << "the last ones are still new enough";
    // After 300 seconds the list is old enough for checkNews to fetch it again.
    advance(300);
    check();
    EXPECT_EQ(news.unread(), 1);
    news.newsRead();
    EXPECT_EQ(news.unread(), 0);
}

TEST_F(NewsTest, AreFetchedAnewToBeShownUnlessTheyAreFresh) {
    publish({"1"});
    news.loadNews(note());
    EXPECT_EQ(seen(), "accepted ");
    news.loadNews(note());
    EXPECT_EQ(api.heard(), "getNews.php ");
    advance(20);
    api.fail("getNews.php", "maintenance");
    news.loadNews(note());
    for (int i = 0; i < 10; ++i) advance(5);
    EXPECT_EQ(seen(), "accepted refused ");
    // A refused request leaves the earlier news in place.
    EXPECT_EQ(news.getNews().size(), 1u);
}

TEST(NewsItem, HasTheTextAndTheAddressOfItsOnlyLink) {
    const struct {
        const char* body;
        const char* text;
        const char* address;
    } rows[] = {
        {"No link", "No link", ""},
        {R"(Read <a href="http://a.b/c">this</a> now)", "Read this now", "http://a.b/c"},
        {R"(<a href="http://a">one</a> <a href="http://b">two</a>)", "one ", ""},
        {R"(Broken <a href="http://a)", "Broken ", ""},
    };
    // Two links give no address, and the text stops where the second begins. A link that isn't
    // closed cuts the text in the same way.
    for (const auto& row : rows) {
        NewsItem item;
        item.body = row.body;
        EXPECT_EQ(item.text(), row.text);
        EXPECT_EQ(item.address(), row.address);
    }
}

}  // namespace
}  // namespace quill
