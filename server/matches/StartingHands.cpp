/*
 * Runs the choice of the first cards until nobody is choosing any more. Clients that come start a
 * common clock, each choice goes to the match and is then told to the players, and the last one
 * calls chosen_. The clock is endAt_, where 0 means that it doesn't run yet. Nothing here acts on
 * its end by itself: endWhenLate() has to be called again and again for that.
 */
#include "server/matches/StartingHands.h"

#include <algorithm>
#include <cmath>
#include <utility>

#include "platform/tween/Clock.h"
#include "platform/tween/Tweener.h"
#include "rules/state/content/Content.h"
#include "rules/state/match/MatchState.h"
#include "server/matches/ComputerPlayer.h"
#include "server/matches/LoggedMatch.h"
#include "server/matches/PlayerLine.h"
#include "server/matches/RoomHost.h"

namespace server {

namespace {

constexpr double SECONDS_TO_COME = 20;  // for the second player, until the first one's clock runs
constexpr double SECONDS_TO_PICK = 45;

}  // namespace

StartingHands::StartingHands(const RoomHost& host, LoggedMatch& match, PlayerLines& lines,
                             bool isHurried, std::function<void()> chosen)
    : host_(host),
      match_(match),
      lines_(lines),
      isHurried_(isHurried),
      chosen_(std::move(chosen)) {}

double StartingHands::now() const { return host_.machine.clock.seconds(); }

/// The server may have been killed before it had.
void StartingHands::letComputerChoose() {
    for (const PlayerLine& each : lines_.each) {
        if (!each.isComputer() || !match_.isPicking(each.user())) continue;
        pick(each, planPicks(match_.offer(each.user()), *match_.content()->tables()));
    }
}

void StartingHands::come(const PlayerLine& player) {
    if (endAt_ > 0) return tellClock(player);
    // The computer never enters, so against it the clock starts as soon as the player comes.
    const bool isComplete = std::ranges::all_of(
        lines_.each, [](const auto& each) { return each.hasEntered() || each.isComputer(); });
    if (isComplete) return startClock();
    host_.machine.tweener.after(SECONDS_TO_COME, life_, [this] { startClock(); });
}

/// Whoever hasn't come by then doesn't keep the other one waiting for ever.
void StartingHands::startClock() {
    // May be called more than once: each come() before the start leaves a timer behind, and those
    // that fire later find endAt_ set. Where nobody is hurried endAt_ stays 0, and endWhenLate()
    // never does anything.
    if (endAt_ > 0 || !match_.isPicking() || !isHurried_) return;
    endAt_ = now() + SECONDS_TO_PICK;
    for (const PlayerLine& each : lines_.each) tellClock(each);
}

void StartingHands::tellClock(const PlayerLine& player) const {
    player.tell(wire::PicksTimer{std::int32_t(std::ceil(endAt_ - now()))});
}

void StartingHands::pick(const PlayerLine& player, const std::vector<std::int32_t>& replace) {
    // The client asks again until it has heard the answer.
    if (!match_.isPicking(player.user())) return tellPicks(player, player);
    // The match has to know of the choice before anybody is told, for tellPicks() reads the hand
    // and the state from it.
    match_.pick(player.user(), replace);
    tellPicks(player, player);
    const PlayerLine& opponent = lines_.other(player.user());
    // An opponent who is still choosing hears nothing yet. They get these cards in opponentReady,
    // with the answer to their own choice.
    if (!match_.isPicking(opponent.user())) tellPicks(opponent, player);
    // A repeated choice has returned above, so chosen_ runs for the last one that counted and not
    // again.
    if (!match_.isPicking()) chosen_();
}

void StartingHands::keepAll() {
    for (const PlayerLine& each : lines_.each) {
        if (match_.isPicking(each.user())) pick(each, {});
    }
}

void StartingHands::endWhenLate() {
    if (endAt_ > 0 && now() >= endAt_) keepAll();
}

void StartingHands::tellPicks(const PlayerLine& player, const PlayerLine& ofWhom) const {
    if (player.isComputer()) return;
    // Compares addresses, so both must be the entries of lines_ themselves. A copy would pass for
    // the opponent, and the player would get their own hand enciphered.
    const bool isOwn = &player == &ofWhom;
    wire::PicksComplete message = picksOf(ofWhom, isOwn);
    message.gameState =
        match_.isPicking() ? quill::MatchState::MULLIGAN : quill::MatchState::STARTING;
    const PlayerLine& opponent = lines_.other(player.user());
    if (isOwn && !match_.isPicking(opponent.user())) {
        message.opponentReady = wire::write(picksOf(opponent, false));
    }
    player.tell(std::move(message));
}

wire::PicksComplete StartingHands::picksOf(const PlayerLine& player, bool isOwn) const {
    const json::object& hand = match_.firstHand(player.user());
    const json::object& deck = match_.firstDeck(player.user());
    // Only the owner gets the hand in plain form. The deck is enciphered even for them, while the
    // counts can be read by both.
    return {.forUser = player.user(),
            .deck = json::value(player.encipher(deck)),
            .spellHand = isOwn ? json::value(hand) : json::value(player.encipher(hand)),
            .handCount = std::int32_t(hand.at("cardHandWithData").get_array().size()),
            .deckCount = std::int32_t(deck.at("spells").get_array().size())};
}

}  // namespace server
