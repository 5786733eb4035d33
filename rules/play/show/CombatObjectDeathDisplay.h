#pragma once

#include <functional>

#include "base/BusListener.h"
#include "base/Chain.h"
#include "rules/state/actions/DamageGroup.h"
#include "rules/state/pieces/Piece.h"

namespace quill {

class CombatAnimator;
class FigureMotion;

/// Shows how pieces die.
class CombatObjectDeathDisplay : public BusListener {
public:
    /// `mustUpdateDisplay` is called when each of them falls, or once when nobody does.
    Chain<> showMultiDisplay(Pieces dead, DamageDisplayOptions options = {},
                             std::function<void()> mustUpdateDisplay = {});
    /// The fall of a castle.
    Chain<> onSurrender(Piece castle);

private:
    void showDeath(const Piece& piece, Done done);

    Inject<CombatAnimator> animator_;
    Inject<FigureMotion> figures_;
};

}  // namespace quill
