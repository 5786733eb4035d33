#pragma once

#include <cstdint>
#include <string_view>

#include "base/Inject.h"

namespace quill {

class ServerConfigData;
class TutorialProgress;
class UserFactionsModel;
class UserLevelModel;
class UserPacksModel;

/// What of the game around the matches is open to the player.
class UnlocksStrategy {
public:
    bool isRankedModeUnlocked() const;
    bool isDualFactionUnlocked(std::string_view /*version*/) const { return true; }

    bool isShopUnlocked() const { return isAfterLessons(); }
    bool isSinglePlayerUnlocked() const { return isAfterLessons(); }
    bool isQuestsUnlocked() const { return isAfterLessons(); }
    bool isReplaysUnlocked() const { return isAfterLessons(); }
    /// Who owns a pack may open it at any time.
    bool isOpenPacksUnlocked() const;

    bool isTournamentUnlocked() const;
    /// 0 when factions open tournaments, not a level.
    std::int32_t tournamentUnlockLevel() const;

private:
    bool isAfterLessons() const;

    Inject<ServerConfigData> serverConfig_;
    Inject<TutorialProgress> lessons_;
    Inject<UserFactionsModel> factions_;
    Inject<UserLevelModel> level_;
    Inject<UserPacksModel> packs_;
};

}  // namespace quill
