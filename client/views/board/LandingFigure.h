#pragma once

#include <string>

#include "base/BusListener.h"
#include "rules/state/cards/PlayerSpell.h"
#include "rules/state/map/Tile.h"
#include "rules/state/pieces/Piece.h"

namespace platform {
class ColorFilter;
}

namespace quill {

class BuildingFactory;
class CurrentPlayer;
class MatchContent;
class ObjectFacingStrategy;
class ObjectView;
class PieceFigure;
class UnitFactory;

/// Shows on the board whom the held card would bring, and where they would land.
class LandingFigure : public BusListener {
public:
    /// Whether one is shown now; the card in the player's hand hides it.
    static constexpr Event<bool> SHOWN{"LandingFigure.SHOWN"};

    LandingFigure();

    /// Nobody when the card brings nobody.
    void show(const HandCard& card, Tile tile);
    void hide();

private:
    Piece pieceOf(const HandCard& card, Tile tile) const;

    Inject<BuildingFactory> buildings_;
    Inject<CurrentPlayer> player_;
    Inject<MatchContent> content_;
    Inject<ObjectFacingStrategy> facing_;
    Inject<ObjectView> objects_;
    Inject<PieceFigure> figure_;
    Inject<UnitFactory> units_;
    const std::shared_ptr<platform::ColorFilter> colour_;
    std::string shown_;  // the card
};

}  // namespace quill
