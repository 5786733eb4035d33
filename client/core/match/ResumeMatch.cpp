#include "client/core/match/ResumeMatch.h"

#include "client/controller/CallbackAfterLoads.h"
#include "client/controller/DialogPopupController.h"
#include "client/controller/ForbidAutomaticRequests.h"
#include "client/controller/StateController.h"
#include "client/controller/States.h"
#include "client/controller/WindowController.h"
#include "client/core/analytics/AnalyticsController.h"
#include "client/core/match/EnterGameScene.h"
#include "client/core/match/LoadMatch.h"
#include "client/core/match/MatchController.h"
#include "client/core/match/MatchListModel.h"
#include "client/core/match/MatchLoadingModel.h"
#include "client/core/match/MatchTalk.h"
#include "client/core/match/PopupSequenceController.h"
#include "client/core/notifications/NotificationsEvent.h"
#include "client/framework/sockets/SocketEvent.h"
#include "rules/play/orders/ActionPlaybackModel.h"
#include "rules/state/match/Match.h"
#include "rules/state/match/MatchDataSet.h"
#include "rules/state/match/MatchModel.h"
#include "wire/messages/Match.h"

namespace quill {

/// Brings a loaded match onto the screen, from whatever is shown now, and begins it.
class EnterLoadedMatch : public MatchTalk {
public:
    void execute(const MatchDataSet& set);

private:
    Chain<> enter(MatchDataSet set);
    void end();

    Inject<ActionPlaybackModel> playback_;
    Inject<AnalyticsController> analytics_;
    Inject<EnterGameScene> scene_;
    Inject<MatchController> controller_;
    Inject<MatchListModel> list_;
    Inject<MatchLoadingModel> loading_;
    Inject<WindowController> windows_;
};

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

INJECTABLE(ResumeMatch)

namespace {

constexpr Pause ANOTHER_LOOK{0.25};

}  // namespace

void ResumeMatch::postConstruct() {
    listen(NotificationsEvent::RESUME_MATCH, &ResumeMatch::onNotification);
}

void ResumeMatch::onNotification(const MatchToResume& match) {
    execute(match.id, match.serverName);
}

void ResumeMatch::execute(const std::string& matchId, const std::string& serverName) {
    const bool isForbidden = !loading_->isLoadingNuxMatch && forbid_->isForbid();
    if (matchId.empty() || isThere(matchId) || isForbidden || !matchId_.empty()) return;
    matchId_ = matchId;
    send(SocketEvent::NEED_CHANGED);
    run(run_, resume(matchId, serverName), [this] { finish(); });
}

bool ResumeMatch::isThere(const std::string& matchId) const {
    const bool isGame = states_->inGame() || states_->pendingState() == States::GAME;
    return (isGame && match_->currentId() == matchId) || loading_->loadingMatch() == matchId;
}

Chain<> ResumeMatch::resume(std::string matchId, std::string serverName) {
    co_await answered([&](Done done) { afterLoads_->execute(std::move(done)); });
    beginLoadingForThis();
    const MatchDataSet set = co_await loader_->load(matchId, serverName);
    failed_ = set.match ? "" : matchId;
    if (!set.match) co_return dialogs_->connectionError();
    // A screen that came up later would forget this match.
    while (!loading_->loadingMatch().empty() || states_->loading()) co_await ANOTHER_LOOK;
    finish();
    enter_->execute(set);
}

void ResumeMatch::finish() {
    endLoadingForThis();
    matchId_.clear();
}

void ResumeMatch::cancel() {
    run_.renew();
    finish();
}

}  // namespace quill
