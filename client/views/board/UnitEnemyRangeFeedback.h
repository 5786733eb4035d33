#pragma once

#include "client/views/board/BaseTileFeedback.h"
#include "rules/state/pieces/Piece.h"

namespace quill {

class AttackTargetStrategy;
class GetMainBase;
class MatchModel;
class NuxModel;
class StealthDisplayStrategy;
class ValidPositionStrategy;

/// Marks what an enemy threatens in its next turn, and from where their castle can be struck.
class UnitEnemyRangeFeedback : public BaseTileFeedback {
public:
    UnitEnemyRangeFeedback();
    void postConstruct();

private:
    void onShow(const Piece& piece);
    void hide();
    void reset();
    void update();
    /// Those that others may enter.
    BooleanMap2D tilesBeside(const Piece& castle) const;

    Inject<AttackTargetStrategy> targets_;
    Inject<GetMainBase> castles_;
    Inject<MatchModel> match_;
    Inject<NuxModel> nux_;
    Inject<StealthDisplayStrategy> stealth_;
    Inject<ValidPositionStrategy> positions_;
    Piece piece_;
};

}  // namespace quill
