#pragma once

#include <memory>
#include <vector>

#include "base/BusListener.h"
#include "base/Chain.h"
#include "rules/state/map/Tile.h"
#include "rules/state/pieces/Piece.h"

namespace quill {

class AttributeProvider;
class FigureMotion;

/// Shows pieces walking, and knows which ones do. When the playback is cancelled they are at their
/// destinations at once.
class UnitMovingTracker : public BusListener {
public:
    /// One walk of a piece, for the chain of steps that makes it.
    struct Walk {
        Piece piece;
        double speed = 1;
        bool isHurried = false;
        std::weak_ptr<Done> step;  // the one under way
    };
    using WalkPtr = std::shared_ptr<Walk>;

    void postConstruct();

    WalkPtr begin(const Piece& piece, double speed = 1);
    Chain<> step(WalkPtr walk, Tile tile);
    void end(const Piece& piece);
    bool isMoving(const Piece& piece) const;

private:
    double secondsForStep(const Walk& walk) const;

    void hurry();

    Inject<AttributeProvider> attributes_;
    Inject<FigureMotion> figures_;
    std::vector<std::weak_ptr<Walk>> walks_;  // those of a match end with it
};

}  // namespace quill
