#include "client/core/tutorial/TutorialProgress.h"

#include "client/core/account/User.h"
#include "client/core/match/MatchListModel.h"
#include "client/core/matchmaking/ScenarioCompletedModel.h"
#include "client/core/matchmaking/ScenarioRepository.h"
#include "client/core/ranks/UserLevelModel.h"
#include "client/core/ranks/UserRankModel.h"
#include "client/core/servers/ServerConfigData.h"
#include "rules/play/tutorial/NuxModel.h"

namespace quill {

INJECTABLE(TutorialProgress)

namespace {

constexpr double WEEK = 604800;  // seconds

// Steps of the lessons.
constexpr const char* PACKS_SHOWN = "OpenPacksButton";
constexpr const char* QUESTS_SHOWN = "Track_ShowQuestsPopup";

}  // namespace

bool TutorialProgress::isForbidAllTutorials() const {
    constexpr double FIRST_LESSONS = 1464739200;  // in June 2016; whoever came before knew the game
    constexpr std::int32_t EXPERIENCED = 3;
    return rank_->getHighestBadgeLevel() >= EXPERIENCED || user_->getTimeCreated() <= FIRST_LESSONS;
}

bool TutorialProgress::isAllTutorialMatchComplete() const {
    // The earlier lessons count as well.
    return isForbidAllTutorials() || completed_->isComplete("nux_5") ||
           completed_->isComplete("nux_7") ||
           completed_->isGroupComplete(ScenarioCompletedModel::TUTORIAL);
}

bool TutorialProgress::isFirstMatchComplete() const {
    return isAllTutorialMatchComplete() || completed_->isComplete("nux_1_jun_2017");
}

bool TutorialProgress::isNeedFinishTutorial() const {
    return !nux_->doingPacksTutorial && completed_->isLoaded() && !isAllTutorialMatchComplete() &&
           !matches_->getRealtime();
}

std::string TutorialProgress::getNextTutorialMatch() const {
    const ScenarioMatchData* next = completed_->getNext(ScenarioCompletedModel::TUTORIAL);
    return next ? next->name : std::string();
}

bool TutorialProgress::isStartScreenButtonAllowed(std::string_view button) const {
    if (!nux_->doingPacksTutorial) return true;
    return nux_->canClickPacksButton && button == "open_packs";
}

TutorialProgress::Hint TutorialProgress::takeHint() {
    if (nux_->doingPacksTutorial) {
        nux_->canClickPacksButton = true;
        nux_->complete(PACKS_SHOWN);
        return Hint::PACKS;
    }
    if (!isAllTutorialMatchComplete()) return Hint::NONE;  // first things first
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

}  // namespace quill
