#pragma once

#include <functional>
#include <string>

#include "client/core/friends/Friend.h"
#include "client/ui/Group.h"

namespace quill {

class DrawNotificationIcon;
class DrawRankBadge;
class LocalizationRepository;
class ServerConfigData;
class StartScreenNotification;
class StateController;

/// A row of the list of friends.
class FriendSprite : public Group {
public:
    std::string version;  // of the content
    std::shared_ptr<platform::Text> nameText;
    std::shared_ptr<Group> badge;
    std::shared_ptr<platform::Image> onlineMark;
    std::shared_ptr<StartScreenNotification> chatNotification;
};

/// Draws the rows of the list of friends. Whoever shows the list does what they ask for.
class DrawFriend {
public:
    using Act = std::function<void(const Friend& who)>;
    struct Acts {
        Act open;
        Act fight;
        Act remove;
    };

    /// During a match a friend can only be written to.
    std::shared_ptr<FriendSprite> build(const FriendPtr& who, const std::string& version,
                                        const Acts& acts);
    /// Shows what is new of the friend.
    void update(FriendSprite& row, const Friend& who);

private:
    Inject<DrawNotificationIcon> counts_;
    Inject<DrawRankBadge> ranks_;
    Inject<Injector> injector_;
    Inject<LocalizationRepository> texts_;
    Inject<ServerConfigData> serverConfig_;
    Inject<StateController> states_;
};

}  // namespace quill
