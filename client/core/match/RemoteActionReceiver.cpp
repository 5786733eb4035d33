/*
 * Takes the opponent's actions from the socket and hands them to RemoteActionDisplay strictly by
 * number. onAction() compares the number of an action with the one that the match model expects:
 * if they agree, take() raises the expected number and passes the action on, otherwise onGap()
 * asks for the backlog from there. An action too many turns ahead, or too many failed requests,
 * lead to RESYNC. When that is complete, announce() tells the server again which match is shown
 * and asks for what came meanwhile. The turn clock is set along the way.
 */
#include <set>
#include <string>

#include "client/core/match/MatchTalk.h"
#include "client/core/match/RealtimeTurnTimer.h"
#include "client/core/match/RemoteActionDisplay.h"
#include "client/core/match/StartingPicksEvent.h"
#include "client/core/servers/DecryptCommunication.h"
#include "client/framework/sockets/SocketService.h"
#include "platform/data/Json.h"
#include "rules/play/orders/TurnBegin.h"
#include "rules/state/match/CurrentPlayer.h"
#include "rules/state/match/InRealtimeMatchStrategy.h"
#include "rules/state/match/MatchData.h"
#include "rules/state/match/MatchModel.h"
#include "rules/state/match/RealtimeEvent.h"

namespace quill {

/// Hears what the other player does, in its order, and asks for what is missing. It also tells the
/// server that this client shows the match.
class RemoteActionReceiver : public MatchTalk {
public:
    void postConstruct();

private:
    void onAction(const platform::Message& message);
    void onGameBegin(const wire::GameBegin& begin);
    void onTimers(const wire::SyncTimers& timers);
    void onReload(const wire::ForceReload& message);
    void onResyncComplete();
    void announce();

    void beginFirstTurn();
    void take(const wire::Deed& deed, const json::object& action);
    void onGap(const wire::Deed& deed, std::int32_t expected);
    void requestBacklog(const std::string& fromUser, std::int32_t fromOrdinal);

