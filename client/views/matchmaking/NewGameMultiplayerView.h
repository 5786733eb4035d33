#pragma once

#include <memory>
#include <string>
#include <vector>

#include "client/core/decks/UserDeck.h"
#include "client/ui/button/BitmapTextButton.h"
#include "client/ui/list/List.h"
#include "client/views/ViewComponent.h"

namespace quill {

class BattleRankPanel;
class DeckSelectDataLoader;
class DeckDisplay;
class DrawDeck;
class NewGameSettingsModel;
class NewMatchDeckList;
class NuxModel;
class PlatformConstants;
class RealtimeQueueManager;
class RequestNotificationsOnStartup;
class StartMatchModel;
class TutorialProgress;
class UserQuestsModel;
class UserRankLoader;
class WindowController;

/// Where a match begins, against players or the computer: whom, with what, and off we go. What the
/// player chose last is chosen already.
class NewGameMultiplayerView : public ViewComponent {
public:
    std::shared_ptr<BitmapTextButton> battleButton;  // null until it is drawn

protected:
    void init() override;
    void compose() override;

private:
    std::string look() const { return isLive_ ? "live" : "async"; }
    std::string ground() const;
    void addHead();
    void addBattleButton();
    void addDecks();
    void addOpponents();
    void selectOpponent(const std::string& faction);

    bool isRanked() const;
    void refreshDecks();
    /// Marks the deck that was chosen last, or else the first that there is.
    void choose(std::vector<UserDeck>& decks);
    const UserDeck* chosenDeck() const;
    /// A deck that is chosen already shows its cards.
    void select(const UserDeck& deck);

    bool isSearching() const;
    void refreshBattle();
    void battle();

    Inject<DeckSelectDataLoader> deckLoader_;
    Inject<DrawDeck> drawDeck_;
    Inject<NewGameSettingsModel> settings_;
    Inject<NewMatchDeckList> deckList_;
    Inject<NuxModel> nux_;
    Inject<PlatformConstants> platform_;
    Inject<RealtimeQueueManager> queue_;
    Inject<RequestNotificationsOnStartup> notifications_;
    Inject<StartMatchModel> start_;
    Inject<TutorialProgress> lessons_;
    Inject<UserQuestsModel> quests_;
    Inject<UserRankLoader> rankLoader_;
    Inject<WindowController> windows_;

    bool isLive_ = true;                     // against players
    bool isBeforeDecks_ = false;             // the lessons aren't over
    std::string version_;                    // of the content, as the decks have it
    std::shared_ptr<BattleRankPanel> rank_;  // null against the computer
    std::vector<std::shared_ptr<DeckDisplay>> opponents_;
    List<UserDeck> decks_;
    std::shared_ptr<platform::Text> noDecks_;
};

}  // namespace quill
