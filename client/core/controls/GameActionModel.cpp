#include <algorithm>

#include "base/BusListener.h"
#include "client/core/board/EngineMouseEvent.h"
#include "client/core/controls/BoardCommands.h"
#include "client/core/controls/CombatObjectClickStrategy.h"
#include "client/core/controls/GameClickInterpreter.h"
#include "client/core/controls/GroundClickStrategy.h"
#include "client/core/controls/ShownReach.h"
#include "client/core/controls/SpellInterfaceModel.h"
#include "client/core/controls/TapActionsController.h"
#include "client/core/settings/UserControlsStrategy.h"
#include "client/framework/config/PlatformConstants.h"
#include "client/framework/input/DoubleClicks.h"
#include "rules/state/actions/PlaybackStateModel.h"
#include "rules/state/actions/PlayerChoice.h"
#include "rules/state/map/Tile.h"
#include "rules/state/outside/GameScreen.h"

namespace quill {

/// Gives a piece its order when the finger that dragged it is lifted. Who has a mouse taps.
class DragActionsController {
public:
    /// The piece may be none.
    void begin(const Piece& dragged);
    void pass(Tile tile);
    /// `target` is whom the player sees on the tile, if anybody.
    void end(Tile tile, const Piece& target);
    /// Or the targets of this piece would be shown for whatever comes next.
    void cancel() { begin(nullptr); }

private:
    Inject<CombatObjectClickStrategy> pieces_;
    Inject<GroundClickStrategy> ground_;
    Inject<PlayerChoice> choice_;
    Inject<RunBoardCommands> run_;
    Inject<UserControlsStrategy> controls_;
};

INJECTABLE(DragActionsController)

void DragActionsController::begin(const Piece& dragged) {
    choice_->dragged = dragged;
    choice_->dragTiles.clear();
}

void DragActionsController::pass(Tile tile) {
    TileList& passed = choice_->dragTiles;
    if (choice_->dragged && std::ranges::count(passed, tile) == 0) passed.push_back(tile);
}

void DragActionsController::end(Tile tile, const Piece& target) {
    const BoardCommands commands =
        target ? pieces_->getDragEvents(target) : ground_->getDragEvents(tile);
    // A drag to where the piece can't go deselects nobody.
    const bool isInVain = !target && !holdsAction(commands);
    if (!isInVain && !controls_->isMouse()) run_->execute(commands);
    cancel();
}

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

    Inject<DoubleClicks> doubleClicks_;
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

INJECTABLE(GameActionModel)

void GameActionModel::postConstruct() {
    listen(EngineMouseEvent::MOUSE_DOWN, &GameActionModel::onPress);
    listen(EngineMouseEvent::MOUSE_MOVE, &GameActionModel::onMove);
    listen(EngineMouseEvent::MOUSE_UP, &GameActionModel::onRelease);
    listen(EngineMouseEvent::RIGHT_CLICK_STAGE, &GameActionModel::onRightClick);
}

bool GameActionModel::isListening() const {
    const bool mouseHoldsCard = platform_->isPC() && cards_->playingSpell();
    return screen_->inGame() && !mouseHoldsCard && !playback_->playing();
}

void GameActionModel::onPress(const BoardPointer& pointer) {
    if (!isListening()) return;
    // The first half of a double click may have made the tile behind a figure its goal.
    const bool isSameMeant = doubleClicks_->isSecondHalf() && pointer.tile == pressed_;
    if (!isSameMeant) pressedMeant_ = clicks_->meantBy(pointer);
    pressed_ = pointer.tile;
    const Piece piece = clicks_->touchableAt(pressedMeant_);
    taps_->onPress();
    // A tap on a face may mean the tile behind it, a drag that begins there doesn't.
    drags_->begin(piece ? piece : clicks_->figureAt(pointer));
    reach_->press(piece);
}

void GameActionModel::onMove(const BoardPointer& pointer) {
    if (!screen_->inGame()) return;
    drags_->pass(clicks_->tileBelow(pointer));
    if (reach_->mayHover() && !cards_->playingSpell()) {
        reach_->hover(clicks_->enemyAt(clicks_->meantBy(pointer)));
    }
}

void GameActionModel::onRelease(const BoardPointer& pointer) {
    if (screen_->inGame()) reach_->release();
    if (!isListening()) return drags_->cancel();
    // A figure that was touched stands in front of that tile, and could go there.
    const bool isSameTile = pointer.tile == pressed_;
    const Tile tile = isSameTile ? pressedMeant_ : clicks_->meantBy(pointer);
    const Piece piece = clicks_->instanceFromTilePt(tile);
    if (piece && !clicks_->touchableAt(tile)) return drags_->cancel();
    if (isSameTile) {
        drags_->cancel();
        if (taps_->isTap()) return taps_->onTap(tile, piece);
    } else {
        drags_->end(tile, piece);
    }
    reach_->hide();
}

void GameActionModel::onRightClick() {
    if (screen_->inGame() && !playback_->playing()) taps_->onRightClick();
}

}  // namespace quill
