#pragma once

#include "client/core/match/MatchScreen.h"
#include "client/core/menus/HoldsBack.h"
#include "client/views/ViewComponent.h"

namespace quill {

class BehindScreenView;
class CombatSelectedModel;
class GamePreloader;
class IsTutorialStrategy;
class MatchModel;
class TapActionsController;
class UserRankLoader;
class WorldDisplay;

/// The screen on which a match is played: the board, and around it the parts of the HUD.
class GameView : public ViewComponent, public MatchScreen, public HoldsBack {
public:
    bool gameHudReady() const override { return isHudReady_; }
    void showHand() override;
    void showStartingHand() override;
    /// The pictures of a match stay loaded while it lasts.
    void disposeUnusedAssets() override {}
    void dispose() override;
    /// Puts away what the player holds, reads or has chosen, and else opens and closes the menu.
    bool mayGoBack() override;

    /// The part of the stage that the game uses, in this view's units.
    platform::Rectangle area() const { return screen(); }
    /// A layer above all parts, for what flies over them. Touches go through it.
    std::shared_ptr<Group> addFlightLayer();

protected:
    void init() override;
    void compose() override;

private:
    void addHud();
    template <class Part>
    void addPart();
    void showBoard();
    void hideBoard();
    void onHudLoaded();

    Inject<BehindScreenView> behind_;
    Inject<CombatSelectedModel> selection_;
    Inject<GamePreloader> preloader_;
    Inject<IsTutorialStrategy> tutorial_;
    Inject<MatchModel> match_;
    Inject<TapActionsController> taps_;
    Inject<UserRankLoader> rank_;
    Inject<WorldDisplay> world_;
    MultiLoadCallback hud_;
    bool deselect();

    bool isHudReady_ = false;
};

}  // namespace quill
