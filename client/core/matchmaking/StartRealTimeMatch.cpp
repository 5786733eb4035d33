#include "client/core/matchmaking/StartRealTimeMatch.h"

#include "base/GenericIdService.h"
#include "base/Received.h"
#include "base/ServerLoaded.h"
#include "client/controller/DialogPopupController.h"
#include "client/core/account/User.h"
#include "client/core/analytics/AnalyticsController.h"
#include "client/core/match/MatchListModel.h"
#include "client/core/match/ResumeMatch.h"
#include "client/core/matchmaking/RealtimeQueueManager.h"
#include "client/core/matchmaking/StartMatchEvent.h"
#include "client/core/ranks/UserRankModel.h"
#include "client/core/servers/ServerConfigData.h"
#include "client/core/servers/SocketMetaGameRequestManager.h"
#include "client/framework/sockets/SocketEvent.h"
#include "platform/data/Json.h"
#include "platform/tween/Clock.h"
#include "rules/state/match/MatchModel.h"

namespace quill {

INJECTABLE(StartRealTimeMatch)

namespace {

constexpr const char* GAME = ServerName::MULTIPLAYER_SERVER;
constexpr const char* DECLINED = "declined";  // in the place of a match's id
constexpr double PATIENCE = 10;               // seconds

MatchQueue queueOf(const MatchRequest& request) {
    if (request.opponent != MatchModel::MATCHMAKING) return MatchQueue::FRIEND;
    if (request.isRanked) return MatchQueue::RANKED;
    return request.isSealed ? MatchQueue::SEALED : MatchQueue::CASUAL;
}

}  // namespace

void StartRealTimeMatch::postConstruct() {
    using Start = StartRealTimeMatch;
    listen(StartMatchEvent::CANCEL_WAITING, &Start::stopWaiting);
    socket_->addListener(life_, this, &Start::onQueueComplete);
    socket_->addListener(life_, this, &Start::onMatchmaking);
    socket_->addListener(life_, this, &Start::onRefused);
    socket_->addListener(life_, this, &Start::rejoin);
    socket_->addListener(wire::EnterNewMatch::ROUTE, life_, this, &Start::onNewMatch);
}

std::int32_t StartRealTimeMatch::timeInQueue() const {
    return start_ ? static_cast<std::int32_t>(clock_->seconds() - *start_) : 0;
}

bool StartRealTimeMatch::isAwaiting(const std::string& user) const {
    return queue_->isWaiting() && opponent_ == user;
}

void StartRealTimeMatch::leaveOldQueue() {
    if (queue_->isInQueue()) cancel();
}

void StartRealTimeMatch::begin(const MatchRequest& request) {
    request_ = request;
    opponent_ = request.opponent;
    start_ = clock_->seconds();
}

void StartRealTimeMatch::execute(const MatchRequest& request) {
    leaveOldQueue();
    analytics_->track("Live_Queue_Begin_v2",
                      {{"matchmaking", request.opponent == MatchModel::MATCHMAKING},
                       {"isRanked", request.isRanked},
                       {"isSealed", request.isSealed},
                       {"gameMode", textOrNull(request.gameMode)},
                       {"stars", rank_->getPoints()}});
    begin(request);
    queue_->start(queueOf(request), join(), request.opponent);
}

std::string StartRealTimeMatch::join() {
    const std::string attempt = ids_->getNewId();
    if (queueOf(request_) == MatchQueue::FRIEND) {
        socket_->send(GAME, wire::RequestMatch{.deck = request_.deck,
                                               .opponent = request_.opponent,
                                               .name = user_->userName(),
                                               .gameMode = request_.gameMode,
                                               .attemptId = attempt,
                                               .isAnswer = request_.isAnswer});
    } else {
        socket_->send(GAME, wire::EnterQueue{.deck = request_.deck,
                                             .isRanked = request_.isRanked,
                                             .isSealed = request_.isSealed,
                                             .attemptId = attempt});
    }
    return attempt;
}

void StartRealTimeMatch::rejoin(const wire::UpdateStatus& status) {
    const bool isKnown = status.queue || status.waiting;
    if (!isKnown && queue_->isInQueue()) queue_->reconnect(join());
    if (status.queue && !queue_->isWaiting()) stopWaiting();
}

void StartRealTimeMatch::practiceMode(const std::string& deck, const std::string& faction) {
    leaveOldQueue();
    begin({.deck = deck, .opponent = AI});
    send(SocketEvent::NEED_CHANGED);
    ask(wire::PracticeMatch{deck, faction});
}

void StartRealTimeMatch::startScenario(const std::string& deck, const std::string& scenario) {
    leaveOldQueue();
    begin({.deck = deck, .opponent = AI});
    send(SocketEvent::NEED_CHANGED);
    beginLoadingForThis();
    ask(wire::ScenarioMatch{deck, scenario});
}

template <class Wish>
void StartRealTimeMatch::ask(Wish wish) {
    wish.wishId = wishId_ = ids_->getNewId();
    run(wish_,
        hear(metaQuestion(
            std::move(wish), {},
            {.timeout = PATIENCE, .serverName = serverConfig_->aiGameLocation, .noRetry = true})));
}

Chain<> StartRealTimeMatch::hear(MetaQuestion question) {
    if (co_await requests_->ask(std::move(question))) co_return;
    takeBack(wishId_);
    dialogs_->connectionError();
    onAnswered();
}

void StartRealTimeMatch::onAnswered() {
    wish_.renew();
    wishId_.clear();
    endLoadingForThis();
}

// A server that was silent may make the match all the same.
void StartRealTimeMatch::takeBack(const std::string& wishId) {
    takenBack_.insert(wishId);
    socket_->send(GAME, wire::LeaveQueue{wishId});
}

void StartRealTimeMatch::cancel() {
    if (start_) trackResult(false, true, timeInQueue());
    socket_->send(GAME, wire::LeaveQueue());
    queue_->cancel();
    forget();
}

void StartRealTimeMatch::stopWaiting() {
    isAsking() ? takeBack(wishId_) : socket_->send(GAME, wire::LeaveQueue());
    onAnswered();
    queue_->end();
    forget();
}

void StartRealTimeMatch::forget() {
    start_.reset();
    opponent_.clear();
    send(SocketEvent::NEED_CHANGED);
}

void StartRealTimeMatch::onRefused(const wire::EnterQueueFailed&) { onAnswered(); }

void StartRealTimeMatch::onQueueComplete(const wire::QueueComplete& message) {
    if (!message.matchId.empty()) finish(message.matchId, GAME);
}

void StartRealTimeMatch::onNewMatch(const platform::Message& message) {
    const Received match(message);
    resume_->execute(match.text("matchId"), match.text("__originServer"));
}

void StartRealTimeMatch::onMatchmaking(const wire::MatchMade& made) {
    const std::string wishId = Received(made.match).text("wishId");
    if (takenBack_.contains(wishId)) return takeBack(wishId);
    onAnswered();
    if (!made.matchId.empty() && made.matchId != DECLINED) {
        list_->addRealtimeMatch(made.matchId, made.serverId, made.match);
    }
    finish(made.matchId, made.serverId);
}

// Whatever became of the wait: a match that was made is played.
void StartRealTimeMatch::finish(const std::string& matchId, const std::string& serverName) {
    const bool wasWaiting = start_.has_value();
    const std::int32_t seconds = timeInQueue();
    queue_->end();
    forget();
    if (matchId.empty()) return;
    const bool isMade = matchId != DECLINED;
    if (isMade) {
        dialogs_->hideDialogs();
        resume_->execute(matchId, serverName);
        analytics_->startMatch("realtime2", request_.isRanked, request_.isSealed);
    } else {
        dialogs_->basic(localeText("dialog.liveMatch.declined"));
    }
    if (wasWaiting) trackResult(isMade, false, seconds);
}

void StartRealTimeMatch::trackResult(bool success, bool cancelled, std::int32_t seconds) {
    analytics_->track("Live_Queue_Result_v2", {{"matchmaking", true},
                                               {"success", success},
                                               {"cancelled", cancelled},
                                               {"timeInQueue", seconds},
                                               {"isRanked", request_.isRanked},
                                               {"isSealed", request_.isSealed}});
}

}  // namespace quill
