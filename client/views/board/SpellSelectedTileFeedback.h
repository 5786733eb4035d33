#pragma once

#include "client/views/board/BaseTileFeedback.h"

namespace quill {

class CurrentPlayer;
class MatchModel;
class SpellInterfaceModel;
class SpellTargetStrategy;

/// Marks where the card in the player's hand may be placed.
class SpellSelectedTileFeedback : public BaseTileFeedback {
public:
    SpellSelectedTileFeedback();
    void postConstruct();

private:
    void update();
    /// Where the card may go now; none when that is everywhere.
    BooleanMap2D tilesFor(std::string_view card) const;

    Inject<CurrentPlayer> player_;
    Inject<MatchModel> match_;
    Inject<SpellInterfaceModel> cards_;
    Inject<SpellTargetStrategy> targets_;
};

}  // namespace quill
