/*
 * Puts the end of a turn to the server, hands its verdict to whoever asked, and acts when a turn's
 * time runs out. ask() keeps the callback, sends the board and waits ten seconds; onAccepted(),
 * onRejected() or onSilence() then close the question through finish(). A verdict clears unheard_,
 * while silence keeps it, so that onReloaded() can submit the same end of turn again after the
 * resync. As long as answer_ is set, ask() refuses a second question.
 */
#include "client/core/outside/RemoteEndTurn.h"

#include <utility>

#include "client/core/match/RealtimeTurnTimer.h"
#include "client/core/match/RemoteActionDisplay.h"
#include "client/core/match/RemoteSendActions.h"
#include "client/core/servers/GameServer.h"
#include "client/framework/sockets/SocketServerConnection.h"
#include "client/framework/sockets/SocketService.h"
#include "platform/data/Encoding.h"
#include "platform/data/Json.h"
#include "platform/tween/Clock.h"
#include "rules/play/turns/SubmitTurn.h"
#include "rules/state/actions/TurnActions.h"
#include "rules/state/match/CurrentPlayer.h"
#include "rules/state/match/InRealtimeMatchStrategy.h"
#include "rules/state/match/Match.h"
#include "rules/state/match/MatchData.h"
#include "rules/state/match/MatchEvent.h"
#include "rules/state/match/MatchModel.h"
#include "rules/state/match/RealtimeEvent.h"
#include "rules/state/match/ResyncStatusModel.h"

namespace quill {

INJECTABLE(RemoteEndTurn)

namespace {

constexpr double PATIENCE = 10;  // seconds, for the server's verdict
// Seconds for which further expiries are ignored once one was acted on: after one at 100, the next
// counts from 110.
constexpr double BETWEEN_EXPIRIES = 10;

}  // namespace

void RemoteEndTurn::postConstruct() {
    listen(RealtimeEvent::TIME_EXPIRED, &RemoteEndTurn::onTimeExpired);
    listen(MatchEvent::RESET, &RemoteEndTurn::reset);
    socket_->addListener(life_, this, &RemoteEndTurn::onAccepted);
    socket_->addListener(life_, this, &RemoteEndTurn::onRejected);
    listen(RealtimeEvent::RESYNC_COMPLETE, &RemoteEndTurn::onReloaded);
    socket_->addListener(life_, this, &RemoteEndTurn::onNewLine);
}

void RemoteEndTurn::ask(const std::shared_ptr<EndTurnAction>& action,
                        const std::function<void(bool)>& answer) {
    if (answer_ || !live_->isActive() || !isOwnTurn()) return answer(false);
    answer_ = answer;
    beginLoadingForThis();
    // These values let onReloaded() tell whether the match still stands where it stood when the
    // question was sent. The repeat flag is used up here, so it marks this one wish only.
    unheard_ = {match_->currentId(), match_->matchData()->turnCount,
                match_->getActionOrdinal(player_->id()), action->fromTimer,
                std::exchange(isRepeating_, false)};
    const json::array board = match_->matchData()->getRemoteValidationState();
    sender_->sendEndTurn(action->fromTimer, platform::toBase64(platform::writeJson(board)));
    restart(PATIENCE, &RemoteEndTurn::onSilence);
    // A dead line takes messages, too.
    if (auto* server = socket_->connection(server_->current())) server->connectionMonitor();
}

// Lets through only a verdict on the open question: one that comes after finish(), or for another
// match or turn, changes nothing.
bool RemoteEndTurn::isVerdict(const auto& message, std::int32_t turn) const {
    return answer_ && isForMatch(message) && isOwnTurn() && turn == match_->matchData()->turnCount;
}

void RemoteEndTurn::onAccepted(const wire::TurnAccepted& message) {
    const auto end = wire::read<wire::Deed>(message.action);
    if (message.action.empty() || !isVerdict(message, end.turnCount)) return;
    unheard_.reset();
    match_->matchData()->loadChance(message.action, end.turnCount);
    // The new time belongs to the turn that follows: when turn 7 is accepted, the timer is set for
    // turn 8.
    timer_->setExpires(end.turnExpiresIn.value_or(0), end.turnCount + 1);
    finish(true);
}

void RemoteEndTurn::onRejected(const wire::TurnRejected& message) {
    if (!isVerdict(message, message.turnCount)) return;
    unheard_.reset();
    const std::int32_t seconds = message.turnExpiresIn;
    // Zero seconds leave the timer as it is.
    if (seconds != 0) timer_->setExpires(seconds, match_->matchData()->turnCount);
    sender_->removeMostRecent();
    finish(false);
    if (message.mustSync) send(RealtimeEvent::RESYNC);
}

void RemoteEndTurn::onSilence() {
    send(RealtimeEvent::RESYNC);
    if (!answer_) return;  // the match was left meanwhile
    sender_->removeMostRecent();
    finish(false);
}

/// What was said through the old line may be lost. What came of it, the server has told by now.
void RemoteEndTurn::onNewLine(const wire::UpdateStatus&) {
    if (!answer_ || resync_->inProgress) return;
    sender_->repeatMostRecent();
    restart(PATIENCE, &RemoteEndTurn::onSilence);
}

/// The turn still ends where the server lacks nothing but that.
void RemoteEndTurn::onReloaded() {
    const auto wish = std::exchange(unheard_, {});
    // A wish is repeated once at most, since the second one carries isRepeated. reset() leaves
    // unheard_ alone, so the match, turn and ordinal have to be compared below.
    if (!wish || wish->isRepeated || !isOwnTurn()) return;
    if (wish->match != match_->currentId() || wish->turn != match_->matchData()->turnCount ||
        wish->ordinal != match_->getActionOrdinal(player_->id())) {
        return;
    }
    isRepeating_ = true;
    turn_->submit(wish->fromTimer);
}

void RemoteEndTurn::finish(bool isAccepted) {
    cancel(&RemoteEndTurn::onSilence);
    endLoadingForThis();
    // The callback is taken out before it is called, so it may ask anew, and a later finish()
    // finds nothing left to answer.
    if (const auto answer = std::exchange(answer_, {})) answer(isAccepted);
}

void RemoteEndTurn::onTimeExpired() {
    const double now = clock_->seconds();
    const Match* match = match_->current();
    if (!match || match->isReplay || now < nextExpiry_ || match_->waitingForPicks() ||
        !timer_->shouldSwitchTurn()) {
        return;
    }
    // Set only after the checks above, so an expiry that was passed over doesn't hold back the
    // next one.
    nextExpiry_ = now + BETWEEN_EXPIRIES;
    if (isOwnTurn()) return turn_->submit(true);
    const std::string opponent = match_->getCurrentOpponent(player_->id());
    tell(wire::ForceSwitchTurn{.fullSync = !display_->showing(),
                               .expectedOrdinal = match_->getActionOrdinal(opponent)});
}

}  // namespace quill
