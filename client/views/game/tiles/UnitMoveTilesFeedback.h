/*
 * Takes a unit in onShow() but has no field for it, so update() and onHide(), which get none, must
 * rely on the injected services or the base class.
 */
#pragma once

#include "core/game/gameplay/map_objects/Piece.h"
#include "views/game/tiles/BaseTileFeedback.h"

namespace client {

class GameActionAuthorizer;
class Pathing;
struct MovementPathingCache;

/// Marks where the selected unit can go.
class UnitMoveTilesFeedback : public BaseTileFeedback {
public:
    UnitMoveTilesFeedback();
    void postConstruct();

private:
    void onShow(const Piece& unit);
    void onHide();
    void update();

    Inject<GameActionAuthorizer> authorizer_;
    Inject<MovementPathingCache> cache_;
    Inject<Pathing> pathing_;
};

}  // namespace client
