#pragma once

#include <cstdint>

#include "base/BusListener.h"
#include "rules/state/map/Tile.h"
#include "rules/state/pieces/Piece.h"

namespace platform {
class Clock;
}

namespace quill {

class CombatSelectedModel;
class CurrentPlayer;
class GameActionAuthorizer;
class GameClickInterpreter;
class LessonLocks;
class RunBoardCommands;
class ShownReach;

/// Lets a tap on the board select a piece, give the selected one its order, or show what an enemy
/// threatens.
class TapActionsController : public BusListener {
public:
    void postConstruct();

    void onPress();
    /// Whether it is no longer than a tap since then.
    bool isTap() const;
    /// `piece` is whom the player sees on the tile, if anybody.
    void onTap(Tile tile, const Piece& piece);
    void onRightClick();

private:
    void onIdlePiece(const Piece& piece);
    void deselect();
    void select(const Piece& piece);

    Inject<CombatSelectedModel> selection_;
    Inject<CurrentPlayer> player_;
    Inject<GameActionAuthorizer> authorizer_;
    Inject<GameClickInterpreter> clicks_;
    Inject<LessonLocks> lesson_;
    Inject<RunBoardCommands> run_;
    Inject<ShownReach> reach_;
    Inject<platform::Clock> clock_;
    std::int32_t pressedAt_ = 0;  // milliseconds
};

}  // namespace quill
