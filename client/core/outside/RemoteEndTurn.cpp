#include "client/core/outside/RemoteEndTurn.h"

#include <utility>

#include "client/core/match/RealtimeTurnTimer.h"
#include "client/core/match/RemoteActionDisplay.h"
#include "client/core/match/RemoteSendActions.h"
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

namespace quill {

INJECTABLE(RemoteEndTurn)

namespace {

constexpr double PATIENCE = 10;  // seconds, for the server's verdict
constexpr double BETWEEN_EXPIRIES = 10;

}  // namespace

void RemoteEndTurn::postConstruct() {
    listen(RealtimeEvent::TIME_EXPIRED, &RemoteEndTurn::onTimeExpired);
    listen(MatchEvent::RESET, &RemoteEndTurn::reset);
    socket_->addListener(life_, this, &RemoteEndTurn::onAccepted);
    socket_->addListener(life_, this, &RemoteEndTurn::onRejected);
}

void RemoteEndTurn::ask(const std::shared_ptr<EndTurnAction>& action,
                        const std::function<void(bool)>& answer) {
    if (answer_ || !live_->isActive() || !isOwnTurn()) return answer(false);
    answer_ = answer;
    beginLoadingForThis();
    const json::array board = match_->matchData()->getRemoteValidationState();
    sender_->sendEndTurn(action->fromTimer, platform::toBase64(platform::writeJson(board)));
    restart(PATIENCE, &RemoteEndTurn::onSilence);
}

bool RemoteEndTurn::isVerdict(const auto& message, std::int32_t turn) const {
    return answer_ && isForMatch(message) && isOwnTurn() && turn == match_->matchData()->turnCount;
}

void RemoteEndTurn::onAccepted(const wire::TurnAccepted& message) {
    const auto end = wire::read<wire::Deed>(message.action);
    if (message.action.empty() || !isVerdict(message, end.turnCount)) return;
    match_->matchData()->loadChance(message.action, end.turnCount);
    timer_->setExpires(end.turnExpiresIn.value_or(0), end.turnCount + 1);
    finish(true);
}

void RemoteEndTurn::onRejected(const wire::TurnRejected& message) {
    if (!isVerdict(message, message.turnCount)) return;
    const std::int32_t seconds = message.turnExpiresIn;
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

void RemoteEndTurn::finish(bool isAccepted) {
    cancel(&RemoteEndTurn::onSilence);
    endLoadingForThis();
    if (const auto answer = std::exchange(answer_, {})) answer(isAccepted);
}

void RemoteEndTurn::onTimeExpired() {
    const double now = clock_->seconds();
    const Match* match = match_->current();
    if (!match || match->isReplay || now < nextExpiry_ || match_->waitingForPicks() ||
        !timer_->shouldSwitchTurn()) {
        return;
    }
    nextExpiry_ = now + BETWEEN_EXPIRIES;
    if (isOwnTurn()) return turn_->submit(true);
    const std::string opponent = match_->getCurrentOpponent(player_->id());
    tell(wire::ForceSwitchTurn{.fullSync = !display_->showing(),
                               .expectedOrdinal = match_->getActionOrdinal(opponent)});
}

}  // namespace quill
