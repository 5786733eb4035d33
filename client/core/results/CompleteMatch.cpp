#include "client/core/results/CompleteMatch.h"

#include "base/ServerLoaded.h"
#include "client/controller/MenuEvent.h"
#include "client/core/analytics/AnalyticsController.h"
#include "client/core/results/MatchResultEvent.h"
#include "client/core/servers/SocketMetaGameRequestManager.h"
#include "platform/data/Json.h"
#include "rules/play/turns/VictoryEvent.h"
#include "rules/state/match/IsTutorialStrategy.h"
#include "rules/state/match/Match.h"
#include "rules/state/match/MatchEvent.h"
#include "rules/state/match/MatchModel.h"
#include "rules/state/match/ReplayStrategy.h"
#include "rules/state/outside/GameScreen.h"

namespace quill {

INJECTABLE(CompleteMatch)

using platform::member;

namespace {

constexpr const char* ROUTE = "redeemCompleteMatch";

}  // namespace

void CompleteMatch::postConstruct() {
    listen(VictoryEvent::REDEEM, &CompleteMatch::redeem);
    requests_->addListener("doCompleteMatch", life_, this, &CompleteMatch::onAsked);
    requests_->addListener("redeemMatchResult", life_, this, &CompleteMatch::onResult);
}

void CompleteMatch::redeem() {
    if (match_->current()) request(match_->currentId(), match_->current()->serverId);
}

void CompleteMatch::onAsked(const platform::Message& message) {
    pause_.reset();
    request(toPlainText(member(*message, "matchId")),
            toPlainText(member(*message, "__originServer")));
}

void CompleteMatch::request(const std::string& matchId, const std::string& serverName) {
    const Match* match = match_->current();
    if (inProgress_ || !match || match->isRedeemed || replay_->isReplay()) return;
    inProgress_ = true;
    matchId_ = matchId;
    const auto message = std::make_shared<json::object>(json::object{{"matchId", matchId}});
    requests_->request(ROUTE, message,
                       [this, serverName, scenario = match->scenario](bool success) {
                           onAnswered(success, serverName, scenario);
                       },
                       {.serverName = serverName});
}

void CompleteMatch::onAnswered(bool success, const std::string& serverName,
                               const std::string& scenario) {
    cancel(&CompleteMatch::request);
    inProgress_ = false;
    if (success) return;
    const bool isInGame = screen_->inGame();
    const double pause = pause_.next();
    if (isInGame) after(pause, &CompleteMatch::request, matchId_, serverName);
    track("NUX_RedeemResultConnectionErrorFIXED_", scenario,
          {{"retry", pause_.length()}, {"isGameState", isInGame}});
}

bool CompleteMatch::isCurrent(const json::object& result) const {
    return match_->current() && toPlainText(member(result, "matchId")) == match_->currentId();
}

void CompleteMatch::track(const char* event, const std::string& scenario, json::object details) {
    if (tutorial_->isNameTutorialScenario(scenario)) analytics_->track(event + scenario, details);
}

void CompleteMatch::onResult(const platform::Message& message) {
    if (isSomething(member(*message, "error"))) {
        onError(*message);
    } else {
        onSuccess(*message);
    }
}

void CompleteMatch::onError(const json::object& result) {
    const std::string error = toPlainText(member(result, "error"));
    track("NUX_RedeemResultServerError_", toPlainText(member(result, "scenario")),
          {{"retry", pause_.length()}, {"error", error}, {"isGameState", screen_->inGame()}});
    const bool wasComplete = error == "alreadyComplete";
    if (!isCurrent(result)) return requests_->onSuccess(ROUTE);
    send(wasComplete ? MatchEvent::EXIT : MenuEvent::CRITICAL_FAILURE_REBOOT);
    if (wasComplete) {
        requests_->onSuccess(ROUTE);
    } else {
        requests_->failure(ROUTE);
    }
}

void CompleteMatch::onSuccess(const json::object& result) {
    if (isCurrent(result)) match_->current()->isRedeemed = true;
    const json::value& victory = member(result, "victory");
    const json::value& scenario = member(result, "scenario");
    track("NUX_RedeemResultReceived_", toPlainText(scenario), {{"victory", victory}});
    requests_->onSuccess(ROUTE);
    send(MatchResultEvent::REDEEMED, result);
    json::object summary = {{"victory", victory}, {"scenario", scenario}};
    if (const auto* ranked = member(result, "rankedData").if_object()) {
        summary["stars"] = member(*ranked, "scoreUpdate");
        send(MatchResultEvent::RANKED_DATA, *ranked);
    }
    analytics_->track("MatchResults", summary);
    send(MatchResultEvent::SHOW, result);
}

}  // namespace quill
