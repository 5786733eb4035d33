/*
 * Keeps one player's client in step with a match that the server plays. Outgoing messages pass
 * through tell(), which drops those for a computer. describe() hands over the whole board and
 * resets what was pending; after it, relay() and tellTurn() keep the client up to date. Incoming
 * actions are counted by ordinal: isNext() admits the expected one, parks early ones, and
 * takeWaiting() gives them back when their turn has come. After a broken connection comeBack()
 * either demands a reload or tells the last actions again.
 */
#include "server/matches/PlayerLine.h"

#include <algorithm>
#include <utility>

#include "platform/data/Cipher.h"
#include "platform/data/Encoding.h"
#include "platform/tween/Clock.h"
#include "rules/state/match/MatchData.h"
#include "rules/state/match/MatchDataDtoBuilder.h"
#include "rules/state/match/MatchState.h"
#include "server/matches/LoggedMatch.h"
#include "server/matches/RoomHost.h"
#include "server/matches/TurnClock.h"

namespace server {

namespace MatchState = quill::MatchState;

namespace {

// Bounds what isNext() parks. Actions beyond it are dropped, but still asked for again.
constexpr std::size_t MOST_WAITING = 30;
constexpr double SECONDS_TO_TELL_AGAIN = 0.002;  // one action

}  // namespace

PlayerLine::PlayerLine(const RoomHost& host, LoggedMatch& match, const TurnClock& clock,
                       std::string user)
    : host_(host), match_(match), clock_(clock), user_(std::move(user)) {}

bool PlayerLine::isComputer() const { return match_.isComputer(user_); }

double PlayerLine::now() const { return host_.machine.clock.seconds(); }

// ---- What they hear ----

void PlayerLine::tell(std::string_view route, json::object message) const {
    if (!isComputer()) host_.tell(match_.id(), user_, route, std::move(message));
}

const std::string& PlayerLine::matchId() const { return match_.id(); }

// Works on a copy, so the logged action keeps its form. An action of turn 4 gets the time left if
// the board is at turn 5 by now; others pass unchanged.
json::object PlayerLine::timed(json::object action) const {
    // The clock of the turn that it has begun moves on.
    if (wire::read<wire::Deed>(action).turnCount + 1 == match_.board().turnCount) {
        wire::write(wire::TurnTime{clock_.secondsLeft()}, action);
    }
    return action;
}

void PlayerLine::relay(const json::object& action) const {
    if (!owesBegin_) tell(wire::ActionDone{timed(action)});
}

void PlayerLine::tellAgain(std::string_view whose, std::int32_t fromOrdinal) const {
    if (owesBegin_) return;
    int told = 0;
    for (const json::object& action : match_.actions()) {
        const auto deed = wire::read<wire::Deed>(action);
        if (deed.userId != whose || deed.ordinal < fromOrdinal) continue;
        relay(action);
        ++told;
    }
    host_.charge(user_, told * SECONDS_TO_TELL_AGAIN);
}

void PlayerLine::demandReload() {
    // Stays set until describe() delivers a new board, so that comeBack() can demand the reload
    // again if the message got lost.
    owesReload_ = true;
    tell<wire::ActionDesync>();
}

std::string PlayerLine::encipher(const json::value& value) const {
    return platform::toHex(*platform::encipherCbc(host_.payloadKey, platform::writeJson(value)));
}

// ---- Coming and going ----

json::object PlayerLine::record() const {
    // The state told depends on whether hands are still being picked, not on what the record
    // holds.
    return match_.record().describeTo(user_,
                                      match_.isPicking() ? MatchState::MULLIGAN : MatchState::MAIN);
}

wire::MatchLoaded PlayerLine::describe() {
    // What the client did on the board that it gives up now must not happen on the new one.
    waiting_.clear();
    owesReload_ = false;
    mayLack_ = false;
    isReloaded_ = true;
    // Where nobody chooses a hand, the first turn has begun before the player came. They see it
    // from its beginning.
    owesBegin_ = !match_.hasBegun() || (match_.actions().empty() && !hasEntered_);
    // A client that is owed the beginning gets the board from before the first turn, and
    // tellTurn() then brings it the first chance. Otherwise it gets the board as it is now.
    json::object state = owesBegin_ ? match_.beginning() : match_.board().save();
    state["v2BeginGameRequired"] = owesBegin_;
    json::object ordinals;
    for (const std::string& user : {user_, match_.opponentOf(user_)}) {
        ordinals[user] = match_.ordinal(user);
    }
    state["actionOrdinals"] = std::move(ordinals);
    quill::MatchDataDtoBuilder::compress(state);
    // Someone still owed the beginning isn't told yet that the match is over.
    const bool isOver = !owesBegin_ && !match_.winner().empty();
    wire::LoadedMatch loaded{
        .match = isOver ? match_.record().describeTo(user_, MatchState::FINISHED) : record(),
        .matchData = std::move(state)};
    if (!owesBegin_) {
        loaded.turnExpiresIn = clock_.secondsLeft();
        loaded.supportContext = match_.support();
    }
    return {match_.id(), json::value(encipher(wire::write(std::move(loaded))))};
}

void PlayerLine::enter() {
    hasEntered_ = true;
    showUp();
}

void PlayerLine::tellTurn() {
    // The first call after such a describe() sends the beginning and settles the debt; later ones
    // only set the clock right.
    if (!std::exchange(owesBegin_, false)) {
        return tell(wire::SyncTimers{clock_.secondsLeft(), match_.board().turnCount});
    }
    auto begin = wire::read<wire::GameBegin>(match_.firstChance());
    begin.turnExpiresIn = clock_.secondsLeft();
    tell(std::move(begin));
}

void PlayerLine::comeBack() {
    hear();
    showUp();
    // Set before the early return as well; describe() clears it if the client does reload,
    // otherwise seekLost() uses it up.
    mayLack_ = true;
    if (owesReload_ || !match_.hasBegun() || match_.board().turnCount == 0) {
        return tell<wire::ForceReload>();
    }
    // They may not have heard that their turn is over.
    const json::object& own = match_.last(user_);
    if (wire::read<wire::Deed>(own).type == "endTurn") tell(wire::TurnAccepted{timed(own)});
    // Who lacks others before it asks for them.
    const json::object& last = match_.last(match_.opponentOf(user_));
    if (!last.empty()) tell(wire::ActionDone{timed(last)});
}

// ---- What they say ----

bool PlayerLine::isOutdated(const json::object& action) const {
    // describe() sets the flag and askForMissing() clears it, so answers to a question asked after
    // the reload are let through.
    return isReloaded_ && wire::read<wire::DoAction>(action).backlogRequestId;
}

bool PlayerLine::isNext(const json::object& action) {
    const std::int32_t ordinal = wire::read<wire::DoAction>(action).ordinal;
    const std::int32_t expected = match_.ordinal(user_);
    // If 7 is expected, 7 is next and 5 is a repetition to be ignored, while 9 is parked and the
    // client is asked for everything from 7 on.
    if (ordinal <= expected) return ordinal == expected;
    if (waiting_.size() < MOST_WAITING) waiting_[ordinal] = action;
    askForMissing();
    return false;
}

std::optional<json::object> PlayerLine::takeWaiting() {
    // Looks for the number expected now, so the action before it has to be in the match already.
    // Nothing comes back while there is a gap.
    auto next = waiting_.extract(match_.ordinal(user_));
    if (next.empty()) return std::nullopt;
    return std::move(next.mapped());
}

// A client that has nothing to say again loads the whole match anew.
void PlayerLine::askForMissing() {
    // From here on, answers belong to the present board.
    isReloaded_ = false;
    tell(wire::GetPreviousActions{match_.ordinal(user_)});
}

void PlayerLine::seekLost() {
    // Asks at most once for each time the player came back.
    if (std::exchange(mayLack_, false)) askForMissing();
}

// ---- Whether they are still there ----

void PlayerLine::hear() { heardAt_ = now(); }

// The limit itself is too late: heard at 100 with 30 seconds allowed, they count until just before
// 130.
bool PlayerLine::wasHeardWithin(double seconds) const { return now() < heardAt_ + seconds; }

}  // namespace server
