#pragma once

#include <string>

#include "client/controller/BusDispatcher.h"

namespace quill {

class AnswerWait;
class SocketMetaGameRequestManager;
class UserFriendsModel;

/// Ends a friendship. It is over here once the server has said so.
class RemoveFriend : public BusDispatcher {
public:
    void execute(const std::string& id);

private:
    Chain<> ask(std::string id);

    Inject<SocketMetaGameRequestManager> meta_;
    Inject<UserFriendsModel> friends_;
    Inject<AnswerWait> wait_;
};

}  // namespace quill
