#pragma once

#include <string>

#include "base/Inject.h"

namespace quill {

class AskAndWait;
class UserFriendsModel;

/// Ends a friendship. It is over here once the server has said so.
class RemoveFriend {
public:
    void execute(const std::string& id);

private:
    Inject<AskAndWait> asking_;
    Inject<UserFriendsModel> friends_;
};

}  // namespace quill
