#pragma once

#include <functional>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "base/Inject.h"
#include "client/controller/BusDispatcher.h"
#include "wire/messages/Replays.h"

namespace platform {
class Clock;
}

namespace quill {

class ILocalStorage;
class SocketMetaGameRequestManager;

using wire::Replay;

/// What is watched now, or was last.
struct CurrentReplayModel {
    Replay replay;
};

/// What its end tells; who only watches has neither won nor lost.
struct ReplayEnd {
    std::int32_t turnCount = 0;
    std::string winner;  // empty for a tie
};

/// Remembers for a week which replays were watched on this device.
class ReplayWatchedModel {
public:
    void watched(const std::string& matchId);
    bool isWatched(std::string_view matchId) const;

private:
    json::object marks() const;

    Inject<ILocalStorage> storage_;
    Inject<platform::Clock> clock_;
};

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
