#pragma once

#include <functional>
#include <map>
#include <set>
#include <string>

#include "base/BusListener.h"
#include "base/Received.h"

namespace quill {

class CallbackAfterLoads;
class SocketService;
class User;

/// Where all that the servers give arrives: it is handed to its feature when a screen is there, and
/// is confirmed when the player has seen it.
class ShowRewardsFromServer : public BusListener {
public:
    void postConstruct();

    /// The owner, who lives as long as the client, shows all rewards of the type, and sends
    /// RewardEvent::SHOWN for each.
    template <class Owner, class Class>
    void add(const char* type, Owner* owner, void (Class::*show)(const Received& reward)) {
        handlers_[type] = [owner, show](const Received& reward) { (owner->*show)(reward); };
    }

private:
    void onReward(const platform::Message& message);
    void handle(const Received& reward);
    void onShown(const Received& reward);
    void confirm(const std::string& server, const std::string& key);

    Inject<CallbackAfterLoads> loads_;
    Inject<SocketService> sockets_;
    Inject<User> user_;

    using Handler = std::function<void(const Received& reward)>;
    std::map<std::string, Handler, std::less<>> handlers_;  // by type
    std::set<std::string> handled_;                         // keys of rewards
};

}  // namespace quill
