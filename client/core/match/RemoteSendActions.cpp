#include "client/core/match/RemoteSendActions.h"

#include <algorithm>
#include <array>

#include "base/GenericIdService.h"
#include "client/framework/sockets/SocketService.h"
#include "platform/data/Json.h"
#include "rules/state/actions/ActionEvent.h"
#include "rules/state/actions/ObjectifyActions.h"
#include "rules/state/match/CurrentPlayer.h"
#include "rules/state/match/InRealtimeMatchStrategy.h"
#include "rules/state/match/MatchData.h"
#include "rules/state/match/MatchEvent.h"
#include "rules/state/match/MatchModel.h"
#include "rules/state/match/RealtimeEvent.h"

namespace quill {

INJECTABLE(RemoteSendActions)

using platform::member;

namespace {

constexpr const char* ROUTE = "v2DoAction";
constexpr std::array<std::string_view, 5> REMOTE_SUBMIT_ACTIONS = {"attack", "move", "useSpell",
                                                                   "surrender", "moveAndAttack"};

/// What the action says now: a card that is still being cast may have decided more.
void write(const IAction& action, json::object& message) {
    for (const auto& [key, value] : ObjectifyActions::objectify(action)) message[key] = value;
    for (const char* key : {"subAction", "localOrdinal", "owner"}) platform::eraseKey(message, key);
    if (message.contains("serverTargetString")) {
        message["target"] = json::value(message["serverTargetString"]);
    }
}

}  // namespace

void RemoteSendActions::postConstruct() {
    listen(MatchEvent::RESET, &RemoteSendActions::reset);
    listen(ActionEvent::BEGUN, &RemoteSendActions::actionDone);
    socket_->addListener("getPreviousActions", life_, this, &RemoteSendActions::resend);
    socket_->addListener("actionDesync", life_, this, &RemoteSendActions::onDesync);
}

void RemoteSendActions::actionDone(const Action& action) {
    if (!isForServer(*action)) return;
    json::object message;
    write(*action, message);
    submit(std::move(message), action);
}

bool RemoteSendActions::isForServer(const IAction& action) const {
    return match_->matchData() && live_->isActive() && !action.subAction() &&
           std::ranges::count(REMOTE_SUBMIT_ACTIONS, action.type()) > 0 &&
           action.owner == player_->id() && (isOwnTurn() || action.type() == "surrender");
}

void RemoteSendActions::sendEndTurn(bool fromTimer, const std::string& hash) {
    submit(
        {{"type", "endTurn"}, {"owner", player_->id()}, {"fromTimer", fromTimer}, {"hash", hash}},
        nullptr);
}

void RemoteSendActions::submit(json::object message, const Action& action) {
    message["turnCount"] = match_->matchData()->turnCount;
    message["ordinal"] = match_->getActionOrdinal(player_->id());
    match_->incrementActionOrdinal(player_->id());
    backlog_.push_back({std::make_shared<json::object>(std::move(message)), action});
    tell(ROUTE, backlog_.back().message);
}

void RemoteSendActions::removeMostRecent() {
    if (backlog_.empty()) return;
    match_->setActionOrdinal(player_->id(), toWhole(member(*backlog_.back().message, "ordinal")));
    backlog_.pop_back();
}

void RemoteSendActions::resend(const platform::Message& request) {
    const std::int32_t from = toWhole(member(*request, "fromOrdinal"));
    auto sent = std::ranges::find_if(backlog_, [&](const Sent& candidate) {
        return toWhole(member(*candidate.message, "ordinal")) == from;
    });
    if (sent == backlog_.end()) return send(RealtimeEvent::RESYNC);
    const std::string requestId = ids_->generateRandomString(8);
    for (; sent != backlog_.end(); ++sent) {
        if (sent->action) write(*sent->action, *sent->message);
        (*sent->message)["backlogRequestId"] = requestId;
        tell(ROUTE, sent->message);
    }
}

void RemoteSendActions::onDesync(const platform::Message& message) {
    if (match_->current() && toPlainText(member(*message, "matchId")) == match_->currentId()) {
        send(RealtimeEvent::RESYNC);
    }
}

}  // namespace quill
