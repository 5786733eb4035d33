#pragma once

#include <cstdint>
#include <string>
#include <string_view>

#include "base/Inject.h"

namespace quill {

class MatchListModel;
class NuxModel;
class ScenarioCompletedModel;
class ServerConfigData;
class User;
class UserLevelModel;
class UserRankModel;

/// How far the player has come with the lessons, and what is open to them until then. What a lesson
/// allows while it is played is asked elsewhere: IsTutorialStrategy, LessonLocks.
class TutorialProgress {
public:
    /// Whether the player knows the game already and is spared all lessons and prompts.
    bool isForbidAllTutorials() const;
    bool isAllTutorialMatchComplete() const;
    bool isFirstMatchComplete() const;
    /// Whether the next lesson comes before all else.
    bool isNeedFinishTutorial() const;
    /// The name of the next lesson; empty after the last.
    std::string getNextTutorialMatch() const;
    /// What the start screen points at now, once each.
    enum class Hint : std::uint8_t { NONE, PACKS, QUESTS, CARDS };
    Hint takeHint();
    /// While the player is led to their first pack, nothing else on the start screen reacts. Keys
    /// are the names of its buttons, and of the screens that one can go to from there.
    bool isStartScreenButtonAllowed(std::string_view button) const;

private:
    Inject<MatchListModel> matches_;
    Inject<NuxModel> nux_;
    Inject<ScenarioCompletedModel> completed_;
    Inject<ServerConfigData> serverConfig_;
    Inject<User> user_;
    Inject<UserLevelModel> level_;
    Inject<UserRankModel> rank_;
};

}  // namespace quill
