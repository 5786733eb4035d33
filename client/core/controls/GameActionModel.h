#pragma once

#include "base/BusListener.h"
#include "rules/state/map/Tile.h"

namespace quill {

class DragActionsController;
class GameClickInterpreter;
class GameScreen;
class PlatformConstants;
class PlaybackStateModel;
class ShownReach;
class SpellInterfaceModel;
class TapActionsController;
struct BoardPointer;

/// Tells from the pointer on the board whether the player taps or drags a piece.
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

    Inject<DragActionsController> drags_;
    Inject<GameClickInterpreter> clicks_;
    Inject<GameScreen> screen_;
    Inject<PlatformConstants> platform_;
    Inject<PlaybackStateModel> playback_;
    Inject<ShownReach> reach_;
    Inject<SpellInterfaceModel> cards_;
    Inject<TapActionsController> taps_;
    Tile pressed_;  // as it is drawn
    Tile pressedMeant_;
};

}  // namespace quill
