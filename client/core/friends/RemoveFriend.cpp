/*
 * Asks the server to end a friendship, and takes the friend out of the model only when an answer
 * without an error comes, even one that arrives after the wait is over.
 */
#include "client/core/friends/RemoveFriend.h"

#include "client/core/friends/AskAndWait.h"
#include "client/core/friends/UserFriendsModel.h"
#include "wire/messages/Friends.h"

namespace quill {

INJECTABLE(RemoveFriend)

void RemoveFriend::execute(const std::string& id) {
    const auto onAnswer = [this](const std::optional<wire::FriendRemoved>& answer) {
        if (answer && answer->error.empty()) friends_->removeFriendById(answer->targetId);
    };
    asking_->execute(wire::RemoveFriend{id}, onAnswer, withoutError);
}

}  // namespace quill
