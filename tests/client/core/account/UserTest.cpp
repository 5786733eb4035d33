#include <gtest/gtest.h>

#include "client/core/account/User.h"
#include "client/framework/identity/Auth.h"
#include "client/framework/identity/UserEvent.h"
#include "platform/data/Json.h"
#include "tests/support/Client.h"
#include "wire/messages/Account.h"

namespace {

using quill::Auth;
using quill::User;
using Names = std::vector<std::string>;

// Takes down what the account announces.
struct Player : test::Client {
    Player() {
        openStorage();
        for (const auto& event :
             {quill::UserEvent::CHANGED, quill::UserEvent::READY, quill::UserEvent::RESET_BACKLOG,
              quill::UserEvent::CLEAR_PREVIOUS_AUTH_DATA}) {
            listen(event,
                   [this, name = std::string(event.name.substr(10))] { heard.push_back(name); });
        }
    }
    Names take() { return std::exchange(heard, {}); }

    User& user = get<User>();
    Auth& auth = get<Auth>();
    Names heard;
};

const wire::AccountReply DEVICE_ACCOUNT = {
    .id = "device", .token = "t1", .dateCreated = 1.6e9, .newUser = true};
const wire::AccountReply NAMED = {.id = "named",
                                  .token = "t2",
                                  .name = "Ann",
                                  .email = "a@b.cc",
                                  .hasAuthServerPassword = true,
                                  .newUser = true};

TEST(User, AnnouncesWhatALoginChanged) {
    Player player;
    player.user.setup(DEVICE_ACCOUNT);
    EXPECT_EQ(player.take(), (Names{"CLEAR_PREVIOUS_AUTH_DATA", "CHANGED", "READY"}));
    player.user.setup(DEVICE_ACCOUNT);
    EXPECT_EQ(player.take(), Names{"READY"});
    player.user.setup(NAMED);
    EXPECT_EQ(player.take(),
              (Names{"CLEAR_PREVIOUS_AUTH_DATA", "CHANGED", "RESET_BACKLOG", "READY"}));
    auto renamed = NAMED;
    renamed.name = "Bea";
    player.user.setup(renamed);
    EXPECT_EQ(player.take(), Names{"READY"});
    EXPECT_EQ(player.user.userName(), "Bea");
}

TEST(User, IsTheSamePlayerAfterARestart) {
    Player first;
    const std::string password = first.auth.getDevicePassword();
    EXPECT_EQ(password.size(), 24u);
    first.user.setup(DEVICE_ACCOUNT);
    first.advance(1);

    Player second;
    second.files = first.files;
    EXPECT_EQ(second.user.userId(), "device");
    EXPECT_EQ(second.auth.getToken(), "t1");
    EXPECT_EQ(second.auth.getLoginMethod(), Auth::AUTOMATIC);
    EXPECT_EQ(second.auth.getDevicePassword(), password);
    EXPECT_EQ(second.user.getTimeCreated(), 1.6e9);
    EXPECT_EQ(second.user.getAccountAgeSeconds(), 1e8);
}

TEST(User, KeepsTheDeviceAccountFirst) {
    Player player;
    player.user.setup(DEVICE_ACCOUNT);
    // The client is killed before the other values are on disk.
    Player next;
    next.files = player.files;
    EXPECT_EQ(next.user.userId(), "device");
}

TEST(User, FallsBackToTheDeviceAccountWhenCleared) {
    Player player;
    player.user.setup(DEVICE_ACCOUNT);
    player.user.setup(NAMED);
    player.auth.savePassword("secret");
    player.take();
    player.send(quill::UserEvent::CLEAR);
    EXPECT_EQ(player.take(), (Names{"CLEAR_PREVIOUS_AUTH_DATA", "CHANGED"}));
    EXPECT_EQ(player.user.userId(), "device");
    EXPECT_EQ(player.user.userName() + player.auth.getEmail() + player.auth.getPassword(), "");
    EXPECT_EQ(player.auth.getLoginMethod(), Auth::AUTOMATIC);

    player.send(quill::UserEvent::CLEAR);
    EXPECT_EQ(player.take(), Names{"CLEAR_PREVIOUS_AUTH_DATA"});
}

TEST(User, IsSecureWithANameAndAWayBack) {
    Player player;
    EXPECT_TRUE(player.auth.savePassword("secret"));
    EXPECT_FALSE(player.user.isSecure());
    player.user.setName("Ann");
    EXPECT_TRUE(player.user.isSecure());
    player.auth.savePassword({});
    EXPECT_FALSE(player.user.isSecure());
    player.auth.saveHasAuthPw(true);
    EXPECT_TRUE(player.user.isSecure());
}

TEST(Auth, TakesTheOldNameOfNobodyForNoId) {
    Player player;
    player.auth.saveId("player");
    EXPECT_FALSE(player.user.hasId());
    player.auth.setDeviceAccountId("device");
    EXPECT_EQ(player.user.userId(), "device");
}

TEST(Auth, DerivesTheLoginMethodFromWhatItKeeps) {
    Player player;
    EXPECT_EQ(player.auth.getLoginMethod(), Auth::AUTOMATIC);
    Player other;
    other.auth.savePassword("secret");
    EXPECT_EQ(other.auth.getLoginMethod(), Auth::PASSWORD);
}

}  // namespace
