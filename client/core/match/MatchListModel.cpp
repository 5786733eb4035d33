#include "client/core/match/MatchListModel.h"

#include "client/controller/CallbackAfterLoads.h"
#include "client/controller/StateController.h"
#include "client/controller/StateEvent.h"
#include "client/core/match/MatchActivity.h"
#include "client/core/match/ResumeMatch.h"
#include "client/framework/identity/UserEvent.h"
#include "platform/data/Json.h"
#include "rules/state/match/Match.h"
#include "rules/state/match/MatchEvent.h"
#include "rules/state/match/MatchModel.h"

namespace quill {

INJECTABLE(MatchListModel)

namespace {

constexpr double ANOTHER_TRY = 6;  // seconds

}  // namespace

void MatchListModel::postConstruct() {
    listen(UserEvent::CLEAR_PREVIOUS_AUTH_DATA, &MatchListModel::forget);
    listen(StateEvent::LEAVING, &MatchListModel::onLeaving);
    listen(MatchEvent::MATCH_LIST_LOADED, &MatchListModel::resumeSoon);
    listen(StateEvent::DISPLAYED, &MatchListModel::resumeSoon);
}

void MatchListModel::addMatch(const std::shared_ptr<Match>& match) {
    if (match) match_ = match;
}

void MatchListModel::addRealtimeMatch(const std::string& matchId, const std::string& serverId,
                                      const json::object& record) {
    if (match_ && match_->id == matchId) return;
    match_ = std::make_shared<Match>();
    match_->load(record);
    match_->serverId = serverId;
    match_->id = matchId;
}

void MatchListModel::onMatchData(const json::value& list) {
    match_.reset();
    if (const auto* records = list.if_array(); records && !records->empty()) {
        match_ = std::make_shared<Match>();
        if (const auto* last = records->back().if_object()) match_->load(*last);
    }
    send(MatchEvent::MATCH_LIST_LOADED);
}

/// Not sooner: as long as the board is there, a server that has missed the end calls for the match
/// again.
void MatchListModel::onLeaving() {
    if (match_ && match_->id == current_->currentId() && activity_->isOver()) forget();
}

void MatchListModel::forget() { match_.reset(); }

bool MatchListModel::isAway() const { return match_ && !states_->inGame(); }

bool MatchListModel::isLeadingBack() const { return isAway() && !resume_->hasFailed(match_->id); }

void MatchListModel::resumeSoon() {
    if (!isAway()) return;
    afterLoads_->execute(life_.guard([this] { tryResume(); }));
}

void MatchListModel::tryResume() {
    if (!isAway()) return;
    resume_->execute(match_->id, match_->serverId);
    restart(ANOTHER_TRY, &MatchListModel::tryResume);
}

}  // namespace quill
