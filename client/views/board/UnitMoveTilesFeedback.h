#pragma once

#include "client/views/board/BaseTileFeedback.h"
#include "rules/state/pieces/Piece.h"

namespace quill {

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

}  // namespace quill
