#include <algorithm>
#include <memory>
#include <string>
#include <vector>

#include "client/controller/MenuEvent.h"
#include "client/controller/StateEvent.h"
#include "client/controller/States.h"
#include "client/controller/WindowController.h"
#include "client/core/collection/CardsEvent.h"
#include "client/core/decks/UserDeck.h"
#include "client/core/matchmaking/DeckSelectDataLoader.h"
#include "client/core/matchmaking/NewGameMainMethod.h"
#include "client/core/matchmaking/NewGameSettingsModel.h"
#include "client/core/matchmaking/NewMatchDeckList.h"
#include "client/core/matchmaking/RealtimeQueueManager.h"
#include "client/core/matchmaking/StartMatchModel.h"
#include "client/core/notifications/NotificationsModel.h"
#include "client/core/quests/UserQuestsModel.h"
#include "client/core/ranks/UserRankModel.h"
#include "client/core/tutorial/TutorialProgress.h"
#include "client/framework/config/PlatformConstants.h"
#include "client/framework/sound/SoundKey.h"
#include "client/framework/sound/SoundSystem.h"
#include "client/ui/button/BitmapTextButton.h"
#include "client/ui/list/List.h"
#include "client/views/ViewComponent.h"
#include "client/views/decks/DeckDisplay.h"
#include "client/views/decks/DrawDeck.h"
#include "client/views/matchmaking/BattleRankPanel.h"
#include "rules/play/tutorial/NuxModel.h"
#include "rules/state/match/RealtimeEvent.h"

