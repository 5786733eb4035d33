#include "client/core/achievements/PlatformAchievements.h"

#include "client/controller/DialogPopupController.h"
#include "client/core/achievements/AchievementEvents.h"
#include "client/framework/config/Config.h"

namespace quill {

INJECTABLE(PlatformAchievements)
INJECTABLE(ShowAchievementLoginNeeded)

void PlatformAchievements::postConstruct() {
    listen(AchievementEvents::GET_ACHIEVES, &PlatformAchievements::answer);
}

void PlatformAchievements::answer() { send(AchievementEvents::GET_ACHIEVES_RESPONSE); }

void ShowAchievementLoginNeeded::postConstruct() {
    listen(AchievementEvents::SHOW_NEED_LOGIN, &ShowAchievementLoginNeeded::execute);
}

void ShowAchievementLoginNeeded::execute() {
    if (config_->ios()) {
        dialogs_->basic(localeText("achievements.loginFail.ios"));
    } else if (config_->android() || config_->amazon()) {
        dialogs_->basic(localeText("achievements.loginFail.android"));
    }
}

}  // namespace quill
