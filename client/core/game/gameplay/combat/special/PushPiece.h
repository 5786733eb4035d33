#pragma once

#include <cstdint>

#include "controller/bus/BusListener.h"
#include "core/game/gameplay/map/Tile.h"
#include "core/game/gameplay/map_objects/Piece.h"
#include "framework/util/Chain.h"

namespace client {

class UnitMovement;
class ValidPositionStrategy;

/// Pushes a piece until something is in its way. `arrived` comes when its figure has followed.
class PushPiece : public BusListener {
public:
    void execute(const Piece& piece, Tile step, std::int32_t tiles);
    void along(const Piece& piece, const TileList& path, Done arrived = {});

private:
    Inject<UnitMovement> movement_;
    Inject<ValidPositionStrategy> positions_;
};

}  // namespace client
