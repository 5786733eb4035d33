#pragma once

#include <map>
#include <string>
#include <vector>

#include "client/controller/BusDispatcher.h"
#include "platform/data/JsonFwd.h"

namespace platform {
class Clock;
}

namespace quill {

class FriendDataLoader;
class SocketMetaGameRequestManager;
class UserFriendsModel;

/// Keeps up with which friends are online. The server tells when somebody comes or goes; this asks
/// about those of whom nothing was heard for some minutes.
class FriendsOnlineStatusModel : public BusDispatcher {
public:
    void postConstruct();
    /// Loads the friends, if they aren't there yet.
    void refresh();
    void updateAll(const std::vector<std::string>& ids);

private:
    Chain<> ask(std::vector<std::string> ids);
    void onStatus(const platform::Message& message);
    void forget() { heardAt_.clear(); }
    bool isFresh(const std::string& id) const;

    Inject<FriendDataLoader> loader_;
    Inject<SocketMetaGameRequestManager> meta_;
    Inject<UserFriendsModel> friends_;
    Inject<platform::Clock> clock_;
    std::map<std::string, double> heardAt_;  // seconds since the start
};

}  // namespace quill
