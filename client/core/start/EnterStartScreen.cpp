#include "client/core/start/EnterStartScreen.h"

#include "client/core/chat/ChatLine.h"
#include "client/core/match/MatchListModel.h"
#include "client/core/quests/UserQuestsModel.h"
#include "client/core/start/IdleScreenPreloader.h"
#include "client/core/start/LegacyAchievementCheck.h"
#include "client/core/start/OfferWayBack.h"
#include "client/core/store/ShowNewEvent.h"
#include "client/core/tutorial/TutorialProgress.h"
#include "rules/play/tutorial/NuxModel.h"

namespace quill {

INJECTABLE(EnterStartScreen)

void EnterStartScreen::execute(const std::string& version, const platform::Lifetime& screen) {
    nux_->complete(NuxModel::FIRST_MATCH);
    chats_->execute();
    if (!lessons_->isNeedFinishTutorial()) {
        achievements_->execute();
        preloader_->execute(version, screen);
    }
    if (matches_->isLeadingBack()) return;  // who only passes through would miss it
    if (!wayBack_->execute() && !newEvent_->execute(version)) quests_->showIfHaveQuests();
}

}  // namespace quill
