#include "client/core/friends/RemoveFriend.h"

#include "client/core/friends/UserFriendsModel.h"
#include "client/core/servers/SocketMetaGameRequestManager.h"

namespace quill {

INJECTABLE(RemoveFriend)

Chain<> RemoveFriend::ask(std::string id) {
    const auto answer = co_await meta_->ask({.route = "removeFriend",
                                             .answerRoute = "removeFriendResult",
                                             .data = {{"targetId", id}},
                                             .judge = withoutError});
    if (answer) friends_->removeFriendById(answer->text("targetId"));
}

}  // namespace quill
