#pragma once

#include <cstdint>

#include "base/BusListener.h"
#include "rules/state/map/Tile.h"
#include "rules/state/pieces/Piece.h"

namespace platform {
class Clock;
}

namespace quill {

class AttackDamageStrategy;
class CanHealStrategy;
class CombatObjectClickStrategy;
class CurrentPlayer;
class DragActionsController;
class GameActionAuthorizer;
class GameClickInterpreter;
class GameScreen;
class GetTileDisplayPoint;
class GroundClickStrategy;
class LessonLocks;
class MatchModel;
class NuxRestrict;
class PlatformConstants;
class PlaybackStateModel;
class PointedTiles;
class SoundSystem;
class SpellInterfaceModel;
class TapActionsController;
class TurnManager;
struct BoardPointer;
struct PlayerChoice;

/// Tells from the pointer on the board whether the player taps or drags a piece, and shows already
/// while they press what it can do.
class GameActionModel : public BusListener {
public:
    void postConstruct();

private:
    void onPress(const BoardPointer& pointer);
    void onMove(const BoardPointer& pointer);
    void onRelease(const BoardPointer& pointer);
    void onRightClick();

    /// Not while something else has the board, such as a card that follows the mouse.
    bool isListening() const;
    Tile meantBy(const BoardPointer& pointer) const;
    bool offers(Tile tile) const;
    Piece touchableAt(Tile tile) const;
    void showReach(const Piece& pressed);
    bool keepsSelection(const Piece& pressed) const;
    void hover(Tile tile);
    bool drop(Tile tile, const Piece& piece);
    bool isTap(Tile drawn) const;

    Inject<AttackDamageStrategy> damage_;
    Inject<CanHealStrategy> support_;
    Inject<CombatObjectClickStrategy> pieceTaps_;
    Inject<CurrentPlayer> player_;
    Inject<DragActionsController> drags_;
    Inject<GameActionAuthorizer> authorizer_;
    Inject<GameClickInterpreter> pieces_;
    Inject<GameScreen> screen_;
    Inject<GetTileDisplayPoint> points_;
    Inject<GroundClickStrategy> groundTaps_;
    Inject<LessonLocks> lesson_;
    Inject<MatchModel> match_;
    Inject<NuxRestrict> restrict_;
    Inject<PlatformConstants> platform_;
    Inject<PlaybackStateModel> playback_;
    Inject<PlayerChoice> choice_;
    Inject<PointedTiles> pointed_;
    Inject<SoundSystem> sound_;
    Inject<SpellInterfaceModel> cards_;
    Inject<TapActionsController> taps_;
    Inject<TurnManager> turn_;
    Inject<platform::Clock> clock_;

    Tile pressed_;  // as it is drawn
    Tile pressedMeant_;
    std::int32_t pressedAt_ = 0;  // milliseconds
};

}  // namespace quill
