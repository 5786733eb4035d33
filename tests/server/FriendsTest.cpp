#include <map>
#include <sstream>

#include "server/storage/Database.h"
#include "tests/server/ServerTest.h"

namespace server::test {
namespace {

/// Players with names who are logged in on "meta" and "chat", and what they hear there.
class FriendsTest : public ServerTest {
protected:
    struct Person {
        json::object account;
        std::unique_ptr<Socket> meta;
        std::unique_ptr<Socket> chat;
        std::string id() const { return std::string(account.at("id").as_string()); }
    };

    FriendsTest() {
        for (const char* name : {"Ann", "Ben", "Cid"}) {
            people[name].account = newPlayer();
            post("addUsername", proof(people[name].account, {{"username", name}}));
            come(name);
        }
    }
    void come(const char* name) {
        Person& person = people[name];
        person.meta = connect(server.ports.meta);
        person.chat = connect(server.ports.chat);
        logIn(*person.meta, person.account);
        logIn(*person.chat, person.account);
        forget(name);
    }
    void go(const char* name) {
        people[name].meta->connection->close();
        people[name].chat->connection->close();
        network.poll();
    }
    void forget(const char* name) {
        people[name].meta->routes();
        people[name].chat->routes();
    }
    std::string id(const char* name) { return people[name].id(); }

    /// What the player's own request is answered; what else they hear is dropped.
    json::object ask(const char* name, const json::object& message, std::string_view route) {
        forget(name);
        say(*people[name].meta, message);
        return hear(*people[name].meta, route);
    }
    json::object hear(Socket& socket, std::string_view route) {
        for (auto message = socket.next(); !message.is_null(); message = socket.next()) {
            if (message.is_object() && message.at("route").as_string() == route)
                return message.get_object();
        }
        return {};
    }
    std::string request(const char* from, const char* to) {
        advance(1);  // whoever asks often has to wait
        const auto answer = ask(from, {{"route", "sendFriendRequest"}, {"username", to}},
                                "sendFriendRequestResult");
        return answer.contains("error") ? std::string(answer.at("error").as_string()) : "";
    }
    void answer(const char* name, const char* sender, bool accept) {
        say(*people[name].meta, {{"route", "handleFriendRequest"},
                                 {"userId", id(sender)},
                                 {"userName", sender},
                                 {"accept", accept}});
    }
    void befriend(const char* one, const char* other) {
        request(one, other);
        answer(other, one, true);
        for (const char* name : {one, other}) forget(name);
    }
    void write(const char* from, const char* to, const char* guid, const std::string& text) {
        say(*people[from].chat, {{"route", "sendChatMessage"},
                                 {"targetUser", id(to)},
                                 {"guid", guid},
                                 {"message", text}});
    }
    /// The same for what was written long ago; the texts are numbers, each as long as it may be.
    void fill(const char* from, const char* to, int messages, const char* guid) {
        const std::string pair = std::min(id(from), id(to)) + " " + std::max(id(from), id(to));
        for (int i = 0; i < messages; ++i) {
            server.database().run(
                "INSERT INTO chat (pair, sender, target, guid, message, time) "
                "VALUES (?, ?, ?, ?, ?, 0)",
                {pair, id(from), id(to), guid + std::to_string(i),
                 std::to_string(i) + std::string(4000, '\x01')});
        }
    }
    /// The texts that have come since the last call.
    std::string read(const char* name, bool confirms = true) {
        std::string texts;
        Socket& chat = *people[name].chat;
        for (auto heard = hear(chat, "newChatMessage"); !heard.empty();
             heard = hear(chat, "newChatMessage")) {
            const auto& message = heard.at("theMessage");
            texts += std::string(message.at("message").as_string()) + " ";
            if (!confirms) continue;
            say(chat, {{"route", "confirmMessageRecieved"}, {"guid", message.at("guid")}});
        }
        return texts;
    }

