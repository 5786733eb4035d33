#include "client/controller/BusDispatcher.h"
#include "client/controller/DialogPopupController.h"
#include "client/core/achievements/AchievementEvents.h"
#include "client/framework/config/Config.h"

namespace quill {

/// The achievements of the platform that the game runs on. This one has none: it answers each
/// question at once, and nothing shows.
class PlatformAchievements : public BusListener {
public:
    void postConstruct();

private:
    void answer();
};

/// Tells the player that a phone wants a login before it keeps achievements. The platforms of this
/// build never do.
class ShowAchievementLoginNeeded : public BusDispatcher {
public:
    void postConstruct();

private:
    void execute();

    Inject<Config> config_;
    Inject<DialogPopupController> dialogs_;
};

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
