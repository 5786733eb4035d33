#pragma once

#include <string>

#include "base/GrowingPause.h"
#include "client/controller/BusDispatcher.h"
#include "platform/data/JsonFwd.h"
#include "wire/messages/Match.h"

namespace quill {

class AnalyticsController;
class GameScreen;
class IsTutorialStrategy;
class MatchModel;
class SocketMetaGameRequestManager;

/// Asks the server for the result of a match that is over, until it answers.
class CompleteMatch : public BusDispatcher {
public:
    void postConstruct();

private:
    void redeem();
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
    std::string matchId_;
    GrowingPause pause_{1, 16};
};

}  // namespace quill
