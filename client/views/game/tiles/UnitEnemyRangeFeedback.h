/*
 * Holds one piece at a time and shows its tiles through the base class; both events and finished
 * actions end in update().
 */
#pragma once

#include "core/game/gameplay/map_objects/Piece.h"
#include "views/game/tiles/BaseTileFeedback.h"

namespace client {

class AttackTargetStrategy;
class MatchModel;
class StealthDisplayStrategy;

/// Marks what an enemy threatens in its next turn.
class UnitEnemyRangeFeedback : public BaseTileFeedback {
public:
    UnitEnemyRangeFeedback();
    void postConstruct();

private:
    void onShow(const Piece& piece);
    void hide();
    void update();

    Inject<AttackTargetStrategy> targets_;
    Inject<MatchModel> match_;
    Inject<StealthDisplayStrategy> stealth_;
    // Null while nothing is to be marked. It is found again by its id before each use.
    Piece piece_;
};

}  // namespace client
