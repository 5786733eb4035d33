#include "client/core/match/StartingPicks.h"

#include <cmath>

#include "client/core/match/StartingPicksEvent.h"
#include "client/core/servers/DecryptCommunication.h"
#include "client/framework/sockets/SocketService.h"
#include "platform/data/Json.h"
#include "platform/tween/Clock.h"
#include "rules/state/match/CurrentPlayer.h"
#include "rules/state/match/Match.h"
#include "rules/state/match/MatchEvent.h"
#include "rules/state/match/MatchModel.h"
#include "rules/state/match/RealtimeEvent.h"

namespace quill {

INJECTABLE(StartingHandPicksModel)
INJECTABLE(RemoteSendStartingPicks)

void StartingHandPicksModel::postConstruct() {
    socket_->addListener(life_, this, &StartingHandPicksModel::begin);
}

void StartingHandPicksModel::begin(const wire::PicksTimer& timer) {
    if (timer.matchId.empty() || timer.matchId != match_->currentId()) return;
    matchId_ = timer.matchId;
    expireTime_ = clock_->seconds() + timer.turnExpiresIn;
}

std::optional<std::int32_t> StartingHandPicksModel::secondsRemaining() const {
    if (matchId_.empty() || matchId_ != match_->currentId()) return {};
    return std::int32_t(std::ceil(expireTime_ - clock_->seconds()));
}

namespace {

constexpr double BETWEEN_REPEATS = 6;  // seconds
constexpr double BETWEEN_FORCES = 10;

}  // namespace

void RemoteSendStartingPicks::postConstruct() {
    listen(RealtimeEvent::RESYNC_COMPLETE, &RemoteSendStartingPicks::cancel);
    socket_->addListener(life_, this, &RemoteSendStartingPicks::onComplete);
}

void RemoteSendStartingPicks::send(const std::vector<std::int32_t>& replaceList) {
    repeat({.replaceList = replaceList});
}

void RemoteSendStartingPicks::repeat(const wire::ReplacePicks& choice) {
    tell(choice);
    after(BETWEEN_REPEATS, &RemoteSendStartingPicks::repeat, choice);
}

void RemoteSendStartingPicks::cancel() { MatchTalk::cancel(&RemoteSendStartingPicks::repeat); }

void RemoteSendStartingPicks::forceStart() {
    if (clock_->seconds() < nextForce_) return;
    nextForce_ = clock_->seconds() + BETWEEN_FORCES;
    tell(wire::ReplacePicks{.force = true});
}

void RemoteSendStartingPicks::onComplete(const wire::PicksComplete& picks) {
    Match* match = match_->current();
    if (!match || picks.matchId != match->id) return;
    // A choice that was sent again is answered again, perhaps when the match has begun.
    if (!match_->waitingForPicks() && !match_->getStartingPicks(picks.forUser)) return;
    match->gameState = picks.gameState.value_or("");
    if (picks.forUser == player_->id()) return takeOwn(picks);
    takeOpponents(picks);
    MatchTalk::send(StartingPicksEvent::OPPONENT_RECEIVED);
}

void RemoteSendStartingPicks::takeOwn(const wire::PicksComplete& picks) {
    cancel();
    const json::value deck = decipher(picks.deck);
    if (!deck.is_object()) return MatchTalk::send(MatchEvent::FORCE_EXIT);
    const json::object message = wire::write(picks);
    match_->playerPickedStart(message, &deck.get_object());
    if (picks.opponentReady) takeOpponents(wire::read<wire::PicksComplete>(*picks.opponentReady));
    MatchTalk::send(StartingPicksEvent::OWN_RECEIVED, message);
}

void RemoteSendStartingPicks::takeOpponents(const wire::PicksComplete& picks) {
    const json::value deck = decipher(picks.deck);
    const json::value hand = decipher(picks.spellHand);
    match_->opponentPickedStart(wire::write(picks), deck.if_object(), hand.if_object());
}

json::value RemoteSendStartingPicks::decipher(const json::value& text) const {
    return text.is_string() ? cipher_->decrypt(text.get_string()) : json::value();
}

}  // namespace quill
