#pragma once

#include "base/BusListener.h"
#include "rules/state/pieces/Piece.h"

namespace quill {

class CanHealStrategy;
class FigureMotion;
class GameActionAuthorizer;
class HasTargetsStrategy;
class MatchModel;
class NuxModel;
class SpellInterfaceModel;
struct MovementEnd;
struct PlayerChoice;

/// Holds the piece that the player has selected, as long as it can do something.
class CombatSelectedModel : public BusListener {
public:
    void postConstruct();

    /// Null when there is none.
    const Piece& selected() const;
    /// Only a piece that the player may use now; null selects none.
    void setSelected(const Piece& piece);

private:
    void clear();
    void onHealth(const Piece& piece);
    void onMoved(const MovementEnd& move);
    void selectAgain(const Piece& piece);

    Inject<CanHealStrategy> support_;
    Inject<FigureMotion> figures_;
    Inject<GameActionAuthorizer> authorizer_;
    Inject<HasTargetsStrategy> targets_;
    Inject<MatchModel> match_;
    Inject<NuxModel> nux_;
    Inject<PlayerChoice> choice_;
    Inject<SpellInterfaceModel> cards_;
};

}  // namespace quill
