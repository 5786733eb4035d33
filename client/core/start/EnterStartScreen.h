#pragma once

#include <cstdint>
#include <string>

#include "client/controller/BusDispatcher.h"

namespace platform {
class Lifetime;
}  // namespace platform

namespace quill {

class FriendDataLoader;
class FriendsOnlineStatusModel;
class IdleScreenPreloader;
class LegacyAchievementCheck;
class MatchListModel;
class NewsManager;
class NuxModel;
class ServerConfigData;
class ShowNewEvent;
class StartScreenDoors;
class TutorialProgress;
class User;
class UserChatSync;
class UserFriendsModel;
class UserLevelModel;
class UserQuestsModel;

/// What happens whenever somebody comes to the start screen.
class EnterStartScreen : public BusDispatcher {
public:
    /// While the screen loads.
    void askForNews();

    /// What a lesson points at, once each.
    enum class Hint : std::uint8_t { NONE, PACKS, QUESTS, CARDS };
    Hint takeHint();

    /// Without a hint: what was waiting for a quiet moment, as long as the screen lives, and then
    /// one window at most.
    void goOn(const std::string& version, const platform::Lifetime& screen);

private:
    Inject<FriendDataLoader> friendsLoader_;
    Inject<FriendsOnlineStatusModel> online_;
    Inject<IdleScreenPreloader> preloader_;
    Inject<LegacyAchievementCheck> achievements_;
    Inject<MatchListModel> matches_;
    Inject<NewsManager> news_;
    Inject<NuxModel> nux_;
    Inject<ServerConfigData> serverConfig_;
    Inject<ShowNewEvent> newEvent_;
    Inject<StartScreenDoors> doors_;
    Inject<TutorialProgress> lessons_;
    Inject<User> user_;
    Inject<UserChatSync> chats_;
    Inject<UserFriendsModel> friends_;
    Inject<UserLevelModel> level_;
    Inject<UserQuestsModel> quests_;
};

}  // namespace quill
