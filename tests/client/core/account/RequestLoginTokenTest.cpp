#include <gtest/gtest.h>

#include "client/core/account/DesktopStore.h"
#include "client/core/account/RequestLoginToken.h"
#include "client/core/account/User.h"
#include "client/framework/http/RemoteRequest.h"
#include "tests/client/core/account/AccountClient.h"

namespace quill {
namespace {

struct Login : testing::Test, AccountClient {
    RequestLoginToken& login = get<RequestLoginToken>();

    RequestLoginToken::Callback call(const std::string& who) {
        return [this, who](LoginResult result) {
            static constexpr const char* NAMES[] = {"success",    "saveError", "invalid",
                                                    "disconnect", "banned",    "outofdate",
                                                    "logged out"};
            log += who + ":" + NAMES[static_cast<int>(result)] + " ";
        };
    }
    void answer(const wire::AccountReply& reply) {
        api.answer(RemoteRequest::LOGIN, wire::write(reply));
    }
};

TEST_F(Login, SendsWhatEachWayNeeds) {
    const std::string device = auth.getDevicePassword();
    answer(DEVICE_LOGIN);
    login.createNewAutomatic(true, call("new"));
    EXPECT_EQ(seen(), "new:success ");
    EXPECT_EQ(api.lastVars, (json::object{{"method", "automatic"},
                                          {"devicePassword", device},
                                          {"userId", nullptr},
                                          {"usingDeviceAccount", true}}));
    EXPECT_TRUE(get<User>().isNuxBackgroundAccount());

    login.execute(call("again"));
    EXPECT_EQ(seen(), "again:success ");
    EXPECT_EQ(api.lastVars, (json::object{{"method", "automatic"},
                                          {"userId", "device"},
                                          {"devicePassword", device},
                                          {"usingDeviceAccount", true}}));

    // Without its own record the device's account is still the last one.
    auth.deleteDeviceAccount();
    login.execute(call("again"));
    EXPECT_EQ(seen(), "again:success ");
    EXPECT_EQ(api.lastVars.at("userId"), "device");

    answer(ANNS_LOGIN);
    login.loginByPassword("Ann", "secret", call("name"));
    EXPECT_EQ(seen(), "name:success ");
    EXPECT_EQ(api.lastVars, (json::object{{"method", "password"},
                                          {"userId", "device"},
                                          {"pass", "secret"},
                                          {"username", "Ann"}}));

    login.execute(call("again"));
    EXPECT_EQ(seen(), "again:success ");
    EXPECT_EQ(
        api.lastVars,
        (json::object{
            {"method", "password"}, {"userId", "ann"}, {"pass", "secret"}, {"username", nullptr}}));
}

TEST_F(Login, TellsThatANewAccountCantBeKept) {
    answer(DEVICE_LOGIN);
    files.failWrites({"the disk is full", 28});
    login.createNewAutomatic(false, call("new"));
    EXPECT_EQ(seen(), "new:success ");
    advance(2);
    EXPECT_EQ(seen(), "dialog.login.outOfMemory ");
}

TEST_F(Login, JoinsOnlyTheSameLogin) {
    answer(DEVICE_LOGIN);
    login.execute(call("a"));
    login.execute(call("b"));
    login.loginByPassword("Ann", "wrong", call("name"));
    advance(0);
    EXPECT_EQ(seen(), "a:success b:success name:success ");
    EXPECT_EQ(api.heard(), "submitAuthV2 submitAuthV2 ");

    answer({.result = "invalid"});
    login.loginByPassword("Ann", "wrong", call("name"));
    login.execute(call("a"));
    EXPECT_EQ(seen(), "name:invalid a:invalid ");
    EXPECT_EQ(api.heard(), "submitAuthV2 submitAuthV2 ");

    answer(ANNS_LOGIN);
    login.loginByPassword("Ann", "right", call("name"));
    login.execute(call("a"));
    EXPECT_EQ(seen(), "name:success a:success ");
    EXPECT_EQ(api.heard(), "submitAuthV2 ");
}

TEST_F(Login, AMistypedPasswordLeavesTheAccountAsItWas) {
    answer(DEVICE_LOGIN);
    login.execute(call("a"));
    seen();
    answer({.result = "invalid"});
    login.loginByPassword("Ann", "wrong", call("name"));
    EXPECT_EQ(seen(), "name:invalid ");
    EXPECT_EQ(auth.getLoginMethod(), Auth::AUTOMATIC);
    EXPECT_EQ(auth.getPassword(), "");
    EXPECT_EQ(auth.getId(), "device");
}

TEST_F(Login, EndsWithEveryAnswer) {
    const struct {
        const char* text;
        const char* result;
    } rows[] = {
        {"banned", "a:banned "},
        {"outofdate", "a:outofdate "},
        {"maintenance", "a:disconnect "},
        {"desync", "a:disconnect "},
        {"", "a:disconnect "},
        {"{}", "a:invalid "},
        {R"({"response":{"result":"no"}})", "a:invalid "},
    };
    for (const auto& row : rows) {
        SCOPED_TRACE(row.text);
        api.fail(RemoteRequest::LOGIN, row.text);
        login.execute(call("a"));
        EXPECT_EQ(seen(), row.result);
    }
}

TEST_F(Login, WithoutADesktopStoreEndsToo) {
    start<DesktopStore>();
    answer({.result = "invalid"});
    auth.saveLoginMethod(Auth::STEAM);
    login.execute(call("steam"));
    EXPECT_EQ(seen(), "steam:invalid ");
    EXPECT_EQ(api.lastVars, (json::object{{"method", "steam"}, {"steamAuthTicket", nullptr}}));
}

TEST_F(Login, ALateReplyDoesNotLogInWhoHasLoggedOut) {
    answer(ANNS_LOGIN);
    login.loginByPassword("Ann", "secret", call("name"));
    login.cancel();
    EXPECT_EQ(seen(), "name:logged out ");
    EXPECT_EQ(auth.getId(), "");
}

TEST_F(Login, ALateReplyDoesNotLeadBackToTheAccountBefore) {
    answer(DEVICE_LOGIN);
    login.execute(call("again"));
    get<User>().setup(ANNS_LOGIN);
    EXPECT_EQ(seen(), "again:success ");
    EXPECT_EQ(auth.getId(), "ann");
}

}  // namespace
}  // namespace quill
