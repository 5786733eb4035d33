#include "client/core/match/EnterLoadedMatch.h"

#include "client/controller/WindowController.h"
#include "client/core/analytics/AnalyticsController.h"
#include "client/core/match/EnterGameScene.h"
#include "client/core/match/MatchController.h"
#include "client/core/match/MatchListModel.h"
#include "client/core/match/MatchLoadingModel.h"
#include "client/core/results/PopupSequenceController.h"
#include "rules/play/orders/ActionPlaybackModel.h"
#include "rules/state/match/Match.h"
#include "wire/messages/Match.h"

namespace quill {

INJECTABLE(EnterLoadedMatch)

namespace {

/// However long it takes, the player can act again after so many seconds.
constexpr double LONGEST_LOCK = 20;

}  // namespace

void EnterLoadedMatch::execute(const MatchDataSet& set) {
    beginLoadingForThis(Lock::SHOW);
    playback_->cancel();
    list_->addMatch(set.match);
    loading_->setLoadingMatch(set.match->id);
    restart(LONGEST_LOCK, &EnterLoadedMatch::end);
    run(enter(set), [this] { end(); });
}

Chain<> EnterLoadedMatch::enter(MatchDataSet set) {
    co_await scene_->show(set);
    loading_->isLoadingNuxMatch = false;
    // What a match has brought stays open over the next one.
    windows_->hideAllWithExceptions(PopupSequenceController::RESULTS);
    controller_->enteredRealTime();
    controller_->startMusic();
    const Match& match = *set.match;
    tell(wire::ClientHasEntered{match.id});
    analytics_->track("Entered_Match", {{"scenario", match.scenario},
                                        {"isSinglePlayer", match.isSinglePlayer},
                                        {"isSealed", match.isSealed},
                                        {"isRanked", match.isRanked}});
}

void EnterLoadedMatch::end() {
    cancel(&EnterLoadedMatch::end);
    loading_->setLoadingMatch({});
    endLoadingForThis();
}

}  // namespace quill
