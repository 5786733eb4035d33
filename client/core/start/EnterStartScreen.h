#pragma once

#include <string>

#include "base/Inject.h"

namespace platform {
class Lifetime;
}  // namespace platform

namespace quill {

class IdleScreenPreloader;
class LegacyAchievementCheck;
class MatchListModel;
class NuxModel;
class OfferWayBack;
class ShowNewEvent;
class TutorialProgress;
class UserChatSync;
class UserQuestsModel;

/// What happens whenever somebody comes to the start screen and no lesson points at anything there:
/// what was waiting for a quiet moment, as long as the screen lives, and then one window at most.
class EnterStartScreen {
public:
    void execute(const std::string& version, const platform::Lifetime& screen);

private:
    Inject<IdleScreenPreloader> preloader_;
    Inject<LegacyAchievementCheck> achievements_;
    Inject<MatchListModel> matches_;
    Inject<NuxModel> nux_;
    Inject<OfferWayBack> wayBack_;
    Inject<ShowNewEvent> newEvent_;
    Inject<UserQuestsModel> quests_;
    Inject<TutorialProgress> lessons_;
    Inject<UserChatSync> chats_;
};

}  // namespace quill
