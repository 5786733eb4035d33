#pragma once

#include "client/views/board/BaseTileFeedback.h"
#include "rules/state/pieces/Piece.h"

namespace quill {

class AttackTargetStrategy;
class MatchModel;
class NuxModel;
class StealthDisplayStrategy;

/// Marks what an enemy threatens in its next turn.
class UnitEnemyRangeFeedback : public BaseTileFeedback {
public:
    UnitEnemyRangeFeedback();
    void postConstruct();

private:
    void onShow(const Piece& piece);
    void hide();
    void reset();
    void update();

    Inject<AttackTargetStrategy> targets_;
    Inject<MatchModel> match_;
    Inject<NuxModel> nux_;
    Inject<StealthDisplayStrategy> stealth_;
    Piece piece_;
};

}  // namespace quill
