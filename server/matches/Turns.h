#pragma once

#include <cstdint>
#include <functional>
#include <string>

#include "platform/data/JsonFwd.h"
#include "platform/events/Lifetime.h"

namespace server {

class LoggedMatch;
class PlayerLine;
class TurnClock;
struct Plan;
struct PlayerLines;
struct RoomHost;

/// The turns of one match: what players do in theirs, how each turn ends, and those of the
/// computer.
class Turns {
public:
    /// `over` is called whenever somebody has won.
    Turns(const RoomHost& host, LoggedMatch& match, TurnClock& clock, PlayerLines& lines,
          std::function<void()> over);

    /// Does what follows from the board: somebody has won, or it is the computer's turn.
    void goOn();
    void act(PlayerLine& player, const json::object& message);
    void surrender(PlayerLine& player);
    /// The user says that the time of the opponent's turn is over, and which action of theirs they
    /// wait for.
    void endSilent(const PlayerLine& user, std::int32_t expectedOrdinal);
    /// The player whose turn it is has gone, and nobody is left to say so.
    void giveUpForAbsent();

private:
    bool isTheirTurn(const PlayerLine& player, const json::object& message) const;
    void refuse(PlayerLine& player, const json::object& message);
    /// Whether the player has won because the other one gave up. They may act on until they hear of
    /// it.
    bool isGivenUpTo(const PlayerLine& player) const;
    void end(PlayerLine& player, const json::object& message);
    bool seesTheSame(const PlayerLine& player, const json::object& message) const;
    void rejectEnd(const PlayerLine& player, const json::object& message) const;
    void pass(const PlayerLine& player, bool isFromTimer);
    /// Two of their turns have passed without them.
    void giveUpFor(PlayerLine& player);
    /// Tells the other player what this one has just done.
    void relay(const PlayerLine& player) const;

    /// `seconds` of processor time are left to it in this turn.
    void letComputerPlay(double seconds);
    void playComputer(const Plan& plan, double secondsLeft);

    const RoomHost& host_;
    LoggedMatch& match_;
    TurnClock& clock_;
    PlayerLines& lines_;
    std::function<void()> over_;
    platform::Lifetime life_;
};

}  // namespace server
