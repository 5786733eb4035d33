#include "client/core/match/UpdateCurrentMatch.h"

#include "rules/play/effects/ChangeCombatObjects.h"
#include "rules/play/orders/ActionPlaybackModel.h"
#include "rules/state/match/MatchDataSet.h"
#include "rules/state/match/MatchModel.h"

namespace quill {

INJECTABLE(UpdateCurrentMatch)

void UpdateCurrentMatch::load(const std::string& matchId, const std::string& serverName,
                              Loaded loaded) {
    waiting_.push_back({matchId, serverName, std::move(loaded)});
    next();
}

void UpdateCurrentMatch::next() {
    if (isRunning_ || waiting_.empty()) return;
    isRunning_ = true;
    Entry entry = std::move(waiting_.front());
    waiting_.pop_front();
    run(reload(std::move(entry)), [this] {
        isRunning_ = false;
        next();
    });
}

Chain<> UpdateCurrentMatch::reload(Entry entry) {
    const MatchDataSet set = co_await loader_->load(entry.matchId, entry.serverName);
    if (!set.matchId.empty() && match_->currentId() == entry.matchId) {
        playback_->cancel();
        co_await answered([&](Done done) { board_->loadNewMatch(set, std::move(done)); });
    }
    entry.loaded(set);
}

}  // namespace quill