    std::map<std::string, Person> people;
};

TEST_F(FriendsTest, BecomeFriendsWhenBothWantTo) {
    EXPECT_EQ(request("Ann", "nobody"), "not_found");
    EXPECT_EQ(request("Ann", "ANN"), "self");
    EXPECT_EQ(request("Ann", "Ben"), "");
    EXPECT_EQ(request("Ann", "Ben"), "") << "a repeat";
    EXPECT_EQ(people["Ben"].meta->routes(), "friendRequestReceived");
    answer("Ben", "Ann", true);
    const auto list = hear(*people["Ann"].meta, "updateFriendsv2").at("list").as_array();
    ASSERT_EQ(list.size(), 1u);
    EXPECT_EQ(list[0].at("name"), "Ben");
    EXPECT_EQ(list[0].at("online"), true);
    EXPECT_EQ(request("Ann", "Ben"), "alreadyFriend");
    say(*people["Ben"].meta, {{"route", "removeFriend"}, {"targetId", id("Ann")}});
    EXPECT_TRUE(hear(*people["Ann"].meta, "updateFriendsv2").at("list").as_array().empty());
}

TEST_F(FriendsTest, BecomeFriendsWhenTheirRequestsCross) {
    request("Ann", "Ben");
    request("Ben", "Ann");
    EXPECT_EQ(hear(*people["Ann"].meta, "updateFriendsv2").at("list").as_array().size(), 1u);
}

TEST_F(FriendsTest, AreNotAskedAgainAfterARefusalUntilTheyHaveGone) {
    request("Ann", "Ben");
    answer("Ben", "Ann", false);
    forget("Ben");
    EXPECT_EQ(request("Ann", "Ben"), "") << "nobody learns of a refusal";
    EXPECT_EQ(people["Ben"].meta->routes(), "");
    for (const char* name : {"Ann", "Ben"}) {
        go(name);
        advance(2);
        come(name);
        forget("Ben");
        request("Ann", "Ben");
        const bool hasGone = people["Ben"].meta->routes() == "friendRequestReceived";
        EXPECT_EQ(hasGone, name == std::string_view("Ben"));
    }
}

TEST_F(FriendsTest, AreFoundBeforeThoseWhoHaveNeverPlayed) {
    server.database().run("INSERT INTO belongings VALUES (?, 'experience', '', 40)", {id("Ben")});
    request("Ben", "Ann");
    request("Cid", "Ann");
    const auto requests = ask("Ann", {{"route", "getFriends"}}, "updateFriendsv2").at("requests");
    ASSERT_EQ(requests.as_array().size(), 2u);
    EXPECT_EQ(requests.at(0).at("userName"), "Ben");
}

TEST_F(FriendsTest, SeeEachOtherComeAndGo) {
    befriend("Ann", "Ben");
    const auto status = [&] {
        const auto message = hear(*people["Ann"].meta, "onlineStatus");
        return message.empty() ? "" : std::string(message.at(id("Ben")).as_string());
    };
    go("Ben");
    come("Ben");
    advance(2);
    EXPECT_EQ(status(), "") << "a line that broke for a moment is no news";
    for (int i = 0; i < 5; ++i) logIn(*people["Ben"].meta, people["Ben"].account);
    EXPECT_EQ(status(), "");
    go("Ben");
    advance(1.5);
    EXPECT_EQ(status(), "0");
    come("Ben");
    for (const char* name : {"Ann", "Ben"}) go(name);
    people["Ann"].meta = connect(server.ports.meta);
    logIn(*people["Ann"].meta, people["Ann"].account);
    EXPECT_EQ(status(), "1") << "nobody would hear that he is back, too";
    advance(1.5);
    EXPECT_EQ(status(), "0");
    EXPECT_EQ(people["Cid"].meta->routes(), "");
}

TEST_F(FriendsTest, GetEveryMessageOnceAndInOrder) {
    befriend("Ann", "Ben");
    write("Ann", "Ben", "1", "one");
    write("Ann", "Ben", "1", "one");
    EXPECT_EQ(people["Ann"].chat->routes(), "confirmChatMessageSent confirmChatMessageSent");
    EXPECT_EQ(read("Ben", false), "one ");
    go("Ben");
    write("Ann", "Ben", "2", "two");
    people["Ben"].chat = connect(server.ports.chat);
    logIn(*people["Ben"].chat, people["Ben"].account);
    EXPECT_EQ(read("Ben"), "one two ") << "the first was never confirmed";
    come("Ben");
    EXPECT_EQ(read("Ben"), "");
    say(*people["Ben"].chat, {{"route", "markChatsRead"}, {"guidList", {"1"}}});
    say(*people["Ben"].chat, {{"route", "requestAllChats"}});
    const auto chat = hear(*people["Ben"].chat, "allChats").at("chats").at(id("Ann")).as_array();
    ASSERT_EQ(chat.size(), 2u);
    EXPECT_EQ(chat[0].at("message"), "one");
    EXPECT_EQ(chat[0].at("markedAsRead"), true);
    EXPECT_EQ(chat[1].at("markedAsRead"), false);
}

TEST_F(FriendsTest, AreToldTheLatestOfLongChats) {
    befriend("Ann", "Ben");
    befriend("Ann", "Cid");
    fill("Ben", "Ann", 100, "b");
    fill("Cid", "Ann", 3, "c");
    say(*people["Ann"].chat, {{"route", "requestAllChats"}});
    const json::value chats = hear(*people["Ann"].chat, "allChats").at("chats");
    EXPECT_LE(platform::writeJson(chats).size(), 300'000u);
    EXPECT_EQ(chats.at(id("Cid")).as_array().size(), 3u);
    const auto& ben = chats.at(id("Ben")).as_array();
    ASSERT_GT(ben.size(), 5u);
    for (std::size_t i = 0; i < ben.size(); ++i) {
        EXPECT_EQ(ben[i].at("guid").as_string(), "b" + std::to_string(100 - ben.size() + i));
    }
}

TEST_F(FriendsTest, GetAllThatTheyHaveMissedHoweverMuchItIs) {
    befriend("Ann", "Ben");
    go("Ben");
    fill("Ann", "Ben", 100, "a");
    people["Ben"].chat = connect(server.ports.chat);
    logIn(*people["Ben"].chat, people["Ben"].account);
    std::string heard;
    std::string expected;
    for (int i = 0; i < 100; ++i) {
        expected += std::to_string(i) + " ";
        advance(0.1);
        std::istringstream texts(read("Ben"));
        for (std::string text; texts >> text;) heard += text.substr(0, text.find('\x01')) + " ";
    }
    EXPECT_EQ(heard, expected);
}

// The writer's client sends nothing else until it has heard that word.
TEST_F(FriendsTest, ConfirmsAlsoWhatNobodyWillRead) {
    befriend("Ann", "Ben");
    const struct {
        const char* name;
        const char* to;
        std::string text;
    } rows[] = {
        {"to a stranger", "Cid", "psst"},
        {"too long", "Ben", std::string(5000, 'a')},
        {"empty", "Ben", ""},
    };
    for (const auto& row : rows) {
        SCOPED_TRACE(row.name);
        advance(1);
        write("Ann", row.to, row.name, row.text);
        EXPECT_EQ(people["Ann"].chat->routes(), "confirmChatMessageSent");
        EXPECT_EQ(read(row.to), "");
    }
}

TEST_F(FriendsTest, KeepsWhateverPeopleType) {
    befriend("Ann", "Ben");
    const std::string text = "#* %s <a href=\"x\">'; DROP TABLE chat; 😀 שלום नमस्ते \\u0000";
    write("Ann", "Ben", "1", text);
    EXPECT_EQ(read("Ben"), text + " ");
}

}  // namespace
}  // namespace server::test