namespace quill {

class DeckLookPopup;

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

INJECTABLE(NewGameMultiplayerView)

namespace {

// What it waits for.
constexpr const char* DECKS = "decks";
constexpr const char* RANK = "rank";

constexpr double HEADING_Y = 75;  // of the middle; scrolled decks end below it
constexpr double FIRST_TILE_Y = 136;
constexpr double PITCH = 93;
constexpr double OPPONENTS_X = 28;
constexpr double DECKS_X = 352;
constexpr const char* OPPONENTS[] = {"vikings", "crusaders", "pirates", "warlocks", "ninjas"};

constexpr TextStyle HEADING{.size = 24, .color = Letters::BROWN};

}  // namespace

void NewGameMultiplayerView::init() {
    dock(Dock::UPPER_LEFT);
    isLive_ = settings_->getMode() != NewGameMainMethod::SINGLE_PLAYER;
    isBeforeDecks_ = !lessons_->isAllTutorialMatchComplete();
    settings_->setBattleMode(isLive_ || isBeforeDecks_ ? "ranked" : "practice");
    requireCms();
    requireDLC();
    for (const char* sheet : {"ui-collection", "ui-rankedresults"}) preloadSheet(sheet);
    preloadSheet("ui-newgame-" + look());
    preloadImage(ground());
    for (const char* step : {DECKS, RANK}) addLoadStep(step);
    deckLoader_->request(true, life().guard([this](const std::string& version) {
        version_ = version;
        completeLoadStep(DECKS);
    }));
    if (!isBeforeDecks_) quests_->checkCache();
    rankLoader_->load(life().guard([this] { completeLoadStep(RANK); }));
    listen(CardsEvent::DECKS_UPDATED, &NewGameMultiplayerView::refreshDecks);
    listen(RealtimeEvent::QUEUE_UPDATE, &NewGameMultiplayerView::refreshBattle);
}

std::string NewGameMultiplayerView::ground() const {
    return "background/qm_" + look() + "_multiplayer_bg.jpg";
}

bool NewGameMultiplayerView::isRanked() const { return settings_->getBattleMode() == "ranked"; }

void NewGameMultiplayerView::compose() {
    addBackground(ground(), Dock::UPPER_CENTER);
    addHead();
    addBattleButton();
    addDecks();
    if (isRanked()) {
        rank_ = addPart<BattleRankPanel>(173, 84, version_);
    } else {
        addOpponents();
    }
    refreshBattle();
    refreshDecks();
    if (const UserDeck* chosen = chosenDeck()) {
        decks_->scrollToRow(static_cast<int>(chosen - decks_.rows().data()));
    }
    notifications_->execute();
    if (isLive_ && !isBeforeDecks_ && !nux_->isComplete("ShowBattleButton")) {
        nux_->complete("GoToBattleScreen");
    }
}

void NewGameMultiplayerView::addHead() {
    addButton("newGameExit_" + look(), localeText("hud.back"), 19, 2,
              {.size = 24, .sound = ClickSounds::BACK}, [this] { send(MenuEvent::BACK); });
    addLabel(localeText(isLive_ ? "newgame.title.live" : "newgame.title.singlePlayer"), 568, 29,
             {.size = 40});
}

void NewGameMultiplayerView::addBattleButton() {
    battleButton = addButton("newGameBattle_" + look(), localeText("newGame.ranked.battle"), 730,
                             514, {.size = 32, .sound = ClickSounds::NONE}, [this] { battle(); });
}

void NewGameMultiplayerView::addDecks() {
    const double middle = DECKS_X + DeckDisplay::WIDTH / 2;
    noDecks_ = addLabel({}, middle, 330, {.size = 28, .color = Letters::BROWN, .width = 280});
    if (isBeforeDecks_) {
        return noDecks_->setText(localeText("battle.unlockDecks"));
    }
    noDecks_->setText(localeText(platform_->isPC() ? "noDecks.body.pc" : "noDecks.body"));
    onTap(*noDecks_, [this] {
        sound_->playSound(SoundKey::UI_NAVIGATE);
        send(StateEvent::SWITCH_STATE, {States::MY_CARDS});
    });
    // The arrows stand beside the heading.
    const double room = platform_->isPC() ? 48 : 0;
    addLabel(localeText("newgame.header.deck"), middle - room, HEADING_Y, HEADING);
    decks_ = addList<UserDeck>(DECKS_X, FIRST_TILE_Y, DeckDisplay::WIDTH, 640 - FIRST_TILE_Y,
                               {.gapY = PITCH - DeckDisplay::HEIGHT,
                                .scrollY = true,
                                .paddingX = 20,
                                .paddingY = 40,
                                .cellWidth = DeckDisplay::WIDTH,
                                .cellHeight = DeckDisplay::HEIGHT},
                               drawDeck_->items(look(), nullptr, true, version_));
    decks_.onSelect([this](const UserDeck& deck) { select(deck); });
    extendToBottom(decks_.view());
    addArrows(decks_.view(), {.back = {552, 59}, .on = {596, 53}, .step = 2, .rowHeight = PITCH});
}

void NewGameMultiplayerView::addOpponents() {
    addLabel(localeText("scenarios.header.practice"), OPPONENTS_X + DeckDisplay::WIDTH / 2,
             HEADING_Y, HEADING);
    double y = FIRST_TILE_Y + DeckDisplay::HEIGHT / 2;
    for (const std::string faction : OPPONENTS) {
        const bool isChosen = faction == settings_->getPracticeOpponent();
        opponents_.push_back(
            add(drawDeck_->buildPracticeOpponent(faction, look(), isChosen, version_),
                OPPONENTS_X + DeckDisplay::WIDTH / 2, y));
        opponents_.back()->addClickCallback([this, faction] { selectOpponent(faction); });
        y += PITCH;
    }
}

void NewGameMultiplayerView::selectOpponent(const std::string& faction) {
    sound_->playSound(SoundKey::UI_BUTTON);
    settings_->setPracticeOpponent(faction);
    for (const auto& tile : opponents_) tile->setSelected(tile->deckId == faction);
}

void NewGameMultiplayerView::refreshDecks() {
    if (!noDecks_ || isBeforeDecks_) return;
    auto decks = deckList_->getList(version_, nullptr, {.needStandardMode = isRanked()});
    choose(decks);
    noDecks_->setVisible(decks.empty());
    decks_.setRows(std::move(decks));
    if (rank_) rank_->show(chosenDeck());
}

void NewGameMultiplayerView::choose(std::vector<UserDeck>& decks) {
    auto chosen = std::ranges::find(decks, settings_->getDeck(), &UserDeck::id);
    if (chosen == decks.end()) {
        chosen = std::ranges::find(decks, false, &UserDeck::isSpacer);
        settings_->setDeck(chosen == decks.end() ? "" : chosen->id);
    }
    if (chosen != decks.end()) chosen->ui_selected = true;
}

const UserDeck* NewGameMultiplayerView::chosenDeck() const {
    if (isBeforeDecks_) return nullptr;
    const auto chosen = std::ranges::find(decks_.rows(), true, &UserDeck::ui_selected);
    return chosen == decks_.rows().end() ? nullptr : &*chosen;
}

void NewGameMultiplayerView::select(const UserDeck& deck) {
    if (deck.isSpacer) return;
    sound_->playSound(SoundKey::UI_BUTTON);
    if (deck.ui_selected) {
        windows_->showWindow<DeckLookPopup>(DataMap::with("deck", deck));
        return;
    }
    if (!deckList_->isUsable(deck, nullptr)) {
        return deckList_->showInvalidSelection(deck.id, nullptr, version_);
    }
    settings_->setDeck(deck.id);
    refreshDecks();
}

bool NewGameMultiplayerView::isSearching() const {
    if (queue_->hasWindow()) return false;
    return isRanked() ? queue_->isInRankedQueue()
                      : queue_->isInCasualRandomQueue() || queue_->isInFriendChallenge();
}

void NewGameMultiplayerView::refreshBattle() {
    if (!battleButton) return;
    endDots();
    if (!isSearching()) return battleButton->setText(localeText("newGame.ranked.battle"));
    const char* key =
        queue_->isInFriendChallenge() ? "matchmaking.challenge" : "matchmaking.searching";
    sayWithDots(localeText(key), [this](const std::string& text) { battleButton->setText(text); });
}

void NewGameMultiplayerView::battle() {
    const bool wasSearching = isSearching();
    sound_->playSound(wasSearching ? SoundKey::BACK : SoundKey::UI_BATTLE);
    if (wasSearching) return start_->cancelRealtimeQueue();
    if (isBeforeDecks_) return start_->goToTutorial();
    isRanked() ? start_->startRankedMatch(version_) : start_->startPracticeMatch(version_);
}

}  // namespace quill
