#pragma once

#include "client/core/match/MatchScreen.h"
#include "client/views/ViewComponent.h"

namespace quill {

class BehindScreenView;
class GamePreloader;
class IsTutorialStrategy;
class MatchModel;
class UserRankLoader;
class WorldDisplay;

/// The screen on which a match is played: the board, and around it the parts of the HUD.
class GameView : public ViewComponent, public MatchScreen {
public:
    bool gameHudReady() const override { return isHudReady_; }
    void showHand() override;
    void showStartingHand() override;
    /// The pictures of a match stay loaded while it lasts.
    void disposeUnusedAssets() override {}
    void dispose() override;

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
    Inject<GamePreloader> preloader_;
    Inject<IsTutorialStrategy> tutorial_;
    Inject<MatchModel> match_;
    Inject<UserRankLoader> rank_;
    Inject<WorldDisplay> world_;
    MultiLoadCallback hud_;
    bool isHudReady_ = false;
};

}  // namespace quill
