#include "server/matches/Turns.h"

#include <spdlog/spdlog.h>

#include "base/ServerLoaded.h"
#include "platform/data/Encoding.h"
#include "platform/data/Json.h"
#include "rules/state/match/MatchData.h"
#include "server/machine/LogText.h"
#include "server/matches/ComputerPlayer.h"
#include "server/matches/LoggedMatch.h"
#include "server/matches/PlayerLine.h"
#include "server/matches/RoomHost.h"
#include "server/matches/TurnClock.h"

namespace server {

using platform::member;

namespace {

constexpr const char* SURRENDER = "surrender";

// Whoever is still heard may end the turn a little late.
constexpr double LATEST_END = 15;
constexpr double SILENCE = 10;
constexpr double SECONDS_TO_THINK = 0.28;  // for a turn of the computer
constexpr double SECONDS_TO_SHOW = 4;      // an action of the computer
// What a second of thinking costs the player against whom the computer plays.
constexpr double SECONDS_A_THOUGHT = 3;
// Honest clients seldom need one, and each takes up room in the log for ever.
constexpr double SECONDS_A_REFUSAL = 0.2;

std::string typeOf(const json::object& action) {
    return wire::read<wire::DoAction>(action).type.value_or("");
}

/// An error costs the computer the rest of its turn, and other matches nothing.
Plan think(const Situation& situation, const std::shared_ptr<const quill::Content>& content,
           spdlog::logger& log) {
    try {
        return planTurn(situation, content);
    } catch (const std::exception& error) {
        log.error("the computer can't think: {}", error.what());
        return {};
    }
}

}  // namespace

Turns::Turns(const RoomHost& host, LoggedMatch& match, TurnClock& clock, PlayerLines& lines,
             std::function<void()> over)
    : host_(host), match_(match), clock_(clock), lines_(lines), over_(std::move(over)) {}

void Turns::goOn() {
    if (!match_.winner().empty()) return over_();
    if (lines_.of(match_.board().turn).isComputer()) letComputerPlay(SECONDS_TO_THINK);
}

// ---- Actions ----

void Turns::act(PlayerLine& player, const json::object& message) {
    const std::string type = typeOf(message);
    if (type == "endTurn") return end(player, message);
    player.showUp();
    // Players may give up at any time, also while their screen still shows the turn before.
    const bool isAllowed = type == SURRENDER || isTheirTurn(player, message);
    if (!match_.winner().empty() || !isAllowed || !match_.act(player.user(), message)) {
        return refuse(player, message);
    }
    relay(player);
    goOn();
}

void Turns::surrender(PlayerLine& player) { act(player, {{"type", SURRENDER}}); }

bool Turns::isTheirTurn(const PlayerLine& player, const json::object& message) const {
    const quill::MatchData& board = match_.board();
    return board.turn == player.user() &&
           wire::read<wire::DoAction>(message).turnCount == board.turnCount;
}

void Turns::refuse(PlayerLine& player, const json::object& message) {
    host_.machine.log.info("match {}: {} can't do {}", match_.id(), player.user(),
                           forLog(platform::writeJson(message), 300));
    match_.refuse(player.user());
    host_.charge(player.user(), SECONDS_A_REFUSAL);
    relay(player);
    // Who gives up after the last blow has lost either way; when both give up, one has won.
    const std::string& opponent = match_.opponentOf(player.user());
    const bool isNoMatter = typeOf(message) == SURRENDER ? match_.winner() == opponent  //
                                                         : isGivenUpTo(player);
    if (!isNoMatter) player.demandReload();
}

bool Turns::isGivenUpTo(const PlayerLine& player) const {
    return match_.winner() == player.user() &&
           typeOf(match_.last(match_.opponentOf(player.user()))) == SURRENDER;
}

void Turns::relay(const PlayerLine& player) const {
    lines_.other(player.user()).relay(match_.last(player.user()));
}

// ---- Ends of turns ----

void Turns::end(PlayerLine& player, const json::object& message) {
    const bool isFromTimer = wire::read<wire::DoAction>(message).fromTimer.value_or(false);
    // A client ends the turns of a player who has walked away from it, too.
    const bool isMissed = isFromTimer && match_.actionsInTurn() == 0;
    if (!isMissed) player.showUp();
    const bool isTime = isTheirTurn(player, message) && match_.winner().empty();
    if (!isTime || !seesTheSame(player, message)) return rejectEnd(player, message);
    if (isMissed && player.missTurn()) return giveUpFor(player);
    pass(player, isFromTimer);
}

/// What a client says of its board at the end of a turn must be what the server sees.
bool Turns::seesTheSame(const PlayerLine& player, const json::object& message) const {
    const std::string ours = platform::writeJson(match_.board().getRemoteValidationState());
    const auto hash = wire::read<wire::DoAction>(message).hash;
    const std::string theirs = platform::fromBase64(hash.value_or("")).valueOr("");
    if (theirs == ours) return true;
    host_.machine.log.warn("match {}: the board of {} differs from ours in turn {}:{}", match_.id(),
                           player.user(), match_.board().turnCount, difference(theirs, ours));
    return false;
}

void Turns::rejectEnd(const PlayerLine& player, const json::object& message) const {
    host_.charge(player.user(), SECONDS_A_REFUSAL);
    player.tell(wire::TurnRejected{.turnCount = wire::read<wire::DoAction>(message).turnCount,
                                   .turnExpiresIn = clock_.secondsLeft(),
                                   .mustSync = !isGivenUpTo(player)});
}

void Turns::pass(const PlayerLine& player, bool isFromTimer) {
    const int actions = match_.actionsInTurn() + 1;
    match_.endTurn(player.user(), isFromTimer);
    clock_.start();
    // The other player's turn begins only when they have seen it all.
    if (player.isComputer()) clock_.wait(SECONDS_TO_SHOW * actions);
    player.tell(wire::TurnAccepted{player.timed(match_.last(player.user()))});
    relay(player);
    goOn();
}

void Turns::endSilent(const PlayerLine& user, std::int32_t expectedOrdinal) {
    PlayerLine& silent = lines_.other(user.user());
    // It may have ended long ago.
    if (expectedOrdinal < match_.ordinal(silent.user())) {
        return user.tellAgain(silent.user(), expectedOrdinal);
    }
    if (!match_.hasBegun() || !match_.winner().empty()) return;
    if (match_.board().turn != silent.user() || silent.isComputer()) return;
    const double overdue = clock_.overdue();
    if (overdue < 0 || (overdue < LATEST_END && silent.wasHeardWithin(SILENCE))) return;
    host_.machine.log.info("match {}: {} has taken too long", match_.id(), silent.user());
    if (silent.missTurn()) return giveUpFor(silent);
    pass(silent, true);
    silent.tell<wire::ForceReload>();
}

void Turns::giveUpForAbsent() {
    PlayerLine& player = lines_.of(match_.board().turn);
    if (match_.winner().empty() && !player.isComputer()) giveUpFor(player);
}

void Turns::giveUpFor(PlayerLine& player) {
    host_.machine.log.info("match {}: {} has gone", match_.id(), player.user());
    act(player, {{"type", SURRENDER}, {"fromTimer", true}});
    // Their client may still be there, and believe that the match goes on.
    player.tell<wire::ForceReload>();
}

// ---- The computer ----

void Turns::letComputerPlay(double seconds) {
    const auto situation = std::make_shared<const Situation>(Situation{
        match_.record(), match_.board().save(), match_.support(), match_.board().turn, seconds});
    const std::string opponent = match_.opponentOf(match_.board().turn);
    const auto job = [this, life = life_.watch(), situation, content = match_.content(), opponent,
                      &machine = host_.machine]() -> std::function<void()> {
        const double before = machine.worked();
        const Plan plan = think(*situation, content, machine.log);
        const double cost = SECONDS_A_THOUGHT * (machine.worked() - before);
        return [this, life, plan, opponent, cost, left = situation->secondsLeft] {
            if (life.expired()) return;
            host_.charge(opponent, cost);
            playComputer(plan, left - plan.seconds);
        };
    };
    if (!host_.work(opponent, job)) playComputer({}, 0);
}

/// The board may know more than the computer, and refuse what it has planned. Then it thinks again.
void Turns::playComputer(const Plan& plan, double secondsLeft) {
    const PlayerLine& player = lines_.of(match_.board().turn);
    bool isWhole = plan.isWhole;
    bool hasActed = false;
    for (const json::object& action : plan.actions) {
        if (!match_.winner().empty()) break;
        if (!match_.act(player.user(), action)) {
            isWhole = false;
            break;
        }
        hasActed = true;
        relay(player);
    }
    if (!match_.winner().empty()) return goOn();
    if (!isWhole && hasActed) return letComputerPlay(secondsLeft);
    pass(player, false);
}

}  // namespace server
