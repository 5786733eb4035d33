#pragma once

#include <functional>
#include <vector>

#include "client/core/session/SessionStep.h"

namespace quill {

class CMSSwitcher;
class FriendDataLoader;
class LoginSyncHttp;
class LoginSyncSocket;
class MainDataLoader;
class SendClientId;

/// Brings everything about the account up to date before the player reaches the start screen. What
/// is there already is not loaded again.
class StartGameDataLoader {
public:
    /// Hears once whether all of it is there.
    void execute(SessionStep::Callback callback);
    /// Everything is to be loaded again.
    void reset();

private:
    using Step = std::function<void(SessionStep::Callback)>;
    std::vector<Step> steps() const;
    void next(std::size_t step, const SessionStep::Callback& callback);

    Inject<CMSSwitcher> content_;
    Inject<FriendDataLoader> friends_;
    Inject<LoginSyncHttp> rewards_;
    Inject<LoginSyncSocket> gameStarted_;
    Inject<MainDataLoader> data_;
    Inject<SendClientId> clientId_;
};

}  // namespace quill
