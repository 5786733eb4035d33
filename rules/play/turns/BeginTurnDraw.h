#pragma once

#include <cstdint>
#include <string>

#include "base/BusListener.h"
#include "base/Chain.h"
#include "rules/state/actions/ActionEnd.h"
#include "rules/state/actions/IAction.h"
#include "rules/state/pieces/Piece.h"

namespace quill {

class DrawCards;
class DrawCardsFromCount;
class MatchContent;
class MatchModel;
class PlayerEffectsProvider;
class PuzzleIntro;
class SuddenDeath;
class VictoryManager;

/// The turn's sixth step: the player draws, and in a long match both castles suffer.
class BeginTurnDraw : public BusListener {
public:
    Chain<ActionEnd> execute(Action action);

private:
    Chain<> draw(Action action);

    Inject<DrawCards> draw_;
    Inject<DrawCardsFromCount> points_;
    Inject<MatchContent> content_;
    Inject<MatchModel> match_;
    Inject<PlayerEffectsProvider> effects_;
    Inject<PuzzleIntro> puzzle_;
    Inject<SuddenDeath> suddenDeath_;
    Inject<VictoryManager> victory_;
};

}  // namespace quill
