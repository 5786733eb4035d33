/*
 * Builds the screen of a match: it loads what the match needs, stacks the parts of the HUD and
 * hangs the board behind itself while it is on the stage. Loading has two tracks: steps after
 * drawing, for the preloader and the rank, and hud_, which collects the LOADED events of the parts
 * and then announces the screen as ready. The remaining methods pass requests on to single parts,
 * which they look up each time and skip if absent.
 */
#include "client/views/match/GameView.h"

#include "client/controller/Layers.h"
#include "client/controller/ViewController.h"
#include "client/core/board/WorldDisplay.h"
#include "client/core/controls/CombatSelectedModel.h"
#include "client/core/controls/TapActionsController.h"
#include "client/core/loading/GamePreloader.h"
#include "client/core/ranks/UserRankModel.h"
#include "client/ui/Group.h"
#include "client/views/hand/CardsHudView.h"
#include "client/views/hand/StartingHandView.h"
#include "client/views/match/ConnectionViews.h"
#include "client/views/match/Flyups.h"
#include "client/views/match/HudBottom.h"
#include "client/views/match/HudUpperCenterV2.h"
#include "client/views/match/HudUpperCorners.h"
#include "client/views/match/TooltipView.h"
#include "client/views/sides/HudSide.h"
#include "platform/display/Container.h"
#include "rules/state/match/IsTutorialStrategy.h"
#include "rules/state/match/Match.h"
#include "rules/state/match/MatchModel.h"

namespace quill {

INJECTABLE(GameView)

namespace {

constexpr const char* PRELOADER = "preloader";
constexpr const char* RANK = "rank";

}  // namespace

void GameView::init() {
    preloadSheet("ui-hud");
    if (tutorial_->isAnyTutorialMatch()) preloadSheet("ui-tutorial");
    // The step is registered before the work starts, so that an answer that comes at once finds
    // it. The same holds for the rank, which is loaded just for ranked matches.
    addStepAfterDrawing(PRELOADER);
    preloader_->execute(life().guard([this] { completeStepAfterDrawing(PRELOADER); }));
    if (match_->current() && match_->current()->isRanked) {
        addStepAfterDrawing(RANK);
        rank_->load(life().guard([this] { completeStepAfterDrawing(RANK); }));
    }
    events().listen(platform::DisplayEvent::ADDED_TO_STAGE, life(), this, &GameView::showBoard);
    events().listen(platform::DisplayEvent::REMOVED_FROM_STAGE, life(), this, &GameView::hideBoard);
}

void GameView::compose() {
    // Set before the parts are added, so that the last of them can't finish without anyone being
    // told.
    hud_.callback = [this] { onHudLoaded(); };
    addHud();
    hud_.flushIfUnused();
}

/// From bottom to top.
void GameView::addHud() {
    addPart<HudUpperCenterV2>();
    addPart<HudBottomRightV2>();
    addPart<HudBottomLeftV2>();
    addPart<HudCenterRightV2>();
    addPart<HudCenterLeftV2>();
    addPart<HudUpperLeftV2>();
    addPart<HudUpperRightV2>();
    addPart<CardsHudView>();
    addPart<TooltipView>();
    addPart<ErrorFlyupView>();
    addPart<CenterFlyupView>();
    addPart<StartingHandView>();
    addPart<LostServerView>();
}

template <class Part>
void GameView::addPart() {
    const auto part = addComponent<Part>();
    // The type's name is the key under which the part is awaited and ticked off. Two parts of one
    // type would share it, so each type is added once.
    hud_.add(typeid(Part).name());
    part->events().listen(View::LOADED, life(), [this] { hud_.completeItem(typeid(Part).name()); });
}

// The board is drawn in pixels of the stage, so it lies behind this view, which is scaled. The
// screen before it keeps its own until then.
void GameView::showBoard() { behind_->addChild(world_->view()); }

void GameView::hideBoard() {
    // The screen of the next match may have it by now.
    const auto shown = viewControl_->findView<GameView>();
    // The board's view is shared between matches. It is taken down if no game view is registered
    // or this is still the one; otherwise it is left to the newer screen.
    if (!shown || shown.get() == this) world_->view()->removeFromParent();
}

void GameView::onHudLoaded() {
    // Set before the event goes out, so that a listener who asks gameHudReady() gets true.
    isHudReady_ = true;
    send(MatchScreen::LOADED);
}

std::shared_ptr<Group> GameView::addFlightLayer() {
    // The group lies above what has been added so far, so it has to be asked for after the parts
    // are there.
    const auto layer = addGroup();
    layer->setTouchable(false);
    return layer;
}

void GameView::showHand() {
    if (const auto starting = find<StartingHandView>()) starting->hide();
    if (const auto hand = find<CardsHudView>()) hand->update();
}

void GameView::showStartingHand() {
    if (const auto starting = find<StartingHandView>()) starting->start();
}

bool GameView::mayGoBack() {
    const auto starting = find<StartingHandView>();
    const auto hand = find<CardsHudView>();
    const auto tooltip = find<TooltipView>();
    const auto corner = find<HudUpperLeftV2>();
    // The order matters, for the first that applies ends the search: one press puts away one
    // thing. While the starting hand is showing, the press does nothing at all.
    const bool isDone = (starting && starting->isShowing()) || (hand && hand->takeBack()) ||
                        (tooltip && tooltip->takeBack()) || deselect();
    if (!isDone && corner) corner->toggleMenu();
    // False in every case, whether something was put away, the menu toggled or nothing done.
    return false;
}

/// A lesson may want the piece to stay chosen.
bool GameView::deselect() {
    if (!selection_->selected()) return false;
    taps_->onRightClick();
    // Asks again, since the click may have left the piece chosen. In that case the press counts as
    // unused and mayGoBack() turns to the menu.
    return !selection_->selected();
}

void GameView::dispose() {
    if (disposed()) return;
    // Cancelled before the base class takes the parts down, so that a late LOADED can't announce a
    // screen that is going away.
    hud_.cancel();
    ViewComponent::dispose();
}

}  // namespace quill
