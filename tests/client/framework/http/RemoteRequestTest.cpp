#include <gtest/gtest.h>

#include <deque>

#include "client/framework/app/AppPauseState.h"
#include "client/framework/http/AccessDeniedResendBacklog.h"
#include "client/framework/http/HttpBus.h"
#include "client/framework/http/RemoteRequest.h"
#include "client/framework/http/RemoteRequestService.h"
#include "client/framework/http/UrlRequestBuilder.h"
#include "client/framework/identity/Auth.h"
#include "client/framework/identity/ClientId.h"
#include "client/framework/identity/UserEvent.h"
#include "platform/data/Json.h"
#include "tests/support/Client.h"
#include "wire/HttpCodec.h"

namespace quill {
namespace {

// A client with a server that answers with the given texts and then with its last one.
class RemoteRequestTest : public testing::Test {
protected:
    RemoteRequestTest() {
        client.openStorage();
        client.get<AppPauseState>().setup(&client.stage);
        client.get<UrlRequestBuilder>().configure("http://127.0.0.1:9001/api/");
        client.start<AccessDeniedResendBacklog>();
        client.listen(HttpEvent::START_LOAD, [this] { log += "send "; });
        client.listen(HttpEvent::FAIL, [this](const RequestFailure& failure) {
            log += "FAIL[" + failure.code + "|" + failure.msg + "] ";
        });
        client.listen(HttpEvent::ACCESS_DENIED, [this] { log += "DENIED "; });
    }

    RemoteRequestPtr get(const std::string& name = "getSettings") {
        const auto request = std::make_shared<RemoteRequest>(name);
        request->onFail = [this] { log += "onFail "; };
        client.get<RemoteRequestService>().get(request, [this](const json::value& data) {
            log += "data" + platform::writeJson(data) + " ";
        });
        client.advance(0);
        return request;
    }

