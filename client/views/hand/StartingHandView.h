#pragma once

#include <cstdint>
#include <memory>
#include <vector>

#include "base/Chain.h"
#include "client/ui/Group.h"
#include "client/ui/list/List.h"
#include "client/views/ViewComponent.h"
#include "platform/data/Json.h"
#include "rules/state/cards/PlayerSpell.h"

namespace platform {
class Clock;
}

namespace quill {

class CardPool;
class CardSprite;
class CurrentPlayer;
class DoubleClicks;
class HelperBox;
class MatchContent;
class MatchModel;
class RemoteSendStartingPicks;
class StartingHandPicksModel;
class UserControlsStrategy;

/// The cards with which a match begins, large over the board. The player may have some of them
/// replaced, or by other rules all; when both players have chosen, the cards fly to the hand.
class StartingHandView : public ViewComponent {
public:
    /// Shows the cards of the match on screen.
    void start();
    void hide();
    bool isShowing() const { return content_ && content_->visible(); }
    void dispose() override;

protected:
    void init() override;
    void compose() override;

private:
    using Choice = std::vector<std::int32_t>;  // 1 for each card that is to be replaced
    enum class Shown { OFFER, WAITING, NOTHING };

    void addCards();
    void addButtons();
    std::shared_ptr<CardSprite> drawCard(const HandCard& card);
    void show(Shown what);
    void setButtonsEnabled(bool enabled);
    /// By some rules one keeps all cards or none.
    bool isAllOrNothing() const;

    // Each of them ends when the cards are shown anew.
    void run(Chain<> steps);
    Chain<> deal();
    Chain<> showForAMoment();
    Chain<> swap(int newCards);
    Chain<> finish();

    std::vector<HandCard> offer() const;
    void showHand();
    bool sendAway(int newCards);
    bool isReplaced(int place) const;
    void toggle(const ItemTouch& touch);
    void onPress(const ItemTouch& touch);
    void onRelease(const ItemTouch& touch);
    void explain(const ItemTouch& touch);
    double buttonsEnd() const;
    void sendMarked();
    void choose(Choice choice);
    void onOwnReceived(const json::object& answer);
    void onOpponentReceived();
    /// Whatever goes on: the match begins.
    void end();
    bool flyToHand();
    void tick();

    Inject<CardPool> pool_;
    Inject<CurrentPlayer> player_;
    Inject<DoubleClicks> doubleClicks_;
    Inject<MatchContent> rules_;
    Inject<MatchModel> match_;
    Inject<RemoteSendStartingPicks> picks_;
    Inject<StartingHandPicksModel> time_;
    Inject<UserControlsStrategy> controls_;
    Inject<platform::Clock> now_;

    std::shared_ptr<Group> content_;  // null until it is drawn
    std::shared_ptr<platform::DisplayObject> shroud_;
    List<HandCard> cards_;
    std::vector<std::shared_ptr<BitmapTextButton>> buttons_;
    std::shared_ptr<platform::Text> title_, waiting_, clock_;
    std::shared_ptr<HelperBox> help_;
    std::int32_t pressedAt_ = 0;  // milliseconds
    std::vector<HandCard> marked_;
    Choice choice_;  // the last one that was sent
    bool isSwapping_ = false;
    platform::Lifetime steps_;
};

}  // namespace quill
