#pragma once

#include <functional>
#include <memory>
#include <string>

#include "client/ui/Panel.h"
#include "client/ui/list/List.h"
#include "client/views/cards/HeldCard.h"

namespace quill {

class CardPool;
class DialogPopupController;
class DraftFactionPickManager;
class DraftLoader;
class DraftPicks;
class HelperBox;
class LocalizedCMSText;
class MetaGameConfig;
class MiniDeckDisplay;
class PlatformConstants;
class SpellModel;
class StartMatchModel;
class TournamentModesModel;
class UserDraftModel;
class WindowController;
struct WindowChange;

/// Lets the player build a deck for a tournament, pick after pick, or bring one along; then it
/// looks for an opponent. It lies at the upper left of its screen, as does `help` above all else,
/// and `deck` shows the cards.
class DraftViewManager : public Panel {
public:
    DraftViewManager(std::string version, std::shared_ptr<MiniDeckDisplay> deck,
                     std::shared_ptr<HelperBox> help)
        : version_(std::move(version)), deck_(std::move(deck)), help_(std::move(help)) {}
    void postConstruct();

    /// Shows the picks in place of all else, or no longer.
    std::function<void(bool)> setPicksModeDisplay;

    /// Goes on with the picks that there are.
    void begin();

private:
    void startPicks();
    void promptSelectConstructed();
    void selectDeck();
    void onDeckSelected(const std::string& deckId);

    void update();
    void refill();
    std::shared_ptr<CardSprite> drawCard(const std::string& name);
    void showHelp(const ItemTouch& touch);
    void pick(const std::string& card);
    void fly(const std::string& card);
    void onTaken(bool isTaken);
    void goOnWhenReady();
    void showNext();
    void playRarity();

    /// The deck is complete.
    void complete();
    void onWindowHidden(const WindowChange& change);
    void findOpponent();

    Inject<CardPool> pool_;
    Inject<DialogPopupController> dialogs_;
    Inject<DraftLoader> loader_;
    Inject<DraftPicks> picks_;
    Inject<LocalizedCMSText> texts_;
    Inject<MetaGameConfig> config_;
    Inject<PlatformConstants> platform_;
    Inject<SpellModel> spells_;
    Inject<StartMatchModel> matches_;
    Inject<TournamentModesModel> modes_;
    Inject<UserDraftModel> draft_;
    Inject<WindowController> windows_;

    std::string version_;
    std::shared_ptr<MiniDeckDisplay> deck_;
    std::shared_ptr<HelperBox> help_;
    std::shared_ptr<DraftFactionPickManager> factions_;
    std::shared_ptr<Group> deckButton_;
    std::shared_ptr<platform::Text> title_;
    std::shared_ptr<platform::Text> progress_;
    List<std::string> cards_;
    HeldCard flying_;
    bool isWaitingForServer_ = false;
    bool isSayingComplete_ = false;
};

}  // namespace quill
