/*
 * Declares the listener that turns events of the match into calls on the containers of the board.
 * It owns no pictures and keeps no copy of the state, only its injected helpers, so its handlers
 * can run again at no harm to what they showed before.
 */
#pragma once

#include "base/BusListener.h"
#include "rules/state/pieces/Piece.h"

namespace quill {

class AttributeProvider;
class CombatObjectContainer;
class CombatObjectDisplay;
class CombatObjectModel;
class EffectsProvider;
class GraphicSourceStrategy;
class InstanceCanActStrategy;
class MatchModel;
class TurnBegin;

/// Lets the pictures of the pieces show what the match knows of them: numbers, effects, targets,
/// and what they can still do.
class CombatObjectDisplayState : public BusListener {
public:
    void postConstruct();

private:
    // Accepts null, which refreshes the attack of all units.
    void onAttack(const Piece& piece);
    void onHealth(const Piece& piece);
    void onState(const Piece& piece);
    void updateAll();
    void onActionDone();
    void updateMarks();
    void updateMark(const Piece& piece);
    void updateStealth();
    void showTarget(const Piece& piece);
    void hideTarget(const Piece& piece);

    void showAttack(const Piece& piece);
    void showEffects(CombatObjectContainer& container);
    // Sets nothing for a dead piece, without a current match or while the turn passes.
    void showMark(CombatObjectContainer& container);

    Inject<AttributeProvider> attributes_;
    Inject<InstanceCanActStrategy> actions_;
    Inject<CombatObjectDisplay> display_;
    Inject<CombatObjectModel> definitions_;
    Inject<EffectsProvider> provider_;
    Inject<GraphicSourceStrategy> graphics_;
    Inject<MatchModel> match_;
    Inject<TurnBegin> passing_;
};

}  // namespace quill
