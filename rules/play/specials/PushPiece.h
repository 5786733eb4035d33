#pragma once

#include <cstdint>

#include "base/BusListener.h"
#include "base/Chain.h"
#include "rules/state/map/Tile.h"
#include "rules/state/pieces/Piece.h"

namespace quill {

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

}  // namespace quill
