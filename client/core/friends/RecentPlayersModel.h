#pragma once

#include <string>
#include <vector>

#include "base/BusListener.h"
#include "client/core/friends/Friend.h"

namespace platform {
class Clock;
}

namespace quill {

class ILocalStorage;
class MatchModel;
class ReplayStrategy;
class User;
class UserFriendsModel;

/// Whom the account has met in matches lately, kept on the device, the last one first.
class RecentPlayersModel : public BusListener {
public:
    void postConstruct();

    void add(const std::string& id, const std::string& name);
    /// The latest ones, or all for 0.
    std::vector<FriendPtr> getPlayersAsFriends(std::size_t amount = 0) const;

private:
    struct Met {
        std::string id;
        std::string name;
        double time;  // milliseconds since 1970
    };

    void onMatchOver();
    std::vector<Met> read() const;
    void write(const std::vector<Met>& players);
    std::string key() const;

    Inject<ILocalStorage> storage_;
    Inject<MatchModel> match_;
    Inject<ReplayStrategy> replay_;
    Inject<User> user_;
    Inject<UserFriendsModel> friends_;
    Inject<platform::Clock> clock_;
};

}  // namespace quill
