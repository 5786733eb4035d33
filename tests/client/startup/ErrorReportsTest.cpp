#include <gtest/gtest.h>

#include "base/LoggedError.h"
#include "client/framework/http/UrlRequestBuilder.h"
#include "client/startup/ErrorReports.h"
#include "tests/support/ApiServer.h"
#include "tests/support/Client.h"

namespace quill {
namespace {

TEST(ErrorReports, AreFewHoweverOftenSomethingFails) {
    const struct {
        const char* name;
        int texts;
        std::ptrdiff_t reports;
    } rows[] = {{"the same error", 1, 2}, {"two by turns", 2, 4}, {"always another", 1000, 20}};
    for (const auto& row : rows) {
        SCOPED_TRACE(row.name);
        test::Client client;
        test::ApiServer api(client.network);
        api.answer("error", "success");
        client.get<UrlRequestBuilder>().configure(test::ApiServer::ADDRESS);
        client.start<ErrorReports>();
        std::string heard;
        for (int i = 0; i < 1000; ++i) {
            client.send(LOG_ERROR, {.message = std::to_string(i % row.texts)});
            client.advance(0.015);
            heard += api.heard();
        }
        EXPECT_EQ(std::ranges::count(heard, ' '), row.reports);
    }
}

TEST(ErrorReports, AreHeardHoweverMuchThereIsToSay) {
    test::Client client;
    test::ApiServer api(client.network);
    api.answer("error", "success");
    client.get<UrlRequestBuilder>().configure(test::ApiServer::ADDRESS);
    client.start<ErrorReports>();
    std::string text = "failed at";
    while (text.size() < 100'000) text += " <ü>";
    client.send(LOG_ERROR, {.message = text});
    client.advance(0);
    EXPECT_EQ(api.heard(), "error ");
    EXPECT_TRUE(api.lastVars.at("message").as_string().starts_with("failed at <ü>"));
}

}  // namespace
}  // namespace quill
