/*
 * Brings a running match back in step by loading it anew from the server behind a curtain window.
 * A RESYNC event, or the S key in beta, leads to start, which raises the in-progress flag and
 * hands reload to run, with finish to follow. The flag in status_ spans the whole course, so the
 * steps before and after the load have to stay paired.
 */
#include "core/game/match/live/ResyncMatch.h"

#include <algorithm>

#include "controller/bus/MenuEvent.h"
#include "controller/window/WindowController.h"
#include "core/game/gameplay/actions/ActionPlaybackModel.h"
#include "core/game/match/Match.h"
#include "core/game/match/MatchDataSet.h"
#include "core/game/match/MatchModel.h"
#include "core/game/match/RealtimeEvent.h"
#include "core/game/match/ResyncStatusModel.h"
#include "core/game/match/live/MatchController.h"
#include "core/game/match/live/UpdateCurrentMatch.h"
#include "core/game/replays/ReplayStrategy.h"
#include "framework/app/localConfig/Config.h"
#include "platform/app/NativeStage.h"
#include "platform/tween/Clock.h"

namespace client {

INJECTABLE(ResyncMatch)

namespace {

constexpr const char* CURTAIN = "SyncingScreenView";  // it goes by itself
constexpr double SHORTEST = 1.95;                     // seconds; less would be a flicker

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
    // A second request during a resync is dropped here, as is one in a replay or without a match.
    if (status_->inProgress || replay_->isReplay() || !match_->current()) return;
    status_->inProgress = true;
    beginLoadingForThis();
    windows_->showWindow(CURTAIN);
    // Playback of actions stops before the load, so that old actions don't play on into the fresh
    // match.
    playback_->cancel();
    run(reload(), [this] { finish(); });
}

Chain<> ResyncMatch::reload() {
    const double start = clock_->seconds();
    // Starts as false. The callback holds its own share, so the flag doesn't depend on the
    // coroutine's frame.
    const auto isLoaded = std::make_shared<bool>();
    co_await answered([&](Done done) {
        loader_->load(match_->currentId(), match_->current()->serverId,
                      [isLoaded, done](const MatchDataSet& set) {
                          *isLoaded = !set.matchId.empty();
                          done();
                      });
    });
    // The match is asked for again because it may have gone while the load was awaited.
    if (*isLoaded && match_->current()) {
        controller_->enteredRealTime();
    } else {
        send(MenuEvent::CRITICAL_FAILURE_REBOOT);
    }
    // A load of 0.6 seconds leaves 1.35 to wait; one of 3 seconds gives a negative rest and no
    // pause.
    const double rest = start + SHORTEST - clock_->seconds();
    if (rest > 0) co_await Pause{rest};
}

void ResyncMatch::finish() {
    endLoadingForThis();
    status_->inProgress = false;
    send(RealtimeEvent::RESYNC_COMPLETE);
}

}  // namespace client