    Inject<DecryptCommunication> cipher_;
    Inject<RealtimeTurnTimer> timer_;
    Inject<RemoteActionDisplay> display_;
    Inject<TurnBegin> turns_;
    /// Requests whose answers came out of order again.
    std::set<std::string> failedRequests_;
};

INJECTABLE(RemoteActionReceiver)

using platform::member;

namespace {

constexpr std::size_t MOST_FAILURES = 50;

}  // namespace

void RemoteActionReceiver::postConstruct() {
    using Receiver = RemoteActionReceiver;
    // Bound by route to get the raw message, which onAction() changes and sends back as a receipt.
    // The other listeners need just their typed contents.
    socket_->addListener(wire::ActionDone::ROUTE, life_, this, &Receiver::onAction);
    socket_->addListener(life_, this, &Receiver::onGameBegin);
    socket_->addListener(life_, this, &Receiver::onTimers);
    socket_->addListener(life_, this, &Receiver::onReload);
    listen(RealtimeEvent::IS_READY, &Receiver::announce);
    listen(RealtimeEvent::RESYNC_COMPLETE, &Receiver::onResyncComplete);
}

void RemoteActionReceiver::onAction(const platform::Message& message) {
    auto done = wire::read<wire::ActionDone>(*message);
    if (!isForMatch(done) || !match_->matchData() || !isSomething(done.action)) return;
    // An action shows that the game has begun, even if GameBegin hasn't come. The first turn
    // starts before the turn count is read below.
    beginFirstTurn();
    // A string is an encrypted action. The decrypted one is written back into the message, so a
    // receipt carries it in that form.
    if (const auto* text = done.action.if_string()) {
        done.action = cipher_->decrypt(json::string_view(*text));
        wire::write(done, *message);
    }
    if (!done.action.is_object()) return;
    const json::object& action = done.action.get_object();
    const auto deed = wire::read<wire::Deed>(action);
    if (deed.userId == player_->id()) return;  // the server repeats what one says
    const std::int32_t now = match_->matchData()->turnCount;
    const std::int32_t expected = match_->getActionOrdinal(deed.userId);
    const bool isExpected = deed.ordinal == expected;
    if (deed.type == "endTurn") {
        // The clock belongs to the turn that follows: the end of turn 6 with 60 seconds sets turn
        // 7. Without a time that turn has no clock. This happens even if the number is out of
        // order.
        timer_->setExpires(deed.turnExpiresIn.value_or(0), deed.turnCount + 1);
        // Also confirms a repeated end of a turn that is already over here, as the first receipt
        // may not have arrived. While earlier actions are missing, nothing is confirmed.
        if (isExpected || now > deed.turnCount) {
            socket_->send(toPlainText(member(*message, "__originServer")),
                          wire::EndTurnReceived::ROUTE, message);
        }
    }
    // At turn 4 an action of turn 5 may still be queued ahead, but one of turn 6 means that a
    // whole turn is missing.
    if (deed.turnCount >= now + 2) return send(RealtimeEvent::RESYNC);
    if (!isExpected) return onGap(deed, expected);
    take(deed, action);
}

void RemoteActionReceiver::take(const wire::Deed& deed, const json::object& action) {
    failedRequests_.clear();
    match_->matchData()->loadChance(action, deed.turnCount);
    // A refused action uses up its number too: after a rejected 7 the next one expected is 8,
    // though 7 is never shown.
    match_->incrementActionOrdinal(deed.userId);
    if (!deed.rejected.value_or(false)) display_->show(action);
}

void RemoteActionReceiver::onGap(const wire::Deed& deed, std::int32_t expected) {
    // The set counts requests, not messages: ten actions that answer one request out of order
    // share an id and make one failure. Actions without an id don't count, and the first one in
    // order clears the set.
    if (deed.backlogRequestId) failedRequests_.insert(*deed.backlogRequestId);
    if (failedRequests_.size() >= MOST_FAILURES) return send(RealtimeEvent::RESYNC);
    requestBacklog(deed.userId, expected);
}

void RemoteActionReceiver::requestBacklog(const std::string& fromUser, std::int32_t fromOrdinal) {
    tell(wire::RequestBacklog{fromUser, fromOrdinal});
}

void RemoteActionReceiver::beginFirstTurn() {
    // Reading the flag also clears it, so whichever comes first of GameBegin, an action or a
    // finished resync starts the turn, and the others do nothing. Callers make sure that
    // matchData() exists.
    if (!std::exchange(match_->matchData()->v2BeginGameRequired, false)) return;
    turns_->execute(false);
}

void RemoteActionReceiver::onGameBegin(const wire::GameBegin& begin) {
    if (!isForMatch(begin) || !match_->matchData()) return;
    // Zero leaves a clock of turn 0 as it is, whereas in onTimers() it removes the clock.
    if (begin.turnExpiresIn != 0) timer_->setExpires(begin.turnExpiresIn, 0);
    // Loaded before the first turn begins, so that the values are in place when it runs.
    match_->matchData()->loadChance(wire::write(begin), -1);
    beginFirstTurn();
}

void RemoteActionReceiver::onTimers(const wire::SyncTimers& timers) {
    if (isForMatch(timers)) timer_->setExpires(timers.turnExpiresIn, timers.turnCount);
}

void RemoteActionReceiver::onReload(const wire::ForceReload& message) {
    if (isForMatch(message)) send(RealtimeEvent::RESYNC);
}

void RemoteActionReceiver::onResyncComplete() {
    if (!live_->isActive() || !match_->matchData()) return;
    // While picks are open their view is called up again. Otherwise the first turn is begun if
    // that is still due, and in a running game the view is hidden.
    if (match_->waitingForPicks()) {
        send(StartingPicksEvent::READY);
    } else if (match_->matchData()->v2BeginGameRequired) {
        beginFirstTurn();
    } else {
        send(StartingPicksEvent::HIDE);
    }
    announce();
}

void RemoteActionReceiver::announce() {
    if (!live_->isActive() || !match_->matchData()) return;
    tell(wire::EnteredMatch{match_->currentId()});
    const std::string opponent = match_->getCurrentOpponent(player_->id());
    // Starts at the next number expected, so that whatever was sent before this client was
    // listening comes in as a backlog.
    requestBacklog(opponent, match_->getActionOrdinal(opponent));
}

}  // namespace quill
