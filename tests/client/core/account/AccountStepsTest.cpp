#include <gtest/gtest.h>

#include "client/controller/AnswerWait.h"
#include "client/core/account/AccountSteps.h"
#include "client/core/account/AdminLoginStrategy.h"
#include "client/core/account/AuthenticationTypeModel.h"
#include "client/core/account/NoAuthStates.h"
#include "client/core/account/ShowAuthOptions.h"
#include "client/core/account/User.h"
#include "client/core/account/UserLoginPendingState.h"
#include "client/framework/app/SessionEvent.h"
#include "client/framework/config/BuildSettings.h"
#include "tests/client/core/account/AccountClient.h"
#include "wire/VerifyInput.h"

namespace quill {
namespace {

struct AccountSteps : testing::Test, AccountClient {};

json::object result(const char* text) { return {{"result", text}}; }

TEST_F(AccountSteps, TellWhyTheServerRefused) {
    const auto create = [](auto step) { return std::function<void(AccountSteps&)>(step); };
    const struct {
        const char* request;
        std::function<void(AccountSteps&)> step;
        const char* result;
        const char* seen;
    } rows[] = {
        {"checkUsernameV2",
         create([](auto& c) { c.template get<CreateAccount>().checkForNewUser("Ann", c.note()); }),
         "nameTaken", "dialog.account.nameTaken refused "},
        {"checkEmailV2",
         create([](auto& c) { c.template get<CreateAccount>().checkEmail("a@b", c.note()); }),
         "taken", "dialog.account.emailTaken refused "},
        {"submitAuthV2",
         create([](auto& c) { c.template get<CreateAccount>().addPassword("secret", c.note()); }),
         "?", "dialog.addPass.error refused "},
        {"addUsername",
         create([](auto& c) { c.template get<AddUsername>().execute("Ann", c.note()); }), "?",
         "dialog.account.nameError refused "},
        {"addEmail", create([](auto& c) { c.template get<AddEmail>().execute("a@b", c.note()); }),
         "invalidEmail", "dialog.account.emailInvalid refused "},
        {"submitAuthV2",
         create([](auto& c) { c.template get<AddPassword>().execute("secret", c.note()); }),
         "invalidUserData-alreadyHasPw", "-> start_screen dialog.addPass.already refused "},
        {"adminSpoofLogin",
         create([](auto& c) { c.template get<AdminSpoofLogin>().execute("Ann", c.note()); }), "?",
         "User not found refused "},
    };
    for (const auto& row : rows) {
        SCOPED_TRACE(row.request);
        api.answer(row.request, result(row.result));
        row.step(*this);
        EXPECT_EQ(seen(), row.seen);
        api.fail(row.request, "maintenance");
        row.step(*this);
        EXPECT_EQ(seen(), "refused ");
        EXPECT_EQ(auth.getLoginMethod(), Auth::AUTOMATIC);
    }
}

TEST_F(AccountSteps, MakeANewAccount) {
    auto& create = get<CreateAccount>();
    api.answer("checkUsernameV2", result("available"));
    api.answer("checkEmailV2", result("available"));
    api.answer("submitAuthV2", wire::write(ANNS_LOGIN));
    create.checkForNewUser("Ann", note());
    EXPECT_EQ(seen(), "-> new_account_screen accepted ");
    create.checkEmail("a@b.cc", note());
    EXPECT_EQ(seen(), "accepted ");
    create.addPassword("password", note());
    EXPECT_EQ(seen(), "-> start_screen accepted ");
    EXPECT_EQ(
        api.lastVars,
        (json::object{
            {"username", "Ann"}, {"email", "a@b.cc"}, {"pass", "password"}, {"method", "new"}}));
    EXPECT_EQ(auth.getLoginMethod(), Auth::PASSWORD);
    EXPECT_EQ(auth.getPassword(), "password");
    EXPECT_TRUE(get<User>().isSecure());
}

TEST_F(AccountSteps, LogInByNameAndPassword) {
    auto& model = get<PasswordAuthModel>();
    model.setUsername("Ann");
    api.answer("submitAuthV2", result("invalid"));
    model.submitAuthByPassword("wrong", note());
    EXPECT_EQ(seen(), "dialog.account.invalidPass refused ");
    api.fail("submitAuthV2", "");
    model.submitAuthByPassword("right", note());
    EXPECT_EQ(seen(), "refused ");
    api.answer("submitAuthV2", wire::write(ANNS_LOGIN));
    model.submitAuthByPassword("right", note());
    EXPECT_EQ(seen(), "accepted ");
    EXPECT_EQ(auth.getId(), "ann");
}

TEST_F(AccountSteps, KeepWhatTheServerHasDoneWhenThePlayerWentOn) {
    get<User>().setup(DEVICE_LOGIN);
    const auto leave = [&] {
        advance(5);
        send(AnswerWait::LEFT);
        return seen();
    };
    get<AddUsername>().execute("Ann", note());
    EXPECT_EQ(leave(), "refused ");
    api.answerLate("addUsername", {{"result", "success"}, {"name", "Ann"}});
    EXPECT_EQ(seen(), "") << "they are elsewhere";
    EXPECT_EQ(auth.getName(), "Ann");

    get<AddEmail>().execute("a@b.cc", note());
    EXPECT_EQ(leave(), "refused ");
    api.answerLate("addEmail", result("inUse"));
    EXPECT_EQ(seen(), "");

    get<AddPassword>().execute("password", note());
    EXPECT_EQ(leave(), "refused ");
    api.heard();
    advance(100);
    EXPECT_EQ(api.heard() + seen(), "") << "it isn't sent again, and nobody hears that it failed";
}

TEST_F(AccountSteps, DontLeadBackWhoeverWentOnToAnotherAccount) {
    auto& login = get<PasswordAuthModel>();
    login.setUsername("Ben");
    login.submitAuthByPassword("secret", note());
    advance(5);
    send(AnswerWait::LEFT);
    EXPECT_EQ(seen(), "refused ");
    get<CreateAccount>().addPassword("secret", note());
    advance(5);
    send(AnswerWait::LEFT);
    get<User>().setup(ANNS_LOGIN);
    seen();
    api.answerLate("submitAuthV2", {{"result", "success"}, {"id", "ben"}, {"name", "Ben"}});
    EXPECT_EQ(seen(), "");
    EXPECT_EQ(auth.getId(), "ann");
}

TEST_F(AccountSteps, SecureTheAccountOfTheDevice) {
    get<User>().setup(DEVICE_LOGIN);
    get<UserLoginPendingState>().pendingState = "draft_main";
    api.answer("addUsername", {{"result", "success"}, {"name", "Ann"}});
    get<AddUsername>().execute("ann", note());
    EXPECT_EQ(seen(), "-> new_account_screen accepted ");
    api.answer("addEmail", {{"result", "success"}, {"email", "a@b.cc"}});
    get<AddEmail>().execute("A@b.cc", note());
    EXPECT_EQ(seen(), "accepted ");
    get<AddUsername>().execute("ann", note());
    EXPECT_EQ(seen(), "-> draft_main accepted ");
    get<UserLoginPendingState>().pendingState = "";
    get<AddUsername>().execute("ann", note());
    EXPECT_EQ(seen(), "-> password_screen accepted ");
    EXPECT_EQ(get<AuthenticationTypeModel>().type, AuthenticationTypeModel::MUST_ADD);

    api.answer("submitAuthV2", {{"result", "success"}, {"id", "device"}, {"name", "Ann"}});
    get<AddPassword>().execute("password", note());
    EXPECT_EQ(seen(), "accepted ");
    EXPECT_EQ(auth.getDeviceAccountId(), "");
    EXPECT_EQ(auth.getId(), "device");
    EXPECT_EQ(auth.getLoginMethod(), Auth::PASSWORD);
}

TEST_F(AccountSteps, KeepTheDevicesWayInWhenThereIsNoRoomForThePassword) {
    get<User>().setup(DEVICE_LOGIN);
    get<User>().setName("Ann");
    api.answer("submitAuthV2", {{"result", "success"}, {"id", "device"}, {"name", "Ann"}});
    files.failWrites({"No space left on device", 28});
    get<AddPassword>().execute("password", note());
    EXPECT_EQ(seen(), "dialog.login.outOfMemory accepted ");
    EXPECT_EQ(auth.getDeviceAccountId(), "device");
    EXPECT_EQ(auth.getLoginMethod(), Auth::AUTOMATIC);
}

TEST_F(AccountSteps, PromptOnceASessionAndUser) {
    auto& options = get<ShowAuthOptions>();
    options.setDidPromptThisSession(true);
    EXPECT_TRUE(options.didPromptThisSession());
    get<User>().setup(ANNS_LOGIN);
    EXPECT_FALSE(options.didPromptThisSession());
    options.setDidPromptThisSession(true);
    send(SessionEvent::NEW_SESSION);
    EXPECT_FALSE(options.didPromptThisSession());
}

TEST_F(AccountSteps, OfferTheAdministratorsLoginToThoseListed) {
    get<BuildSettings>().administrators = {"ann"};
    auto& strategy = get<AdminLoginStrategy>();
    EXPECT_FALSE(strategy.enabled());
    get<User>().setName("Ann");
    EXPECT_TRUE(strategy.enabled());
    get<Config>().devMode = true;
    EXPECT_FALSE(strategy.enabled());
}

TEST(VerifyInput, ChecksWhatThePlayerTyped) {
    const struct {
        bool (*check)(std::string_view);
        const char* text;
        bool valid;
    } rows[] = {
        {VerifyName::longEnough, "ab", false},
        {VerifyName::longEnough, "    ", false},
        {VerifyName::longEnough, " ab ", false},
        {VerifyName::longEnough, "äöü", true},
        {VerifyName::longEnough, "a😀", true},
        {VerifyName::validUsernameCharacters, "Ann 2nd", true},
        {VerifyName::validUsernameCharacters, "Ann, 2nd", false},
        {VerifyName::validUsernameCharacters, "", true},
        {VerifyName::validUsernameCharacters, "Ann_", false},
        {VerifyName::validUsernameCharacters, "a-b", false},
        {VerifyName::validCharacters, "My deck, #2 - a/b", true},
        {VerifyName::validCharacters, "really?", false},
        {VerifyEmail::valid, "ann@home", false},
        {VerifyEmail::valid, ".@", true},
        {VerifyEmail::valid, "", false},
        {VerifyPassword::longEnough, "1234567", false},
        {VerifyPassword::longEnough, "12345678", true},
    };
    for (const auto& row : rows) EXPECT_EQ(row.check(row.text), row.valid) << row.text;
}

TEST(NoAuthStates, KnowWhatEachScreenNeeds) {
    const struct {
        const char* state;
        bool userId;
        bool secure;
    } rows[] = {
        {"logged_out", false, false},        {"game", false, false},
        {"password_screen", false, false},   {"start_screen", true, false},
        {"account_management", true, false}, {"draft_main", true, true},
        {"scenarios_screen", true, true},
    };
    for (const auto& row : rows) {
        EXPECT_EQ(NoAuthStates().mustHaveUserId(row.state), row.userId) << row.state;
        EXPECT_EQ(NoAuthStates().mustHaveSecureAuth(row.state), row.secure) << row.state;
    }
}

}  // namespace
}  // namespace quill
