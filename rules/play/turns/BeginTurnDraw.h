#pragma once

#include <cstdint>
#include <string>

#include "base/BusListener.h"
#include "base/Chain.h"
#include "rules/state/actions/ActionEnd.h"
#include "rules/state/actions/IAction.h"
#include "rules/state/pieces/Piece.h"

namespace quill {

class AdjustDrawCount;
class DrawCards;
class DrawCardsFromCount;
class GameTexts;
class IsTutorialStrategy;
class MatchContent;
class MatchModel;
class NuxModel;
class PlayerEffectsProvider;
class SuddenDeath;
class VictoryManager;

/// The turn's sixth step: the player draws, and in a long match both castles suffer.
class BeginTurnDraw : public BusListener {
public:
    Chain<ActionEnd> execute(Action action);

private:
    Chain<> draw(Action action);
    Chain<> introducePuzzle();

    Inject<AdjustDrawCount> adjust_;
    Inject<DrawCards> draw_;
    Inject<DrawCardsFromCount> points_;
    Inject<GameTexts> texts_;
    Inject<IsTutorialStrategy> tutorial_;
    Inject<MatchContent> content_;
    Inject<MatchModel> match_;
    Inject<NuxModel> nux_;
    Inject<PlayerEffectsProvider> effects_;
    Inject<SuddenDeath> suddenDeath_;
    Inject<VictoryManager> victory_;
};

}  // namespace quill
