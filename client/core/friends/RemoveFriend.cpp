#include "client/core/friends/RemoveFriend.h"

#include "client/controller/AnswerWait.h"
#include "client/core/friends/UserFriendsModel.h"
#include "client/core/servers/SocketMetaGameRequestManager.h"
#include "wire/messages/Friends.h"

namespace quill {

INJECTABLE(RemoveFriend)

void RemoveFriend::execute(const std::string& id) {
    wait_->begin();
    run(ask(id), [this] { wait_->end(); });
}

Chain<> RemoveFriend::ask(std::string id) {
    const auto answer = co_await meta_->ask(wire::RemoveFriend{id}, withoutError);
    if (answer) friends_->removeFriendById(answer->targetId);
}

}  // namespace quill
