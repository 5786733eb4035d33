#pragma once

#include <string>

#include "client/controller/BusDispatcher.h"

namespace quill {

class CallbackAfterLoads;
class DialogPopupController;
class EnterLoadedMatch;
class ForbidAutomaticRequests;
class LoadMatch;
class MatchLoadingModel;
class MatchModel;
class StateController;
struct MatchToResume;

/// Brings a match that this client doesn't hold onto the screen. One at a time; who asks meanwhile
/// has to ask again.
class ResumeMatch : public BusDispatcher {
public:
    void postConstruct();
    void execute(const std::string& matchId, const std::string& serverName);
    /// Ends without a word.
    void cancel();
    /// Whether the last try to load this match has failed.
    bool hasFailed(const std::string& matchId) const { return failed_ == matchId; }

private:
    void onNotification(const MatchToResume& match);
    bool isThere(const std::string& matchId) const;
    Chain<> resume(std::string matchId, std::string serverName);
    void finish();

    Inject<CallbackAfterLoads> afterLoads_;
    Inject<DialogPopupController> dialogs_;
    Inject<EnterLoadedMatch> enter_;
    Inject<ForbidAutomaticRequests> forbid_;
    Inject<LoadMatch> loader_;
    Inject<MatchLoadingModel> loading_;
    Inject<MatchModel> match_;
    Inject<StateController> states_;
    std::string matchId_;  // empty while nothing runs
    std::string failed_;   // empty after a match that could be loaded
    platform::Lifetime run_;
};

}  // namespace quill
