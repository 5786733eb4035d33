#include "client/views/start/StartScreenView.h"

#include "client/controller/DialogPopupController.h"
#include "client/controller/MenuEvent.h"
#include "client/controller/StateController.h"
#include "client/controller/States.h"
#include "client/controller/WindowController.h"
#include "client/controller/WindowEvent.h"
#include "client/core/content/MetaGameConfig.h"
#include "client/core/draft/TournamentEventsModel.h"
#include "client/core/friends/FriendsOnlineStatusModel.h"
#include "client/core/match/MatchListModel.h"
#include "client/core/news/NewsManager.h"
#include "client/core/quests/UserQuestsModel.h"
#include "client/core/session/StartGameDataLoader.h"
#include "client/core/start/EnterStartScreen.h"
#include "client/core/start/StartScreenDoors.h"
#include "client/core/tutorial/TutorialProgress.h"
#include "client/core/unlocks/UnlocksStrategy.h"
#include "client/framework/config/AppVersionModel.h"
#include "client/framework/config/Config.h"
#include "client/framework/sockets/SocketEvent.h"
#include "client/framework/sound/SoundKey.h"
#include "client/framework/sound/SoundSystem.h"
#include "client/ui/Group.h"
#include "client/views/friends/FriendsButtonDisplay.h"
#include "client/views/start/StartScreenTexts.h"
#include "rules/play/tutorial/NuxEvent.h"
#include "rules/play/tutorial/NuxModel.h"

