#pragma once

#include "client/views/tutorial/NuxCommand.h"

namespace quill {

// What earlier lessons made players do, one thing at a time. Whatever can't be done any more, since
// the match went another way, is left out.

/// A unit must come on the tile. Null when none has.
Chain<Piece> placeUnit(NuxCommand& step, Tile tile, const char* text);
/// The unit must walk there, or as near as it gets.
Chain<> sendUnit(NuxCommand& step, Piece unit, Tile goal, const char* text);
/// So many attacks on the enemy's castle.
Chain<> strikeCastle(NuxCommand& step, int times, const char* text);

/// The cards of the hand that can be played on the piece now.
std::vector<std::shared_ptr<platform::DisplayObject>> cardsAgainst(NuxCommand& step,
                                                                   const Piece& piece);
/// From where the unit stands or after a walk.
bool canStrike(NuxCommand& step, const Piece& unit, const Piece& enemy);
/// A unit of the player that can strike an enemy now; perhaps none.
Piece findFighter(NuxCommand& step);
/// Whom the unit can strike now; perhaps nobody.
Piece findPrey(NuxCommand& step, const Piece& unit);

/// Lets the player rest on the piece until its card shows, and explains that card.
Chain<> explainPiece(NuxCommand& step, NuxTarget piece);

}  // namespace quill
