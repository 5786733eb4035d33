#pragma once

#include <functional>

#include "base/BusListener.h"
#include "base/Chain.h"
#include "rules/state/actions/DamageGroup.h"
#include "rules/state/actions/IAction.h"
#include "rules/state/pieces/Piece.h"

namespace quill {

class CombatAnimator;
class FigureMotion;

/// Shows how pieces die.
class CombatObjectDeathDisplay : public BusListener {
public:
    /// `mustUpdateDisplay` is called when each of them falls, or once when nobody does.
    Chain<> showMultiDisplay(Pieces dead, Action action, DamageDisplayOptions options = {},
                             std::function<void()> mustUpdateDisplay = {});
    /// The fall of a castle.
    Chain<> onSurrender(Piece castle, Action action);

private:
    Chain<> moment(double seconds, Action action);
    void showDeath(const Piece& piece, const Action& action, Done done);

    Inject<CombatAnimator> animator_;
    Inject<FigureMotion> figures_;
};

}  // namespace quill
