/*
 * Fetches a match from its server and enters it, one at a time. execute turns away needless
 * requests and starts the resume chain, which waits for running loads, gets the match and its
 * content version, and hands over to EnterLoadedMatch. matchId_ is set while a request is under
 * way; finish clears it and gives the loading lock back.
 */
#include "core/game/match/live/ResumeMatch.h"

#include "controller/bus/States.h"
#include "controller/state/CallbackAfterLoads.h"
#include "controller/state/ForbidAutomaticRequests.h"
#include "controller/state/StateController.h"
#include "controller/window/DialogPopupController.h"
#include "core/cms/loading/CMSSwitcher.h"
#include "core/game/match/Match.h"
#include "core/game/match/MatchDataSet.h"
#include "core/game/match/MatchLoadingModel.h"
#include "core/game/match/MatchModel.h"
#include "core/game/match/live/EnterLoadedMatch.h"
#include "core/game/match/live/LoadMatch.h"
#include "core/notifications/NotificationsEvent.h"
#include "core/remote/SocketConnectionsManager.h"

namespace client {

INJECTABLE(ResumeMatch)

namespace {

// How long to wait between looks at whether another match is still being brought in.
constexpr Pause ANOTHER_LOOK{0.25};

}  // namespace

void ResumeMatch::postConstruct() {
    listen(NotificationsEvent::RESUME_MATCH, &ResumeMatch::onNotification);
}

void ResumeMatch::onNotification(const MatchToResume& match) {
    execute(match.id, match.serverName);
}

void ResumeMatch::execute(const std::string& matchId, const std::string& serverName) {
    // A tutorial match that is loading may pass even while automatic requests are forbidden.
    const bool isForbidden = !loading_->isLoadingNuxMatch && forbid_->isForbid();
    // A request that comes while another is under way is dropped, not queued.
    if (matchId.empty() || isThere(matchId) || isForbidden || !matchId_.empty()) return;
    // Set before the event below, so a listener that asks again is refused.
    matchId_ = matchId;
    send(UPDATE_SOCKETS);
    run(run_, resume(matchId, serverName), [this] { finish(); });
}

bool ResumeMatch::isThere(const std::string& matchId) const {
    // A switch to the game that is still pending counts as being there.
    const bool isGame = states_->inGame() || states_->pendingState() == States::GAME;
    return (isGame && match_->currentId() == matchId) || loading_->loadingMatch() == matchId;
}

// Takes the strings by value because the chain outlives the caller's references.
Chain<> ResumeMatch::resume(std::string matchId, std::string serverName) {
    co_await answered([&](Done done) { afterLoads_->execute(std::move(done)); });
    beginLoadingForThis();
    const MatchDataSet set = co_await loader_->load(matchId, serverName);
    // Starts as false and stays so when no match came, so one test below covers both failures. It
    // is shared so that a late answer still has somewhere to write.
    const auto isReady = std::make_shared<bool>();
    if (!set.matchId.empty()) {
        co_await answered([&](Done done) {
            content_->loadSpecificVersion(set.match->version, [isReady, done](bool success) {
                *isReady = success;
                done();
            });
        });
    }
    // The callback given to run in execute does the cleaning up on this path.
    if (!*isReady) co_return dialogs_->connectionError();
    while (!loading_->loadingMatch().empty()) co_await ANOTHER_LOOK;
    // Gives up its own lock and id before EnterLoadedMatch takes over. The callback of run repeats
    // this afterwards, so finish must bear being called twice.
    finish();
    enter_->execute(set);
}

void ResumeMatch::finish() {
    endLoadingForThis();
    matchId_.clear();
}

void ResumeMatch::cancel() {
    // Renewing run_ drops the chain, and finish then frees matchId_ so the next request is
    // accepted.
    run_.renew();
    finish();
}

}  // namespace client
