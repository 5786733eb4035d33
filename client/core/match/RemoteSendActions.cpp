/*
 * Sends the player's own actions to the server under consecutive numbers and keeps them so that
 * they can be repeated. Begun actions and ends of turns both pass through submit(), which takes
 * the next number, builds the message, stores it and sends it. resend() answers a request by
 * repeating everything from one number on. If that number isn't in the backlog, or the server
 * reports a desync, RESYNC goes out instead.
 */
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

namespace {

constexpr std::array<std::string_view, 5> REMOTE_SUBMIT_ACTIONS = {"attack", "move", "useSpell",
                                                                   "surrender", "moveAndAttack"};

/// What the action says now: a card that is still being cast may have decided more.
void write(const IAction& action, json::object& message) {
    for (const auto& [key, value] : ObjectifyActions::objectify(action)) message[key] = value;
    // These keys come back with each objectify(), so they are removed on each call, also before a
    // repeat.
    for (const char* key : {"subAction", "localOrdinal", "owner"}) platform::eraseKey(message, key);
    if (message.contains("serverTargetString")) {
        // The copy is made before "target" is inserted, because inserting may move the values that
        // a reference points to.
        message["target"] = json::value(message["serverTargetString"]);
    }
}

}  // namespace

void RemoteSendActions::postConstruct() {
    listen(MatchEvent::RESET, &RemoteSendActions::reset);
    listen(ActionEvent::BEGUN, &RemoteSendActions::actionDone);
    socket_->addListener(life_, this, &RemoteSendActions::resend);
    socket_->addListener(life_, this, &RemoteSendActions::onDesync);
}

void RemoteSendActions::actionDone(const Action& action) {
    if (!isForServer(*action)) return;
    submit({}, action);
}

bool RemoteSendActions::isForServer(const IAction& action) const {
    // A part of another action is not sent by itself. Surrender is the one type that may also go
    // out in the opponent's turn.
    return match_->matchData() && live_->isActive() && !action.subAction() &&
           std::ranges::count(REMOTE_SUBMIT_ACTIONS, action.type()) > 0 &&
           action.owner == player_->id() && (isOwnTurn() || action.type() == "surrender");
}

void RemoteSendActions::sendEndTurn(bool fromTimer, const std::string& hash) {
    submit({.type = "endTurn", .owner = player_->id(), .fromTimer = fromTimer, .hash = hash},
           nullptr);
}

void RemoteSendActions::submit(wire::DoAction deed, const Action& action) {
    deed.turnCount = match_->matchData()->turnCount;
    deed.ordinal = match_->getActionOrdinal(player_->id());
    const auto message = std::make_shared<json::object>();
    if (action) write(*action, *message);
    // Written after the action's own fields, so the turn and number of the deed win where both use
    // a key.
    wire::write(deed, *message);
    match_->incrementActionOrdinal(player_->id());
    backlog_.push_back({std::move(deed), message, action});
    tell(wire::DoAction::ROUTE, message);
}

void RemoteSendActions::removeMostRecent() {
    if (backlog_.empty()) return;
    // Gives the number back: if 5 was refused, the next action is 5 again and the backlog keeps no
    // gap.
    match_->setActionOrdinal(player_->id(), backlog_.back().deed.ordinal);
    backlog_.pop_back();
}

void RemoteSendActions::repeatMostRecent() {
    if (!backlog_.empty()) tell(wire::DoAction::ROUTE, backlog_.back().message);
}

void RemoteSendActions::resend(const wire::GetPreviousActions& request) {
    auto sent = std::ranges::find(backlog_, request.fromOrdinal,
                                  [](const Sent& each) { return each.deed.ordinal; });
    if (sent == backlog_.end()) return send(RealtimeEvent::RESYNC);
    // One id for the whole answer, so that a receiver can count it as one failed request however
    // many actions it holds.
    const std::string requestId = ids_->generateRandomString(8);
    for (; sent != backlog_.end(); ++sent) {
        // Fields of the action are renewed, while turn and number stay those of the first sending,
        // as the stored deed is written over them.
        if (sent->action) write(*sent->action, *sent->message);
        sent->deed.backlogRequestId = requestId;
        wire::write(sent->deed, *sent->message);
        tell(wire::DoAction::ROUTE, sent->message);
    }
}

void RemoteSendActions::onDesync(const wire::ActionDesync& message) {
    if (match_->current() && message.matchId == match_->currentId()) send(RealtimeEvent::RESYNC);
}

}  // namespace quill
