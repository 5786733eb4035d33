#include "client/core/match/ResyncMatch.h"

#include <algorithm>

#include "client/controller/MenuEvent.h"
#include "client/controller/WindowController.h"
#include "client/core/match/MatchController.h"
#include "client/core/match/UpdateCurrentMatch.h"
#include "client/framework/config/Config.h"
#include "platform/app/NativeStage.h"
#include "platform/tween/Clock.h"
#include "rules/play/orders/ActionPlaybackModel.h"
#include "rules/state/match/Match.h"
#include "rules/state/match/MatchDataSet.h"
#include "rules/state/match/MatchModel.h"
#include "rules/state/match/RealtimeEvent.h"
#include "rules/state/match/ReplayStrategy.h"
#include "rules/state/match/ResyncStatusModel.h"

namespace quill {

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
    if (status_->inProgress || replay_->isReplay() || !match_->current()) return;
    status_->inProgress = true;
    beginLoadingForThis(Lock::SHOW);
    windows_->showWindow(CURTAIN);
    playback_->cancel();
    run(reload(), [this] { finish(); });
}

Chain<> ResyncMatch::reload() {
    const double start = clock_->seconds();
    const auto isLoaded = std::make_shared<bool>();
    co_await answered([&](Done done) {
        loader_->load(match_->currentId(), match_->current()->serverId,
                      [isLoaded, done](const MatchDataSet& set) {
                          *isLoaded = !set.matchId.empty();
                          done();
                      });
    });
    if (*isLoaded && match_->current()) {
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
