#pragma once

#include "client/views/board/BaseTileFeedback.h"

namespace quill {

class MatchModel;
class SpellFeedbackTilesStrategy;
class SpellInterfaceModel;
class SpellTargetStrategy;

/// Marks where the card in the player's hand may be placed.
class SpellSelectedTileFeedback : public BaseTileFeedback {
public:
    SpellSelectedTileFeedback();
    void postConstruct();

private:
    void update();

    Inject<MatchModel> match_;
    Inject<SpellFeedbackTilesStrategy> tilesOf_;
    Inject<SpellInterfaceModel> cards_;
    Inject<SpellTargetStrategy> targets_;
};

}  // namespace quill
