#include "client/core/match/RemoteSendStartingPicks.h"

#include "base/JsonLists.h"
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

INJECTABLE(RemoteSendStartingPicks)

using platform::member;

namespace {

constexpr const char* ROUTE = "replaceStartingPicks";
constexpr double BETWEEN_REPEATS = 6;  // seconds
constexpr double BETWEEN_FORCES = 10;

}  // namespace

void RemoteSendStartingPicks::postConstruct() {
    listen(RealtimeEvent::RESYNC_COMPLETE, &RemoteSendStartingPicks::cancel);
    socket_->addListener("startPicksComplete", life_, this, &RemoteSendStartingPicks::onComplete);
}

void RemoteSendStartingPicks::send(const std::vector<std::int32_t>& replaceList) {
    repeat(std::make_shared<json::object>(json::object{{"replaceList", writeList(replaceList)}}));
}

void RemoteSendStartingPicks::repeat(const platform::Message& message) {
    tell(ROUTE, message);
    after(BETWEEN_REPEATS, &RemoteSendStartingPicks::repeat, message);
}

void RemoteSendStartingPicks::cancel() { MatchTalk::cancel(&RemoteSendStartingPicks::repeat); }

void RemoteSendStartingPicks::forceStart() {
    if (clock_->seconds() < nextForce_) return;
    nextForce_ = clock_->seconds() + BETWEEN_FORCES;
    tell(ROUTE, {{"force", true}});
}

void RemoteSendStartingPicks::onComplete(const platform::Message& message) {
    Match* match = match_->current();
    if (!match || toPlainText(member(*message, "matchId")) != match->id) return;
    const std::string user = toPlainText(member(*message, "forUser"));
    // A choice that was sent again is answered again, perhaps when the match has begun.
    if (!match_->waitingForPicks() && !match_->getStartingPicks(user)) return;
    match->gameState = toPlainText(member(*message, "gameState"));
    if (user == player_->id()) return takeOwn(*message);
    takeOpponents(*message);
    MatchTalk::send(StartingPicksEvent::OPPONENT_RECEIVED);
}

void RemoteSendStartingPicks::takeOwn(const json::object& message) {
    cancel();
    const json::value deck = decipher(message, "deck");
    if (!deck.is_object()) return MatchTalk::send(MatchEvent::FORCE_EXIT);
    match_->playerPickedStart(message, &deck.get_object());
    if (const auto* opponents = member(message, "opponentReady").if_object()) {
        takeOpponents(*opponents);
    }
    MatchTalk::send(StartingPicksEvent::OWN_RECEIVED, message);
}

void RemoteSendStartingPicks::takeOpponents(const json::object& message) {
    const json::value deck = decipher(message, "deck");
    const json::value hand = decipher(message, "spellHand");
    match_->opponentPickedStart(message, deck.if_object(), hand.if_object());
}

json::value RemoteSendStartingPicks::decipher(const json::object& message,
                                              std::string_view name) const {
    const auto* text = member(message, name).if_string();
    return text ? cipher_->decrypt(*text) : json::value();
}

}  // namespace quill