namespace quill {

INJECTABLE(StartScreenView)

namespace {

constexpr const char* GROUND = "background/qm_start_bg_aod.jpg";
constexpr const char* SESSION = "allData";
constexpr double WIDTH = 1136;
constexpr double HEIGHT = 640;

}  // namespace

void StartScreenView::init() {
    requireCms();
    if (nux_->doingPacksTutorial) nux_->complete("LoadStartScreen");
    preloadSheet("ui-startScreen");
    preloadImage(GROUND);
    preloadIfThere(ground());
    addLoadStep(SESSION);
    session_->execute(life().guard([this](bool success) {
        if (success) return completeLoadStep(SESSION);
        auto& dialogs = *dialogs_;
        abandon();
        dialogs.connectionError();
    }));
    send(SocketEvent::NEED_CHANGED);  // the title needs none
    listen(WindowEvent::WAS_HIDDEN, &StartScreenView::onWindowHidden);
    friends_->refresh();
    newsManager_->checkNews(nux_->doingPacksTutorial);
    quests_->checkCache();
}

/// A season may bring a ground of its own.
std::string StartScreenView::ground() const {
    return config_->startScreen.empty() ? GROUND : "start_screens/" + config_->startScreen + ".jpg";
}

void StartScreenView::compose() {
    if (nux_->doingPacksTutorial) nux_->complete("DrawStartScreen");
    addBackground(drawer_->picture(ground()) ? ground() : GROUND);
    painting_ = addGroup(-WIDTH / 2, -HEIGHT / 2);
    addPlaques();
    addSigns();
    addCorners();
}

void StartScreenView::addPlaques() {
    playButton = addDoor(*painting_,
                         {.picture = "startButtonCenterGold",
                          .label = "startScreen.play",
                          .x = 410,
                          .y = 146,
                          .size = 48,
                          .sound = SoundKey::UI_BATTLE},
                         [this] { doors_->battle(); });
    replaysButton = addWindowDoor(*painting_,
                                  {.picture = "startButtonCenter",
                                   .label = "startScreen.replays",
                                   .x = 437,
                                   .y = 262,
                                   .size = 30,
                                   .gate = "replays",
                                   .isUnlocked = &UnlocksStrategy::isReplaysUnlocked,
                                   .whyLocked = "replays.unlock.body"},
                                  "ReplaysPopup");
    const Door tournament = addDoor(*painting_,
                                    {.picture = "startButtonCenter",
                                     .label = "startScreen.draft",
                                     .x = 437,
                                     .y = 334,
                                     .size = 30,
                                     .gate = "tournament",
                                     .isUnlocked = &UnlocksStrategy::isTournamentUnlocked},
                                    [this] { doors_->tournament(); });
    if (!events_->isEventInProgress()) tournament->showAsDisabled();
    cardsButton = addDoor(*painting_,
                          {.picture = "startButtonCenterGreen",
                           .label = "startScreen.cards",
                           .x = 437,
                           .y = 406,
                           .size = 30},
                          [this] { doors_->goToState(States::MY_CARDS); });
    cardsButton->addPart<DoorCount>(227, -10, DoorCount::CARDS);
    painting_->addPart<QueueDots>(730, 168, QueueDots::BATTLE);
    painting_->addPart<QueueDots>(706, 334, QueueDots::TOURNAMENT);
}

void StartScreenView::addSigns() {
    questsButton = addDoor(*painting_,
                           {.picture = "startButtonCircleOrange",
                            .label = "startScreen.quests",
                            .x = 18,
                            .y = 206,
                            .size = 21,
                            .gate = "quests",
                            .isUnlocked = &UnlocksStrategy::isQuestsUnlocked,
                            .whyLocked = "quests.unlock.body",
                            .sign = "startSignQuests"},
                           [this] { quests_->immediateDisplay(true); });
    questsButton->addPart<DoorCount>(56, -6, DoorCount::QUESTS);
    singlePlayerButton = addDoor(*painting_,
                                 {.picture = "startButtonCircleOrange",
                                  .label = "startScreen.practice",
                                  .x = 18,
                                  .y = 370,
                                  .size = 21,
                                  .gate = "singlePlayer",
                                  .isUnlocked = &UnlocksStrategy::isSinglePlayerUnlocked,
                                  .whyLocked = "singlePlayer.unlock.body",
                                  .sign = "startSignPractice"},
                                 [this] { doors_->practice(); });
    const auto friends = painting_->addPart<FriendsButtonDisplay>(18, 516)->friendsButton;
    friends->setSubtleDisable(true);
    if (!unlocks_->isSinglePlayerUnlocked()) friends->showAsDisabled();
    openPacksButton = addDoor(*painting_,
                              {.picture = "startButtonCircleGreen",
                               .label = "startScreen.openPacks",
                               .x = 1012,
                               .y = 274,
                               .size = 22,
                               .gate = "open_packs",
                               .isUnlocked = &UnlocksStrategy::isOpenPacksUnlocked,
                               .whyLocked = "openPacks.unlock.body",
                               .sign = "startSignPacks"},
                              [this] { doors_->goToState(States::OPEN_PACKS); });
    openPacksButton->addPart<DoorCount>(72, -14, DoorCount::PACKS)->letPulse();
    if (!nux_->doingPacksTutorial && unlocks_->isOpenPacksUnlocked()) {
        painting_->addPart<FreePackText>(938, 170);
    }
    const Door shop = addDoor(*painting_,
                              {.picture = "startButtonCircleBlueLarge",
                               .label = "startScreen.shop",
                               .x = 1004,
                               .y = 494,
                               .size = 25,
                               .gate = "shop",
                               .isUnlocked = &UnlocksStrategy::isShopUnlocked,
                               .whyLocked = "shop.unlock.body",
                               .sign = "startSignShop"},
                              [this] { doors_->goToState(States::STORE_MAIN); });
    if (unlocks_->isShopUnlocked()) shop->addPart<OffersCount>(84, -12, cmsVersion());
}

void StartScreenView::addCorners() {
    constexpr const char* SMALL = "startButtonSmall";
    constexpr double LETTERS = 22;
    // There the system has its own way out of applications.
    if (!build_->ios()) {
        addDoor(*addDocked(Dock::UPPER_LEFT),
                {.picture = SMALL,
                 .label = "startScreen.exit",
                 .x = 19,
                 .size = LETTERS,
                 .gate = "exit"},
                [this] { askToExit(); });
    }
    const auto corner = addDocked(Dock::UPPER_RIGHT);
    addWindowDoor(*corner,
                  {.picture = SMALL,
                   .label = "startScreen.options",
                   .x = -250,
                   .size = LETTERS,
                   .gate = "options"},
                  Windows::OPTIONS);
    const auto news = addWindowDoor(
        *corner,
        {.picture = SMALL, .label = "startScreen.news", .x = -132, .size = LETTERS, .gate = "news"},
        "NewsPopup");
    news->addPart<DoorCount>(84, -8, DoorCount::NEWS)->letPulse();
    addDocked(Dock::BOTTOM_LEFT)
        ->addText(
            localeText("start.buildNumber", {version_->get() + (build_->beta ? " BETA" : "")}), 10,
            -24, {.size = 18})
        ->setTouchable(false);
}

/// "Back" lies in the same place on other screens.
void StartScreenView::askToExit() {
    const auto question =
        dialogs_->confirmWithKeys("startScreen.exit.ask", "startScreen.exit.stay",
                                  "startScreen.exit", DialogPopupController::loss());
    question->events().listen(WindowResult::CONFIRMED, life(),
                              [this] { send(MenuEvent::EXIT_APP); });
}

StartScreenView::Door StartScreenView::addDoor(Group& wall, const Look& look,
                                               std::function<void()> action) {
    const auto door =
        wall.addButton(look.picture, localeText(look.label), look.x, look.y,
                       {.size = look.size,
                        .sound = ClickSounds::NONE,
                        .color = look.sign ? Letters::BROWN : Letters::WHITE},
                       [this, look, action = std::move(action)] { open(look, action); });
    if (look.sign) door->hangSign(drawer_->image(look.sign));
    door->setSubtleDisable(true);
    if (look.isUnlocked && !((*unlocks_).*look.isUnlocked)()) door->showAsDisabled();
    return door;
}

StartScreenView::Door StartScreenView::addWindowDoor(Group& wall, const Look& look,
                                                     const char* window) {
    return addDoor(wall, look, [this, window] { windows_->showWindow(window); });
}

void StartScreenView::open(const Look& look, const std::function<void()>& action) {
    if (look.gate && !lessons_->isStartScreenButtonAllowed(look.gate)) return;
    if (look.isUnlocked && !((*unlocks_).*look.isUnlocked)()) {
        look.whyLocked ? void(dialogs_->basic(localeText(look.whyLocked))) : explainTournament();
    } else {
        action();
    }
    sound_->playSound(look.sound);
}

void StartScreenView::explainTournament() {
    const std::int32_t level = unlocks_->tournamentUnlockLevel();
    dialogs_->basic(level > 0 ? localeText("level.tournament", {std::to_string(level)})
                              : localeText("tournament.unlock.body"));
}

void StartScreenView::begin() {
    if (!isOnStage()) return after(0.2, &StartScreenView::begin);
    // Who only passes through would miss the hint.
    if (matches_->isLeadingBack()) return entry_->execute(cmsVersion(), life());
    using Hint = TutorialProgress::Hint;
    switch (lessons_->takeHint()) {
        case Hint::PACKS:
            return showPrompt(openPacksButton, NuxEvent::SHOW_PACKS);
        case Hint::QUESTS:
            return showPrompt(questsButton, NuxEvent::SHOW_QUESTS);
        case Hint::CARDS:
            return showPrompt(cardsButton, NuxEvent::SHOW_MY_CARDS);
        case Hint::NONE:
            entry_->execute(cmsVersion(), life());
    }
}

void StartScreenView::showPrompt(const Door& door, const Event<>& event) {
    if (lessons_->isForbidAllTutorials()) return;
    endPrompt();
    shroud_ = addShroud(Shrouds::STANDARD);
    shroud_->setTouchable(false);  // whoever has other plans may follow them
    lit_ = addGroup(painting_->x(), painting_->y());
    litDoor_ = door;
    lit_->addChild(door);
    send(event);
}

void StartScreenView::endPrompt() {
    if (!litDoor_) return;
    painting_->addChild(litDoor_);
    litDoor_.reset();
    lit_->removeFromParent(true);
    shroud_->removeFromParent(true);
}

void StartScreenView::onWindowHidden(const WindowChange& window) {
    // Also when it couldn't be drawn: nobody is held before a dark screen.
    if (window.c == Windows::QUEST_LOG) endPrompt();
    if (!isLoaded() || states_->loading()) return;
    if (nux_->showPractice && !nux_->showBattle && quests_->hasPracticeQuest()) {
        showPrompt(singlePlayerButton, NuxEvent::SHOW_PRACTICE);
    }
}

}  // namespace quill
