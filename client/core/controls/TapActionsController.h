#pragma once

#include "base/BusListener.h"
#include "rules/state/map/Tile.h"
#include "rules/state/pieces/Piece.h"

namespace quill {

class CombatObjectClickStrategy;
class CombatSelectedModel;
class CurrentPlayer;
class GameActionAuthorizer;
class GroundClickStrategy;
class LessonLocks;
class PlatformConstants;
class RunBoardCommands;
class SoundSystem;

/// Lets a tap on the board select a piece, give the selected one its order, or show what an enemy
/// threatens.
class TapActionsController : public BusListener {
public:
    void postConstruct();

    /// `piece` is whom the player sees on the tile, if anybody.
    /// The press hides what was shown, and the tap that follows has to know.
    void onPress();
    void onTap(Tile tile, const Piece& piece);
    void onRightClick();

private:
    void onPiece(const Piece& piece);
    void onGround(Tile tile);
    void deselect();
    void toggleThreat(const Piece& enemy);
    void forgetThreat();
    void select(const Piece& piece);

    Inject<CombatObjectClickStrategy> pieces_;
    Inject<CombatSelectedModel> selection_;
    Inject<CurrentPlayer> player_;
    Inject<GameActionAuthorizer> authorizer_;
    Inject<GroundClickStrategy> ground_;
    Inject<LessonLocks> lesson_;
    Inject<PlatformConstants> platform_;
    Inject<RunBoardCommands> run_;
    Inject<SoundSystem> sound_;
    Piece threat_;         // whose threatened tiles a tap has shown, while they are there
    Piece pressedThreat_;  // the same when the finger came down
};

}  // namespace quill
