#pragma once

#include "core/game/gameplay/map_objects/Piece.h"
#include "views/game/tiles/BaseTileFeedback.h"

namespace client {

class AttackTargetStrategy;

/// Marks what an enemy threatens in its next turn.
class UnitEnemyRangeFeedback : public BaseTileFeedback {
public:
    UnitEnemyRangeFeedback();
    void postConstruct();

private:
    void onShow(const Piece& piece);

    Inject<AttackTargetStrategy> targets_;
};

}  // namespace client
