#pragma once

#include <memory>
#include <string>

#include "base/BusListener.h"
#include "platform/data/JsonFwd.h"

namespace quill {

class CallbackAfterLoads;
class Match;
class MatchActivity;
class MatchModel;
class ResumeMatch;
class StateController;

/// Remembers the match that the player has yet to finish, and brings them back to it from whatever
/// screen they are on.
class MatchListModel : public BusListener {
public:
    void postConstruct();

    void addMatch(const std::shared_ptr<Match>& match);
    /// One that was found for the player; `record` is what the server says of it.
    void addRealtimeMatch(const std::string& matchId, const std::string& serverId,
                          const json::object& record);
    /// What the server knows when a session starts.
    void onMatchData(const json::value& list);
    /// Null when there is none.
    const std::shared_ptr<Match>& getRealtime() const { return match_; }
    /// Whether the player will be back in it in a moment. Not while it can't be loaded.
    bool isLeadingBack() const;

private:
    void forget();
    void onLeaving();
    void resumeSoon();
    void tryResume();
    bool isAway() const;

    Inject<MatchActivity> activity_;
    Inject<CallbackAfterLoads> afterLoads_;
    Inject<MatchModel> current_;
    Inject<ResumeMatch> resume_;
    Inject<StateController> states_;
    std::shared_ptr<Match> match_;
};

}  // namespace quill