    std::string log;
    std::vector<platform::HttpRequest> received;
    int status = 200;
    std::deque<std::string> replies = {R"({"response":5})"};
    test::Client client;
    std::unique_ptr<platform::Listening> server = std::move(*client.network.serveHttp(
        "127.0.0.1", 9001, [this](const auto& request, const platform::HttpAnswer& answer) {
            received.push_back(request);
            answer({status, encodeReply(replies.front())});
            if (replies.size() > 1) replies.pop_front();
        }));
};

TEST_F(RemoteRequestTest, PostsTheCallersVariablesWithTheClientsOwn) {
    client.get<Auth>().saveId("7");
    client.get<Auth>().saveToken("secret");
    const auto request = std::make_shared<RemoteRequest>("checkUsernameV2");
    request->method = "POST";
    request->vars = {{"username", "Grüße 漢 😀"}, {"_c_os", "forged"}};
    client.get<RemoteRequestService>().request(request);
    client.advance(0);

    ASSERT_EQ(received.size(), 1u);
    EXPECT_EQ(received[0].method + " " + received[0].url, "POST /api/checkUsernameV2");
    const auto vars = decodeVars(received[0].body);
    ASSERT_TRUE(vars) << vars.error().text;
    const json::object expected = {{"username", "Grüße 漢 😀"},
                                   {"_c_platform", "mobile"},
                                   {"_c_os", "android"},
                                   {"_c_clientGuid", client.get<ClientId>().getId()},
                                   {"__v", "1726"},
                                   {"_sys_id", "7"},
                                   {"_sys_token", "secret"}};
    EXPECT_EQ(*vars, expected);
    EXPECT_EQ(request->vars, (json::object{{"username", "Grüße 漢 😀"}}));
}

TEST_F(RemoteRequestTest, GetsWithVariablesInTheAddress) {
    const auto request = std::make_shared<RemoteRequest>("getNews.php");
    request->baseUrl = "http://127.0.0.1:9001/news/";
    request->noMetaData = true;
    request->vars = {{"a&b", "ü "}, {"n", 5}, {"f", true}, {"_sys_id", "7"}};
    client.get<RemoteRequestService>().request(request);
    client.advance(0);
    ASSERT_EQ(received.size(), 1u);
    EXPECT_EQ(received[0].url, "/news/getNews.php?a%26b=%C3%BC%20&n=5&f=true");

    for (const json::value& value : {json::value(), json::value(json::array())}) {
        request->vars = {{"x", value}};
        EXPECT_THROW(client.get<RemoteRequestService>().request(request), std::runtime_error);
    }
}

TEST_F(RemoteRequestTest, TellsGoodRepliesFromFailures) {
    const std::string tries = "send send send send onFail ";
    const struct {
        std::string reply;
        std::string log;
    } rows[] = {
        {R"({"response":{"a":1}})", R"(send data{"a":1} )"},
        {R"({"response":"Fatal error"})", R"(send data"Fatal error" )"},
        {"7", "send datanull "},
        {"", tries + "FAIL[connection error|connection error getSettings] "},
        {"desync at turn 5", "send FAIL[desync|desync getSettings] "},
        {"access_denied: token", "send DENIED "},
        {"maintenance Notice: 5", tries + "FAIL[maintenance|maintenance getSettings] "},
        {"crowded", "send onFail FAIL[crowded|crowded getSettings] "},
        {"Banned", tries + "FAIL[|Banned getSettings] "},
        {"x Notice: y", tries + "FAIL[ PHP ERROR x Notice: y| PHP ERROR x Notice: y getSettings] "},
        {"debug 1", tries + "FAIL[ debug: debug 1| debug: debug 1 getSettings] "},
    };
    for (const auto& row : rows) {
        SCOPED_TRACE(row.reply);
        log.clear();
        replies = {row.reply};
        get();
        EXPECT_EQ(log, row.log);
    }
}

// Both come as a few kilobytes and would take a gigabyte.
TEST_F(RemoteRequestTest, RefusesRepliesThatSwell) {
    std::string values = R"({"response":[0)";
    while (values.size() < 1 << 20) values += ",0";
    for (const std::string& reply :
         {R"({"response":")" + std::string(11 << 20, 'x') + "\"}", values + "]}"}) {
        log.clear();
        replies = {reply};
        get();
        EXPECT_EQ(log.find("data"), log.npos);
        EXPECT_NE(log.find("FAIL"), log.npos);
    }
}

TEST_F(RemoteRequestTest, TriesAgainUntilTheServerAnswers) {
    server.reset();
    get();
    EXPECT_EQ(log,
              "send send send send onFail FAIL[connection error|connection error getSettings] ");
}

TEST_F(RemoteRequestTest, GivesABusyServerTime) {
    status = 503;
    replies = {"busy"};
    get();
    client.advance(1.9);
    EXPECT_EQ(log, "send ");
    client.advance(0.2);
    EXPECT_EQ(log, "send send ");
    status = 200;
    replies = {R"({"response":5})"};
    client.advance(4);
    EXPECT_EQ(log, "send send send data5 ");
}

TEST_F(RemoteRequestTest, SendsServerMessagesToTheBusAfterTheCallback) {
    replies = {
        R"({"response":1,"messages":[{"route":"cpGift","data":{"amount":3}},{"route":"x"}]})"};
    client.listen(Event<RouteMessage>("cpGift"), [this](const RouteMessage& message) {
        log += message.route + platform::writeJson(*message.data);
    });
    get();
    EXPECT_EQ(log, R"(send data1 cpGift{"amount":3})");

    // The client's own events have other data under their names.
    log.clear();
    replies = {R"({"response":1,"messages":[{"route":"HttpEvent.FAIL","data":"x"}]})"};
    get();
    EXPECT_EQ(log, "send data1 ");
}

TEST_F(RemoteRequestTest, KeepsDeniedRequestsUntilTheAccountIsBackOrGone) {
    const struct {
        const char* name;
        std::vector<Event<>> events;
        const char* log;
    } rows[] = {
        {"logged in again", {UserEvent::READY, UserEvent::READY}, "send data5 "},
        {"another account", {UserEvent::RESET_BACKLOG, UserEvent::READY}, ""},
        {"logged out, or the login was refused", {UserEvent::CLEAR, UserEvent::READY}, ""},
    };
    for (const auto& row : rows) {
        SCOPED_TRACE(row.name);
        replies = {"access_denied", "access_denied", "access_denied", R"({"response":5})"};
        const auto request = get();
        client.get<RemoteRequestService>().get(request, request->onSuccess);
        get("getRewardsv2");
        client.get<AccessDeniedResendBacklog>().purge("getRewardsv2");
        log.clear();
        for (const auto& event : row.events) client.send(event);
        client.advance(0);
        EXPECT_EQ(log, row.log);
    }
}

TEST_F(RemoteRequestTest, HandlesRepliesWhenTheApplicationIsAwake) {
    client.stage.setActive(false);
    get();
    EXPECT_EQ(log, "send ");
    client.stage.setActive(true);
    EXPECT_EQ(log, "send data5 ");
}

}  // namespace
}  // namespace quill
