#include <string>
#include <utility>

#include "base/GrowingPause.h"
#include "base/ServerLoaded.h"
#include "client/controller/BusDispatcher.h"
#include "client/controller/MenuEvent.h"
#include "client/core/analytics/AnalyticsController.h"
#include "client/core/match/MatchResultEvent.h"
#include "client/core/servers/SocketMetaGameRequestManager.h"
#include "platform/data/Json.h"
#include "platform/data/JsonFwd.h"
#include "rules/play/turns/VictoryEvent.h"
#include "rules/state/match/IsTutorialStrategy.h"
#include "rules/state/match/Match.h"
#include "rules/state/match/MatchEvent.h"
#include "rules/state/match/MatchModel.h"
#include "rules/state/outside/GameScreen.h"
#include "wire/messages/Match.h"

namespace quill {

/// Asks the server for the result of a match that is over, until it answers.
class CompleteMatch : public BusDispatcher {
public:
    void postConstruct();

private:
    void redeem();
    void forget();
    void request(const std::string& matchId, const std::string& serverName);
    Chain<> ask(std::string matchId, std::string serverName, std::string scenario);
    void onAnswered(bool success, const std::string& serverName, const std::string& scenario);
    void onAsked(const platform::Message& message);
    void onResult(const wire::MatchRedeemed& result);
    void onError(const wire::MatchRedeemed& result);
    void onSuccess(const wire::MatchRedeemed& result);
    bool isCurrent(const wire::MatchRedeemed& result) const;
    /// Only lessons are followed that closely.
    void track(const char* event, const std::string& scenario, json::object details);

    Inject<AnalyticsController> analytics_;
    Inject<GameScreen> screen_;
    Inject<IsTutorialStrategy> tutorial_;
    Inject<MatchModel> match_;
    Inject<SocketMetaGameRequestManager> requests_;
    bool inProgress_ = false;
    std::string matchId_;  // empty when no result is wanted
    GrowingPause pause_{1, 16};
};

INJECTABLE(CompleteMatch)

using platform::member;

namespace {

constexpr std::string_view ALREADY_COMPLETE = "alreadyComplete";

}  // namespace

void CompleteMatch::postConstruct() {
    listen(VictoryEvent::REDEEM, &CompleteMatch::redeem);
    listen(MatchEvent::RESET, &CompleteMatch::forget);
    requests_->addListener(wire::DoCompleteMatch::ROUTE, life_, this, &CompleteMatch::onAsked);
    requests_->addListener(life_, this, &CompleteMatch::onResult);
}

/// Not before the castle has nearly fallen: whoever has asked counts as knowing the result, and who
/// closes the game sooner sees it when they come back.
void CompleteMatch::redeem() {
    constexpr double NEARLY_FALLEN = 1.2;  // seconds
    if (!match_->current()) return;
    after(NEARLY_FALLEN, &CompleteMatch::request, match_->currentId(), match_->current()->serverId);
}

/// A match that is loaded anew may go on, as when a surrender was lost with the server. If it is
/// over nevertheless, that shows anew, too.
void CompleteMatch::forget() {
    cancel(&CompleteMatch::request);
    matchId_.clear();
    requests_->onSuccess(wire::RedeemMatch::ROUTE);
}

void CompleteMatch::onAsked(const platform::Message& message) {
    pause_.reset();
    request(toPlainText(member(*message, "matchId")),
            toPlainText(member(*message, "__originServer")));
}

void CompleteMatch::request(const std::string& matchId, const std::string& serverName) {
    const Match* match = match_->current();
    if (!match || match->isRedeemed || match->isReplay) return;
    matchId_ = matchId;
    if (std::exchange(inProgress_, true)) return;
    run(ask(matchId, serverName, match->scenario));
}

Chain<> CompleteMatch::ask(std::string matchId, std::string serverName, std::string scenario) {
    // Whatever else is wrong with this match may go better the next time.
    const auto judge = [this](const wire::MatchRedeemed& result) {
        const bool isFinal = result.error.empty() || result.error == ALREADY_COMPLETE;
        return isFinal || !isCurrent(result) ? Judgement::RIGHT : Judgement::WRONG;
    };
    // Nothing lies upon the result when it comes: the board itself says that the server is silent.
    const auto answer = co_await requests_->ask(wire::RedeemMatch{std::move(matchId)}, judge,
                                                {.serverName = serverName, .looksAgain = true});
    onAnswered(answer.has_value(), serverName, scenario);
}

void CompleteMatch::onAnswered(bool success, const std::string& serverName,
                               const std::string& scenario) {
    cancel(&CompleteMatch::request);
    inProgress_ = false;
    if (success || matchId_.empty()) return;
    const bool isInGame = screen_->inGame();
    const double pause = pause_.next();
    if (isInGame) after(pause, &CompleteMatch::request, matchId_, serverName);
    track("NUX_RedeemResultConnectionErrorFIXED_", scenario,
          {{"retry", pause_.length()}, {"isGameState", isInGame}});
}

bool CompleteMatch::isCurrent(const wire::MatchRedeemed& result) const {
    return match_->current() && result.matchId == match_->currentId();
}

void CompleteMatch::track(const char* event, const std::string& scenario, json::object details) {
    if (tutorial_->isNameTutorialScenario(scenario)) analytics_->track(event + scenario, details);
}

void CompleteMatch::onResult(const wire::MatchRedeemed& result) {
    if (result.error.empty()) {
        onSuccess(result);
    } else {
        onError(result);
    }
}

void CompleteMatch::onError(const wire::MatchRedeemed& result) {
    track(
        "NUX_RedeemResultServerError_", result.scenario,
        {{"retry", pause_.length()}, {"error", result.error}, {"isGameState", screen_->inGame()}});
    if (!isCurrent(result)) return;
    send(result.error == ALREADY_COMPLETE ? MatchEvent::EXIT : MenuEvent::CRITICAL_FAILURE_REBOOT);
}

void CompleteMatch::onSuccess(const wire::MatchRedeemed& result) {
    if (isCurrent(result)) match_->current()->isRedeemed = true;
    track("NUX_RedeemResultReceived_", result.scenario, {{"victory", result.victory}});
    send(MatchResultEvent::REDEEMED, result);
    json::object summary = {{"victory", result.victory}, {"scenario", result.scenario}};
    if (result.rankedData) {
        summary["stars"] = result.rankedData->scoreUpdate.value_or(0);
        send(MatchResultEvent::RANKED_DATA, *result.rankedData);
    }
    analytics_->track("MatchResults", summary);
    send(MatchResultEvent::SHOW, result);
}

}  // namespace quill
