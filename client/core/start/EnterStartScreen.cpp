#include "client/core/start/EnterStartScreen.h"

#include "client/core/account/User.h"
#include "client/core/achievements/LegacyAchievementCheck.h"
#include "client/core/chat/UserChatSync.h"
#include "client/core/friends/FriendDataLoader.h"
#include "client/core/friends/FriendsOnlineStatusModel.h"
#include "client/core/friends/UserFriendsModel.h"
#include "client/core/match/MatchListModel.h"
#include "client/core/news/NewsManager.h"
#include "client/core/quests/UserQuestsModel.h"
#include "client/core/servers/ServerConfigData.h"
#include "client/core/start/IdleScreenPreloader.h"
#include "client/core/start/StartScreenDoors.h"
#include "client/core/store/ShowNewEvent.h"
#include "client/core/tutorial/TutorialProgress.h"
#include "client/core/unlocks/UserLevelModel.h"
#include "rules/play/tutorial/NuxModel.h"

namespace quill {

INJECTABLE(EnterStartScreen)

namespace {

constexpr double WEEK = 604800;  // seconds

// Steps of the lessons.
constexpr const char* PACKS_SHOWN = "OpenPacksButton";
constexpr const char* QUESTS_SHOWN = "Track_ShowQuestsPopup";

}  // namespace

void EnterStartScreen::askForNews() {
    friendsLoader_->load([this](bool success) {
        if (success) online_->updateAll(friends_->ids());
    });
    news_->checkNews(nux_->doingPacksTutorial);
    if (!nux_->doingPacksTutorial) quests_->checkCache();
}

EnterStartScreen::Hint EnterStartScreen::takeHint() {
    if (nux_->doingPacksTutorial) {
        nux_->canClickPacksButton = true;
        nux_->complete(PACKS_SHOWN);
        return Hint::PACKS;
    }
    if (!lessons_->isAllTutorialMatchComplete()) return Hint::NONE;  // first things first
    if (!nux_->isComplete(QUESTS_SHOWN) && user_->getAccountAgeSeconds() < WEEK) {
        nux_->complete(QUESTS_SHOWN);
        return Hint::QUESTS;
    }
    if (!nux_->isComplete(NuxModel::CARDS_SHOWN) &&
        level_->playerLevel() >= serverConfig_->promptMyCardsLevel) {
        nux_->complete(NuxModel::CARDS_SHOWN);
        return Hint::CARDS;
    }
    return Hint::NONE;
}

void EnterStartScreen::goOn(const std::string& version, const platform::Lifetime& screen) {
    nux_->complete(NuxModel::FIRST_MATCH);
    chats_->execute();
    if (!doors_->isNeedFinishTutorial()) {
        achievements_->execute();
        if (!matches_->getRealtime()) preloader_->execute(screen);
    }
    if (doors_->offerWayBack()) return;
    if (!newEvent_->execute(version)) quests_->showIfHaveQuests();
}

}  // namespace quill
