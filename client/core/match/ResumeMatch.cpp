#include "client/core/match/ResumeMatch.h"

#include "client/controller/CallbackAfterLoads.h"
#include "client/controller/DialogPopupController.h"
#include "client/controller/ForbidAutomaticRequests.h"
#include "client/controller/StateController.h"
#include "client/controller/States.h"
#include "client/core/match/EnterLoadedMatch.h"
#include "client/core/match/LoadMatch.h"
#include "client/core/match/MatchLoadingModel.h"
#include "client/core/notifications/NotificationsEvent.h"
#include "client/core/servers/SocketConnectionsManager.h"
#include "rules/state/match/Match.h"
#include "rules/state/match/MatchDataSet.h"
#include "rules/state/match/MatchModel.h"

namespace quill {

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
    send(UPDATE_SOCKETS);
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
    if (!set.match) co_return dialogs_->connectionError();
    while (!loading_->loadingMatch().empty()) co_await ANOTHER_LOOK;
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
