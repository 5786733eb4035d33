#pragma once

#include <string>

#include "client/ui/Panel.h"
#include "client/views/ViewComponent.h"

namespace quill {

class CurrentPlayer;
class FlipPlayerPositionStrategy;
class IsTutorialStrategy;
class MatchActivity;
class MatchContent;
class MatchModel;
class Popover;
class RealtimeTurnTimer;
class ReplayStrategy;
class SpellInterfaceModel;
class SuddenDeath;
class TurnDisplayManager;
class UserFriendsModel;
class WindowController;

/// The flag at the side of the player who has the turn. It shows their clock when that runs out.
class HudTurnFlag : public Panel {
public:
    enum Side { LEFT = 1, RIGHT = 2 };

    explicit HudTurnFlag(Side side) : side_(side) {}
    void postConstruct();

private:
    void update();
    void onClock(bool isTimeLeft);
    std::string title() const;
    bool isOpponentAway() const;
    void slideIn();

    Inject<FlipPlayerPositionStrategy> flip_;
    Inject<MatchActivity> activity_;
    Inject<MatchModel> match_;
    Inject<RealtimeTurnTimer> timer_;
    Inject<ReplayStrategy> replay_;
    Inject<TurnDisplayManager> turn_;
    Inject<CurrentPlayer> player_;
    Inject<UserFriendsModel> friends_;
    const Side side_;
    std::shared_ptr<Group> cloth_;
    std::shared_ptr<platform::Text> clock_;
    std::shared_ptr<platform::Text> title_;
};

/// The menu of the match, and below it the flag that tells that the player here has the turn.
class HudUpperLeftV2 : public ViewComponent {
public:
    bool isMenuOpen() const;
    void toggleMenu();

protected:
    void init() override;
    void compose() override;

private:
    void updateLabel();
    void onCard();
    void addMenu();
    void leave();
    void exit();
    /// Whether there is nothing to surrender any more.
    bool isOver() const;

    Inject<MatchActivity> activity_;
    Inject<MatchModel> match_;
    Inject<ReplayStrategy> replay_;
    Inject<SpellInterfaceModel> cards_;
    Inject<WindowController> windows_;
    std::shared_ptr<Popover> menu_;  // null until it is drawn
    std::shared_ptr<BitmapTextButton> leaveButton_;
};

/// The flag that tells that the opponent has the turn, and how many turns are left until sudden
/// death.
class HudUpperRightV2 : public ViewComponent {
protected:
    void init() override;
    void compose() override;

private:
    void update();
    std::string turnsLeft() const;

    Inject<IsTutorialStrategy> tutorial_;
    Inject<MatchContent> content_;
    Inject<MatchModel> match_;
    Inject<SuddenDeath> suddenDeath_;
    std::shared_ptr<platform::Text> turnsLeft_;  // null until it is drawn
};

}  // namespace quill
