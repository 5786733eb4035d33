#include <algorithm>

#include "base/Chain.h"
#include "client/controller/BusDispatcher.h"
#include "client/controller/MenuEvent.h"
#include "client/controller/WindowController.h"
#include "client/core/match/LoadMatch.h"
#include "client/core/match/MatchController.h"
#include "client/framework/config/Config.h"
#include "platform/app/NativeStage.h"
#include "platform/tween/Clock.h"
#include "rules/play/effects/ChangeCombatObjects.h"
#include "rules/play/orders/ActionPlaybackModel.h"
#include "rules/state/match/Match.h"
#include "rules/state/match/MatchDataSet.h"
#include "rules/state/match/MatchModel.h"
#include "rules/state/match/RealtimeEvent.h"
#include "rules/state/match/ResyncStatusModel.h"

namespace quill {

/// Loads the match on screen anew.
class UpdateCurrentMatch {
public:
    /// False when there is none; else the board shows it.
    Chain<bool> load();

private:
    Inject<ActionPlaybackModel> playback_;
    Inject<ChangeCombatObjects> board_;
    Inject<LoadMatch> loader_;
    Inject<MatchModel> match_;
};

INJECTABLE(UpdateCurrentMatch)

Chain<bool> UpdateCurrentMatch::load() {
    playback_->cancel();
    const Match& current = *match_->current();
    const MatchDataSet set = co_await loader_->load(current.id, current.serverId);
    if (set.match && match_->currentId() == set.match->id) {
        playback_->cancel();
        co_await answered([&](Done done) { board_->loadNewMatch(set, std::move(done)); });
    }
    co_return set.match && match_->current();
}

/// Throws away a match that may differ from the server's, and loads it anew under a curtain.
class ResyncMatch : public BusDispatcher {
public:
    void postConstruct();

private:
    void onKey(const platform::Key& key);
    void start();
    Chain<> reload();
    void finish();

    Inject<Config> config_;
    Inject<MatchController> controller_;
    Inject<MatchModel> match_;
    Inject<platform::Clock> clock_;
    Inject<platform::NativeStage> stage_;
    Inject<ResyncStatusModel> status_;
    Inject<UpdateCurrentMatch> loader_;
    Inject<WindowController> windows_;
};

INJECTABLE(ResyncMatch)

namespace {

constexpr const char* CURTAIN = Windows::SYNCING;  // it goes by itself
constexpr double SHORTEST = 1.95;                  // seconds; less would be a flicker

}  // namespace

void ResyncMatch::postConstruct() {
    listen(RealtimeEvent::RESYNC, &ResyncMatch::start);
    stage_->listen(platform::StageEvent::KEY_DOWN, life_, this, &ResyncMatch::onKey);
}

// For those who try out what isn't live yet.
void ResyncMatch::onKey(const platform::Key& key) {
    if (config_->beta && key.code == 'S') start();
}

void ResyncMatch::start() {
    const Match* match = match_->current();
    if (status_->inProgress || !match || match->isReplay) return;
    status_->inProgress = true;
    beginLoadingForThis(Lock::SHOW);
    windows_->showWindow(CURTAIN);
    run(reload(), [this] { finish(); });
}

Chain<> ResyncMatch::reload() {
    const double start = clock_->seconds();
    if (co_await loader_->load()) {
        controller_->enteredRealTime();
    } else {
        send(MenuEvent::CRITICAL_FAILURE_REBOOT);
    }
    const double rest = start + SHORTEST - clock_->seconds();
    if (rest > 0) co_await Pause{rest};
}

void ResyncMatch::finish() {
    endLoadingForThis();
    status_->inProgress = false;
    send(RealtimeEvent::RESYNC_COMPLETE);
}

}  // namespace quill
