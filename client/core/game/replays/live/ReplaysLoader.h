#pragma once

#include <functional>
#include <optional>
#include <vector>

#include "controller/view/BusDispatcher.h"
#include "core/game/replays/live/Replay.h"

namespace platform {
class Clock;
}

namespace client {

class SocketMetaGameRequestManager;

/// The matches that the server offers to be watched again.
class ReplaysLoader : public BusDispatcher {
public:
    void postConstruct();

    /// Hears once whether the list is there and no older than a minute.
    void load(std::function<void(bool success)> callback);
    const std::vector<Replay>& getReplays() const { return replays_; }

private:
    void onList(const platform::Message& message);

    Inject<SocketMetaGameRequestManager> requests_;
    Inject<platform::Clock> clock_;
    std::vector<Replay> replays_;
    std::optional<double> loadedAt_;  // seconds
};

}  // namespace client
