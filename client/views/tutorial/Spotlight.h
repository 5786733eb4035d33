#pragma once

#include <memory>
#include <vector>

#include "client/ui/Group.h"
#include "rules/state/map/Tile.h"
#include "rules/state/pieces/Piece.h"

namespace platform {
class Clock;
}

namespace quill {

class CombatObjectDisplay;
class Darkness;
class GetTileDisplayPoint;
class MatchModel;
class ObjectView;
class Reflection;
class UIScaling;
class ViewController;
class WorldDisplay;

/// What a hint speaks of.
struct LitThings {
    Pieces pieces;
    TileList tiles;  // of the match
    TileList goals;  // tiles on which a card can come, brighter than the meadow
    std::vector<std::shared_ptr<platform::DisplayObject>> parts;  // of the screen around the board
    /// Drops of light run from the first part to the first goal.
    bool hasTrail = false;
};

/// Where a part of the screen is seen, on the stage.
platform::Rectangle shownPlace(const platform::DisplayObject& part);

/// Darkens the screen around what a hint speaks of. That is seen in its own place and size, also
/// while it moves.
class Spotlight : public Group {
public:
    void postConstruct();

    void show(LitThings lit);
    void dispose() override;
    /// On the stage, something that should stay in sight, and how much it matters.
    struct Sight {
        platform::Rectangle place;
        double worth = 1;
    };
    /// All that is lit, the other pieces of the board, and what lies around it.
    std::vector<Sight> sights() const;

private:
    using Object = std::shared_ptr<platform::DisplayObject>;

    void onFrame();
    /// Cards that are seen above the others lie there, too.
    void lightHand(const std::vector<Object>& parts);
    void follow();
    std::vector<Object> shownObjects() const;
    void moveTrail();
    platform::Rectangle placeOf(Tile tile) const;

    Inject<CombatObjectDisplay> pieces_;
    Inject<GetTileDisplayPoint> tiles_;
    Inject<MatchModel> match_;
    Inject<ObjectView> objects_;
    Inject<UIScaling> scaling_;
    Inject<ViewController> views_;
    Inject<WorldDisplay> world_;
    Inject<platform::Clock> clock_;
    LitThings lit_;
    std::shared_ptr<Darkness> darkness_;
    std::vector<std::shared_ptr<Reflection>> reflections_;
    std::vector<std::shared_ptr<platform::Image>> drops_;
};

}  // namespace quill
