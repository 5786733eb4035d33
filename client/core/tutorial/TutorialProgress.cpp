#include "client/core/tutorial/TutorialProgress.h"

#include "client/core/account/User.h"
#include "client/core/matchmaking/ScenarioCompletedModel.h"
#include "client/core/matchmaking/ScenarioRepository.h"
#include "client/core/ranks/UserRankModel.h"
#include "rules/play/tutorial/NuxModel.h"

namespace quill {

INJECTABLE(TutorialProgress)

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

std::string TutorialProgress::getNextTutorialMatch() const {
    const ScenarioMatchData* next = completed_->getNext(ScenarioCompletedModel::TUTORIAL);
    return next ? next->name : std::string();
}

bool TutorialProgress::isStartScreenButtonAllowed(std::string_view button) const {
    if (!nux_->doingPacksTutorial) return true;
    return nux_->canClickPacksButton && button == "open_packs";
}

}  // namespace quill
