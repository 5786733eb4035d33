/*
 * Sends requests to a test server and checks what it answers about logins, names, emails,
 * passwords and tokens, and how it holds off guesses and crowds. Each test begins with a new
 * player, and proof adds to a request what shows that it comes from that player. A reply is either
 * an object, whose outcome result reads, or a bare text such as "busy" or "access_denied", so some
 * checks compare the whole reply. Time passes through the test's clock, which lets limits and
 * tokens run out without waiting.
 */
#include <algorithm>

#include "server/accounts/Accounts.h"
#include "server/accounts/Password.h"
#include "server/storage/Database.h"
#include "tests/server/ServerTest.h"

namespace server::test {

class AccountsTest : public ServerTest {
protected:
    json::object player = newPlayer();
    // Members are set up in the order in which they are declared, so this must stay below player.
    // It is a copy and keeps its value when a test replaces player.
    json::value id = player.at("id");
};

TEST_F(AccountsTest, LetsInWhoKnowsThePassword) {
    // The rows below need both the name and the password, so the test stops here if either can't
    // be set.
    ASSERT_EQ(result(post("addUsername", proof(player, {{"username", "Bo 7"}}))), "success");
    ASSERT_EQ(result(post("submitAuthV2", proof(player, {{"method", "update_password"},
                                                         {"pass", "p\u00e4ssw\u00f6rd"}}))),
              "success");

    const std::string device = DEVICE;
    // The rows with a name and an id show which of them counts. The name "bO 7" wins over the id
    // "1", and the wrong name "Al" isn't saved by the right id; the id is used when the name is
    // null.
    const struct {
        const char* name;
        json::object login;
        const char* result;
    } rows[] = {
        {"the device",
         {{"method", "automatic"}, {"userId", id}, {"devicePassword", device}},
         "success"},
        {"another device",
         {{"method", "automatic"}, {"userId", id}, {"devicePassword", "x" + device}},
         "invalidUserData"},
        {"no device",
         {{"method", "automatic"}, {"userId", id}, {"devicePassword", nullptr}},
         "invalidUserData"},
        {"by name, in any case",
         {{"method", "password"},
          {"userId", "1"},
          {"username", "bO 7"},
          {"pass", "p\u00e4ssw\u00f6rd"}},
         "success"},
        {"by the account before",
         {{"method", "password"},
          {"userId", id},
          {"username", nullptr},
          {"pass", "p\u00e4ssw\u00f6rd"}},
         "success"},
        {"the name decides",
         {{"method", "password"},
          {"userId", id},
          {"username", "Al"},
          {"pass", "p\u00e4ssw\u00f6rd"}},
         "invalidUserData"},
        {"a wrong password",
         {{"method", "password"}, {"userId", id}, {"pass", "passw\u00f6rd"}},
         "invalidUserData"},
        {"an empty password",
         {{"method", "password"}, {"userId", id}, {"pass", ""}},
         "invalidUserData"},
        {"the device's password isn't the player's",
         {{"method", "password"}, {"userId", id}, {"pass", device}},
         "invalidUserData"},
        {"a store's ticket", {{"method", "steam"}, {"steamAuthTicket", "t"}}, "invalidUserData"},
        {"no method", {{"userId", id}}, "invalidUserData"},
    };
    for (const auto& row : rows) {
        SCOPED_TRACE(row.name);
        const auto reply = post("submitAuthV2", row.login);
        EXPECT_EQ(result(reply), row.result);
        if (std::string(row.result) != "success") continue;
        // Each way in must lead to the same account, not just to some account.
        EXPECT_EQ(reply.at("response").at("id"), id);
        EXPECT_EQ(reply.at("response").at("name"), "Bo 7");
        EXPECT_EQ(reply.at("response").at("hasAuthServerPassword"), true);
    }
}

TEST_F(AccountsTest, SlowsDownWhoGuessesPasswords) {
    // A second account, called from the same place, shows that guesses at one account don't close
    // the other.
    const json::object brother = newPlayer();
    post("submitAuthV2", proof(player, {{"method", "update_password"}, {"pass", "my password"}}));
    post("submitAuthV2", proof(brother, {{"method", "update_password"}, {"pass", "his password"}}));
    // Gives back the whole reply, as a refusal here may be a bare text.
    const auto logIn = [&](const char* password) {
        return post("submitAuthV2", {{"method", "password"}, {"userId", id}, {"pass", password}});
    };
    // Right passwords don't count as guesses: thirty in a row leave the allowance for what follows
    // untouched.
    for (int i = 0; i < 30; ++i) EXPECT_EQ(result(logIn("my password")), "success");
    // Counts the guesses that get some reply before the first "no answer", with 100 as an end in
    // case that never comes. Between 6 and 19 are accepted, so the exact limit may change a
    // little.
    int answered = 0;
    while (answered < 100 && logIn("a guess") != "no answer") ++answered;
    EXPECT_GT(answered, 5);
    EXPECT_LT(answered, 20);
    while (logIn("a guess") == "no answer") ++answered;
    // Even the right password is turned away now. If it were let through, a guesser would still
    // learn which one is right.
    EXPECT_EQ(logIn("my password"), "busy") << "many guesses at once get no further";
    EXPECT_EQ(result(post("submitAuthV2", {{"method", "password"},
                                           {"userId", brother.at("id")},
                                           {"pass", "his password"}})),
              "success")
        << "nobody guesses at his account";
    int minute = 0;
    // 600 rounds of 0.1 seconds make one minute, in which fewer than 15 guesses may get anything
    // but "busy".
    for (int i = 0; i < 600; ++i, advance(0.1)) minute += logIn("a guess") != "busy";
    EXPECT_LT(minute, 15) << "nor do many one after the other";
    // The login by device goes on working while passwords are held off, so the owner can still
    // play.
    EXPECT_EQ(result(post("submitAuthV2",
                          {{"method", "automatic"}, {"userId", id}, {"devicePassword", DEVICE}})),
              "success")
        << "a device knows its password";
    // Guesses close an account to passwords for a while, not for good.
    advance(70);
    EXPECT_EQ(result(logIn("my password")), "success");
}

TEST_F(AccountsTest, SlowsDownWhoGuessesAtManyAccounts) {
    std::vector<json::value> ids;
    for (int i = 0; i < 25; ++i) {
        const json::object other = newPlayer();
        post("submitAuthV2", proof(other, {{"method", "update_password"}, {"pass", "12345678"}}));
        ids.push_back(other.at("id"));
    }
    post("submitAuthV2", proof(player, {{"method", "update_password"}, {"pass", "my password"}}));
    const auto logIn = [&](const json::value& who, const char* password) {
        return post("submitAuthV2", {{"method", "password"}, {"userId", who}, {"pass", password}});
    };
    // No time is added in this loop. It makes 40 guesses at each of 25 accounts, and fewer than
    // 150 answers mean fewer than 6 for each on average. Refusals as bare text aren't objects and
    // so don't count.
    int answered = 0;
    for (int i = 0; i < 1000; ++i) {
        answered += logIn(ids[i % ids.size()], "a guess").is_object();
    }
    EXPECT_GT(answered, 50);
    EXPECT_LT(answered, 150);
    // Another 20 seconds of guesses keep the limit busy up to the next check.
    for (int i = 0; i < 200; ++i, advance(0.1)) logIn(ids[i % ids.size()], "a guess");
    // The misspelling is meant: one slip at an account that nobody attacks must be answered as a
    // wrong password, not as "busy".
    EXPECT_EQ(result(logIn(id, "my pasword")), "invalidUserData");
    EXPECT_EQ(result(logIn(id, "my password")), "success") << "nobody guesses at this one";
}

TEST_F(AccountsTest, SlowsDownWhoTriesOnePasswordAtTheAccountsOfStrangers) {
    post("submitAuthV2", proof(player, {{"method", "update_password"}, {"pass", "my password"}}));
    // The accounts are written straight into the server's database, without requests, so making
    // them uses up no limit on those.
    Accounts accounts(server.database(), clock);
    std::vector<json::value> strangers;
    for (int i = 0; i < 400; ++i) {
        // The lowest cost given here keeps the making of 400 hashes quick.
        const std::string hash = hashPassword("12345678", {.memory = 1, .rounds = 1});
        strangers.emplace_back(accounts.add({.password = hash})->id);
    }
    // What is handed in as more goes along with the login, such as a proof; method, id and
    // password are set over it.
    const auto logIn = [&](const json::value& who, const char* password, json::object more = {}) {
        more["method"] = "password";
        more["userId"] = who;
        more["pass"] = password;
        return post("submitAuthV2", more);
    };
    // One guess at each account, 0.01 seconds apart, so a round takes about four seconds. No
    // account sees more than one guess in a round, so a limit for each account alone wouldn't stop
    // this.
    const auto guess = [&] {
        return std::ranges::count_if(strangers, [&](const auto& each) {
            advance(0.01);
            return logIn(each, "a guess").is_object();
        });
    };
    // One right login at a stranger's account must not open the way for guesses at the others.
    EXPECT_EQ(result(logIn(strangers[0], "12345678")), "success") << "a guest of the house";
    EXPECT_LT(guess(), 150);
    EXPECT_EQ(result(logIn(id, "my pasword")), "invalidUserData");
    // Kept for later: the token in this reply serves as the proof at the end of the test.
    const json::value reply = logIn(id, "my password");
    EXPECT_EQ(result(reply), "success") << "who lives there notices nothing";

    // After ten days without a login the player's account no longer stands out from the strangers'
    // ones, and a new round of guesses closes it to a bare password.
    advance(10 * 24 * 3600.0);
    guess();
    EXPECT_EQ(logIn(id, "my password"), "busy") << "nobody there has played it lately";
    player = reply.at("response").as_object();
    // The same password gets in when the request also carries the token from the earlier login.
    EXPECT_EQ(result(logIn(id, "my password", proof(player))), "success") << "on its own device";
}

TEST_F(AccountsTest, DoesntLockOutWhoseAccountIsGone) {
    const auto reply = post("submitAuthV2", {{"method", "automatic"},
                                             {"userId", "123456789012345"},
                                             {"devicePassword", DEVICE},
                                             // Old tokens come along with a login.
                                             {"_sys_id", "123456789012345"},
                                             {"_sys_token", "old"}});
    ASSERT_EQ(result(reply), "success");
    // An id that the server doesn't know leads to a new account without a name. It gets an id of
    // its own, neither the one asked for nor that of the test's player.
    EXPECT_EQ(reply.at("response").at("newUser"), true);
    EXPECT_EQ(reply.at("response").at("name"), nullptr);
    EXPECT_NE(reply.at("response").at("id"), "123456789012345");
    EXPECT_NE(reply.at("response").at("id"), id);
}

TEST_F(AccountsTest, CreatesNamedAccountsOnce) {
    const auto create = [&](const char* name, json::value email, const char* password) {
        return result(post("submitAuthV2", {{"method", "new"},
                                            {"username", name},
                                            {"email", std::move(email)},
                                            {"pass", password}}));
    };
    // The same name, email and password sent again must succeed again, since a client that missed
    // the answer can't know that its account exists.
    EXPECT_EQ(create("Ann", "a.n@n", "12345678"), "success");
    EXPECT_EQ(create("Bob", nullptr, "12345678"), "success");
    // The first answer was lost on the way.
    EXPECT_EQ(create("Ann", "a.n@n", "12345678"), "success");
    EXPECT_EQ(create("Bob", nullptr, "12345678"), "success");

    // Name and email are both taken here, and the answer is about the name. A repeated request
    // must match in everything: other passwords or another email make it a new request for a taken
    // name.
    EXPECT_EQ(create("aNN", "a.n@n", "87654321"), "nameTaken");
    EXPECT_EQ(create("Bob", "b.o@b", "12345678"), "nameTaken");
    // Emails are compared without regard to case, as names are.
    EXPECT_EQ(create("Cid", "A.N@n", "12345678"), "emailTaken");
    // One fault in each: a name of two letters, an underscore in the name, an email without @ and
    // a password of seven characters.
    EXPECT_EQ(create("Al", nullptr, "12345678"), "invalidUserData");
    EXPECT_EQ(create("A_l", nullptr, "12345678"), "invalidUserData");
    EXPECT_EQ(create("Alf", "alf", "12345678"), "invalidUserData");
    EXPECT_EQ(create("Alf", nullptr, "1234567"), "invalidUserData");

    EXPECT_EQ(result(post("checkUsernameV2", {{"username", "ann"}})), "nameTaken");
    // Blanks don't make a name different, neither within it nor at its end.
    EXPECT_EQ(result(post("checkUsernameV2", {{"username", "a nn "}})), "nameTaken");
    // Blanks don't count towards the length either: "Al  " is as short as "Al". The others have a
    // comma, 15 characters and a letter beyond ASCII.
    for (const char* name : {"   ", "Al  ", "Ann, Ben", "Ann of Thirteen", "Änne"}) {
        EXPECT_EQ(result(post("checkUsernameV2", {{"username", name}})), "invalid") << name;
    }
    EXPECT_EQ(result(post("checkUsernameV2", {{"username", "Alf"}})), "available");
    EXPECT_EQ(result(post("checkUsernameV2", {{"username", nullptr}})), "invalid");
    // The word for a taken email depends on the request: "taken" here, "emailTaken" for a new
    // account and "inUse" from addEmail.
    EXPECT_EQ(result(post("checkEmailV2", {{"email", "a.n@N"}})), "taken");
    EXPECT_EQ(result(post("checkEmailV2", {{"email", "a.l@f"}})), "available");
    EXPECT_EQ(result(post("checkEmailV2", {{"email", "a@f"}})), "invalid");
}

TEST_F(AccountsTest, CutsTheBlanksAroundNames) {
    // A name can be set in two ways, by renaming and with a new account, and both must cut it. The
    // blank within "Bo 7" stays.
    const json::value replies[] = {
        post("addUsername", proof(player, {{"username", " Bo 7  "}})),
        post("submitAuthV2", {{"method", "new"}, {"username", "Cid "}, {"pass", "12345678"}})};
    EXPECT_EQ(replies[0].at("response").at("name"), "Bo 7");
    EXPECT_EQ(replies[1].at("response").at("name"), "Cid");
}

TEST_F(AccountsTest, LetsNobodyFailForABlankThatTheyDontSee) {
    // The field for the name takes an email as well.
    const auto logIn = [&](const char* name, const char* password) {
        return result(
            post("submitAuthV2", {{"method", "password"}, {"username", name}, {"pass", password}}));
    };
    EXPECT_EQ(result(post("checkEmailV2", {{"email", "a.n@n "}})), "available");
    post("submitAuthV2",
         {{"method", "new"}, {"username", "Ann"}, {"email", "a.n@n "}, {"pass", "12345678"}});
    post("submitAuthV2", {{"method", "new"}, {"username", "Ben"}, {"pass", "12345678 "}});
    // The account was made with a blank after its email and is now asked for with one before it,
    // so both sides have to be cut for this to match.
    EXPECT_EQ(result(post("checkEmailV2", {{"email", " a.n@n"}})), "taken");
    EXPECT_EQ(logIn("a.n@n", "12345678"), "success");
    EXPECT_EQ(logIn("a.n@n ", "12345678"), "success");
    // Ann's password has no blank, and one too many is refused. Ben's was set with a blank, and he
    // gets in with it or without it.
    EXPECT_EQ(logIn("a.n@n", "12345678 "), "invalidUserData");
    EXPECT_EQ(logIn("Ben", "12345678 "), "success");
    EXPECT_EQ(logIn("Ben", "12345678"), "success") << "it was pasted with the end of its line";
    // As it was kept until now.
    server.database().run("UPDATE accounts SET email = 'b.e@n ' WHERE name = 'Ben'");
    // The row now holds an email with a blank at its end, and the login must still find it, in any
    // case.
    EXPECT_EQ(logIn("B.e@n", "12345678"), "success");
}

TEST_F(AccountsTest, KeepsNamesApart) {
    const json::object ann = newPlayer();
    const json::object ben = newPlayer();
    const auto rename = [&](const json::object& player, const char* name) {
        return result(post("addUsername", proof(player, {{"username", name}})));
    };
    EXPECT_EQ(rename(ann, "William 10"), "success");
    for (const char* look : {"WiIIiam 10", "wi11iam10", "William IO"}) {
        EXPECT_EQ(rename(ben, look), "nameTaken") << look;
        EXPECT_EQ(result(post("checkUsernameV2", {{"username", look}})), "nameTaken") << look;
        EXPECT_EQ(result(post("submitAuthV2",
                              {{"method", "new"}, {"username", look}, {"pass", "12345678"}})),
                  "nameTaken")
            << look;
    }
    EXPECT_EQ(rename(ann, "WILLIAM 10"), "success") << "it is their own";
    EXPECT_EQ(rename(ann, "Bill"), "success");
    // A name that was given up stays reserved for its last owner, who may take it back, as the
    // next line does.
    EXPECT_EQ(rename(ben, "William 10"), "nameTaken") << "friends may still look for it";
    EXPECT_EQ(rename(ann, "William 10"), "success");
    EXPECT_EQ(rename(ann, "Bill"), "success");
    // Wall time is in milliseconds. 31 days are 2,678,400,000 of them, too many for 32 bits with a
    // sign, hence the LL. By then the name is free for others.
    clock.setWallTime(clock.wallTime() + 31LL * 24 * 3600 * 1000);
    EXPECT_EQ(result(post("checkUsernameV2", {{"username", "William 10"}})), "available");
}

TEST_F(AccountsTest, LetsManyPeopleOfOneAddressComeButNotACrowd) {
    int people = 0;
    // No id is sent, so each call asks for a new account.
    const auto come = [&] {
        return post("submitAuthV2", {{"method", "automatic"}, {"devicePassword", DEVICE}}) !=
               "crowded";
    };
    while (people < 1000 && come()) ++people;
    // Between 25 and 49 new people get in before the first is refused; the 1000 above only ends
    // the loop if that never happens.
    EXPECT_GE(people, 25);
    EXPECT_LT(people, 50);
    // The log has to mention the option --people when the limit is reached.
    EXPECT_NE(server.log().find("--people"), std::string::npos);
    EXPECT_EQ(result(post("submitAuthV2",
                          {{"method", "automatic"}, {"userId", id}, {"devicePassword", DEVICE}})),
              "success")
        << "those who have one still get in";
    // Ten minutes later there is room for at least one more.
    advance(600);
    EXPECT_TRUE(come());
}

TEST_F(AccountsTest, ChangesAnAccountOnlyForItsOwner) {
    // Has a different device password, so that DEVICE is proof for the test's player and not for
    // this one.
    const json::object other = newPlayer("another-device-password");
    const json::object byDevice = {{"devicePassword", DEVICE}};
    // There are two refusals: "access_denied" when nothing valid is shown, and "notAllowed" when
    // the token is good but belongs to someone else.
    const struct {
        const char* name;
        json::object proof;
        bool isOwner;
        const char* refusal;
    } rows[] = {
        {"the id alone", {}, false, "access_denied"},
        {"an empty password", {{"devicePassword", ""}, {"password", ""}}, false, "access_denied"},
        {"no password",
         {{"devicePassword", nullptr}, {"password", nullptr}},
         false,
         "access_denied"},
        {"an old token", {{"_sys_id", id}, {"_sys_token", "old"}}, false, "access_denied"},
        {"another's token", proof(other), false, "notAllowed"},
        {"the token", proof(player), true, ""},
        {"the device", {{"devicePassword", DEVICE}}, true, ""},
    };
    int number = 0;
    for (const auto& row : rows) {
        SCOPED_TRACE(row.name);
        advance(60);
        // The id is always that of the test's player, whatever the proof says. The number makes
        // names and emails new in each row, so a refusal can't come from one being taken.
        json::object name = row.proof;
        name["userId"] = id;
        name["username"] = "Ann" + std::to_string(++number);
        EXPECT_EQ(result(post("addUsername", name)), row.isOwner ? "success" : row.refusal);
        json::object email = row.proof;
        email["userId"] = id;
        email["email"] = "a.n@n" + std::to_string(number);
        EXPECT_EQ(result(post("addEmail", email)), row.isOwner ? "success" : row.refusal);
        // The password is tried for strangers alone, as the owner's request would set one and
        // change the account for later rows.
        if (row.isOwner) continue;
        json::object password = row.proof;
        password["userId"] = id;
        password["method"] = "update_password";
        password["pass"] = "12345678";
        // submitAuthV2 gives the same answer for each failed proof, also for another's token.
        EXPECT_EQ(result(post("submitAuthV2", password)), "invalidUserData");
    }
}

TEST_F(AccountsTest, BearsRepeatedSteps) {
    const auto addName = [&](const json::object& who, const char* name) {
        return result(post("addUsername", proof(who, {{"username", name}})));
    };
    const auto addEmail = [&](const json::object& who, const char* email) {
        return result(post("addEmail", proof(who, {{"email", email}})));
    };
    const auto addPassword = [&](const char* password) {
        return result(post("submitAuthV2", {{"method", "update_password"},
                                            {"userId", id},
                                            {"devicePassword", DEVICE},
                                            {"pass", password}}));
    };
    // The second round repeats each step after a new login, and saying the same thing twice must
    // not be an error.
    for (int i = 0; i < 2; ++i) {
        EXPECT_EQ(addName(player, "Ann"), "success");
        EXPECT_EQ(addEmail(player, "a.n@n"), "success");
        EXPECT_EQ(addPassword("12345678"), "success");
        player = comeBack(player);  // as its client does
    }
    // Repeating the password is fine, but a different one can't replace it in this way, even with
    // the right device.
    EXPECT_EQ(addPassword("87654321"), "invalidUserData-alreadyHasPw");
    const json::object other = newPlayer();
    EXPECT_EQ(addName(other, "ANN"), "nameTaken");
    EXPECT_EQ(addEmail(other, "A.N@N"), "inUse");
}

TEST_F(AccountsTest, TurnsAwayWhoseTokenIsOver) {
    // Reads the token from player at each call, so after the login below it uses the new one
    // without being told.
    const auto settings = [&] {
        return get("getSettings", "_sys_id=" + std::string(id.as_string()) +
                                      "&_sys_token=" + std::string(player.at("token").as_string()));
    };
    EXPECT_EQ(settings().at("response").at("notifyEnabled"), true);
    post("notificationSetting", proof(player, {{"enabled", 0}}));
    EXPECT_EQ(settings().at("response").at("notifyEnabled"), false);
    EXPECT_EQ(get("getSettings"), "access_denied");

    // After 31 days the old token is refused, while the device password still gets a new one.
    advance(31 * 24 * 3600.0);
    EXPECT_EQ(settings(), "access_denied");
    player =
        *post("submitAuthV2", {{"method", "automatic"}, {"userId", id}, {"devicePassword", DEVICE}})
             .at("response")
             .if_object();
    // The setting belongs to the account and not to the token, so it is still off after the new
    // login.
    EXPECT_EQ(settings().at("response").at("notifyEnabled"), false);
}

}  // namespace server::test
