#pragma once

#include <functional>
#include <optional>
#include <vector>

#include "client/controller/BusDispatcher.h"
#include "client/core/replays/Replay.h"

namespace platform {
class Clock;
}

namespace quill {

class SocketMetaGameRequestManager;

/// The matches that the server offers to be watched again.
class ReplaysLoader : public BusDispatcher {
public:
    /// Hears once whether the list is there and no older than a minute.
    void load(std::function<void(bool success)> callback);
    const std::vector<Replay>& getReplays() const { return replays_; }

private:
    Chain<> fetch();
    bool isFresh() const;

    Inject<SocketMetaGameRequestManager> meta_;
    Inject<platform::Clock> clock_;
    std::vector<Replay> replays_;
    std::optional<double> loadedAt_;  // seconds
};

}  // namespace quill
