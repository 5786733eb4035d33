#pragma once

#include <cstdint>

#include "controller/bus/BusListener.h"
#include "core/game/gameplay/map/Tile.h"
#include "core/game/gameplay/map_objects/Piece.h"

namespace client {

class UnitMovement;
class ValidPositionStrategy;

/// Pushes a piece along a line, until something is in its way.
class PushPiece : public BusListener {
public:
    void execute(const Piece& piece, Tile step, std::int32_t tiles);

private:
    Inject<UnitMovement> movement_;
    Inject<ValidPositionStrategy> positions_;
};

}  // namespace client
