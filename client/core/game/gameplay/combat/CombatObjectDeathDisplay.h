#pragma once

#include <functional>

#include "controller/bus/BusListener.h"
#include "core/game/gameplay/actions/IAction.h"
#include "core/game/gameplay/combat/DamageGroup.h"
#include "core/game/gameplay/map_objects/Piece.h"
#include "framework/util/Chain.h"

namespace client {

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

}  // namespace client
