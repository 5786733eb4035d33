#include "client/core/unlocks/UnlocksStrategy.h"

#include "client/core/factions/UserFactionsModel.h"
#include "client/core/packs/UserPacksModel.h"
#include "client/core/ranks/UserLevelModel.h"
#include "client/core/servers/ServerConfigData.h"
#include "client/core/tutorial/TutorialProgress.h"

namespace quill {

INJECTABLE(UnlocksStrategy)

bool UnlocksStrategy::isAfterLessons() const { return lessons_->isAllTutorialMatchComplete(); }

bool UnlocksStrategy::isOpenPacksUnlocked() const {
    return isAfterLessons() || packs_->count() > 0;
}

bool UnlocksStrategy::isRankedModeUnlocked() const {
    return serverConfig_->rankingLevel == 0 || level_->playerLevel() >= serverConfig_->rankingLevel;
}

std::int32_t UnlocksStrategy::tournamentUnlockLevel() const {
    return serverConfig_->tournamentModeLevel;
}

bool UnlocksStrategy::isTournamentUnlocked() const {
    constexpr std::size_t ENOUGH_FACTIONS = 5;
    if (tournamentUnlockLevel() > 0) return level_->playerLevel() >= tournamentUnlockLevel();
    return factions_->count() >= ENOUGH_FACTIONS;
}

}  // namespace quill
