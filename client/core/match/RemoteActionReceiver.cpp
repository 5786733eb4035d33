#include "client/core/match/RemoteActionReceiver.h"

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

INJECTABLE(RemoteActionReceiver)

using platform::member;

namespace {

constexpr std::size_t MOST_FAILURES = 50;

}  // namespace

void RemoteActionReceiver::postConstruct() {
    using Receiver = RemoteActionReceiver;
    socket_->addListener("v2Action", life_, this, &Receiver::onAction);
    socket_->addListener("gameBegin", life_, this, &Receiver::onGameBegin);
    socket_->addListener("syncTimers", life_, this, &Receiver::onTimers);
    socket_->addListener("forceReloadMatch", life_, this, &Receiver::onReload);
    socket_->addListener("v2ShowInterfaceEvent", life_, this, &Receiver::onInterfaceEvent);
    listen(RealtimeEvent::IS_READY, &Receiver::announce);
    listen(RealtimeEvent::RESYNC_COMPLETE, &Receiver::onResyncComplete);
}

void RemoteActionReceiver::onAction(const platform::Message& message) {
    if (!isForMatch(*message) || !match_->matchData()) return;
    json::value& action = (*message)["action"];
    if (!isSomething(action)) return;
    beginFirstTurn();
    if (action.is_string()) action = cipher_->decrypt(json::string_view(action.get_string()));
    if (!action.is_object()) return;
    const json::object& content = action.get_object();
    const std::string player = toPlainText(member(content, "userId"));
    if (player == player_->id()) return;  // the server repeats what one says
    const std::int32_t turn = toWhole(member(content, "turnCount"));
    const std::int32_t now = match_->matchData()->turnCount;
    const std::int32_t expected = match_->getActionOrdinal(player);
    const bool isExpected = toWhole(member(content, "ordinal")) == expected;
    if (toPlainText(member(content, "type")) == "endTurn") {
        timer_->setExpires(toWhole(member(content, "turnExpiresIn")), turn + 1);
        if (isExpected || now > turn) {
            socket_->send(toPlainText(member(*message, "__originServer")), "v2EndTurnReceived",
                          message);
        }
    }
    if (turn >= now + 2) return send(RealtimeEvent::RESYNC);
    if (!isExpected) return onGap(content, expected);
    take(content);
}

void RemoteActionReceiver::take(const json::object& action) {
    failedRequests_.clear();
    match_->matchData()->loadChance(action, toWhole(member(action, "turnCount")));
    match_->incrementActionOrdinal(toPlainText(member(action, "userId")));
    if (!isSomething(member(action, "rejected"))) display_->show(action);
}

void RemoteActionReceiver::onGap(const json::object& action, std::int32_t expected) {
    const std::string request = toPlainText(member(action, "backlogRequestId"));
    if (!request.empty()) failedRequests_.insert(request);
    if (failedRequests_.size() >= MOST_FAILURES) return send(RealtimeEvent::RESYNC);
    requestBacklog(toPlainText(member(action, "userId")), expected);
}

void RemoteActionReceiver::requestBacklog(const std::string& fromUser, std::int32_t fromOrdinal) {
    tell("v2RequestBacklogActions", {{"fromUser", fromUser}, {"fromOrdinal", fromOrdinal}});
}

void RemoteActionReceiver::beginFirstTurn() {
    if (!std::exchange(match_->matchData()->v2BeginGameRequired, false)) return;
    turns_->execute(false);
}

void RemoteActionReceiver::onGameBegin(const platform::Message& message) {
    if (!isForMatch(*message) || !match_->matchData()) return;
    const std::int32_t seconds = toWhole(member(*message, "turnExpiresIn"));
    if (seconds != 0) timer_->setExpires(seconds, 0);
    match_->matchData()->loadChance(*message, -1);
    beginFirstTurn();
}

void RemoteActionReceiver::onTimers(const platform::Message& message) {
    if (!isForMatch(*message)) return;
    timer_->setExpires(toWhole(member(*message, "turnExpiresIn")),
                       toWhole(member(*message, "turnCount")));
}

void RemoteActionReceiver::onReload(const platform::Message& message) {
    if (isForMatch(*message)) send(RealtimeEvent::RESYNC);
}

void RemoteActionReceiver::onInterfaceEvent(const platform::Message& message) {
    if (isForMatch(*message)) display_->showInterfaceEvent(*message);
}

void RemoteActionReceiver::onResyncComplete() {
    if (!live_->isActive() || !match_->matchData()) return;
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
    tell("v2EnteredMatchRequest", {{"matchId", match_->currentId()}});
    const std::string opponent = match_->getCurrentOpponent(player_->id());
    requestBacklog(opponent, match_->getActionOrdinal(opponent));
}

}  // namespace quill
