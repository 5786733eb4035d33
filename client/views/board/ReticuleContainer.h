#pragma once

#include <string>

#include "base/Inject.h"
#include "rules/state/pieces/Piece.h"

namespace platform {
class Tweener;
}

namespace quill {

class CurrentPlayer;
class GetTileDisplayPoint;
class ObjectFacingStrategy;
class ObjectView;
class PiecePositioning;

/// Marks a piece as a target: a ring round its feet and a nib over its head.
class ReticuleContainer {
public:
    explicit ReticuleContainer(const Piece& piece);

    void show(const Piece& piece);
    void hide();

private:
    Inject<CurrentPlayer> player_;
    Inject<GetTileDisplayPoint> tiles_;
    Inject<ObjectFacingStrategy> facing_;
    Inject<ObjectView> objects_;
    Inject<PiecePositioning> positions_;
    Inject<platform::Tweener> tweener_;
    const std::string ringId_;
    const std::string nibId_;
};

}  // namespace quill
