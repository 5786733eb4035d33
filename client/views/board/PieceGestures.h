#pragma once

#include "base/Inject.h"
#include "rules/play/show/AnimationRequests.h"

namespace platform {
class Tweener;
}

namespace quill {

class ObjectView;
class ShakeObject;
class WorldDisplay;

/// What figures do on the spot beside the clips that were drawn for them.
class PieceGestures {
public:
    /// Whoever fights hand to hand leans into the blow, which lands after so many seconds.
    void lunge(const CombatAnimationRequest& request, double blow);
    /// A piece that was hit. A castle shakes, the harder the more it lost.
    void flinch(const Piece& piece, std::int32_t damage);
    /// In place of an animation that the piece doesn't have.
    void shake(const Piece& piece);
    /// Under a heavy blow.
    void shakeBoard();

private:
    Inject<ObjectView> objects_;
    Inject<ShakeObject> shake_;
    Inject<WorldDisplay> world_;
    Inject<platform::Tweener> tweener_;
};

}  // namespace quill
