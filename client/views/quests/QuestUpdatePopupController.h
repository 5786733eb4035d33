#pragma once

#include <deque>
#include <string>

#include "client/controller/BusDispatcher.h"
#include "client/core/quests/UserQuest.h"
#include "client/ui/Group.h"

namespace quill {

class CMSSwitcher;
class GameScreen;
class Injector;
class LocalizedCMSText;
class MatchActivity;
class MatchContent;
class UIScaling;

/// The small flag that tells how far the player has come with a quest.
class QuestUpdate : public Group {
public:
    QuestUpdate(std::string title, std::string quantity, bool isLine)
        : title_(std::move(title)), quantity_(std::move(quantity)), isLine_(isLine) {}
    void postConstruct();

private:
    void composeFlag();
    void composeLine();

    std::string title_;
    std::string quantity_;
    bool isLine_;  // as low as the strip above the board
};

/// Shows such flags above whatever one sees, also in a match: when nothing new has come for a
/// moment, and one at a time.
class QuestUpdatePopupController : public BusDispatcher {
public:
    void postConstruct();

private:
    void show(const wire::QuestUpdate& progress);
    bool isBusy() const;
    bool isEarly(const wire::QuestUpdate& progress) const;
    void next();
    void display(const wire::QuestUpdate& progress, const std::string& version);
    void fadeOut();
    void takeAway();

    Inject<CMSSwitcher> content_;
    Inject<Injector> injector_;
    Inject<GameScreen> screen_;
    Inject<LocalizedCMSText> texts_;
    Inject<MatchActivity> activity_;
    Inject<MatchContent> match_;
    Inject<UIScaling> scaling_;
    std::deque<wire::QuestUpdate> queue_;
    bool inProgress_ = false;
    std::shared_ptr<QuestUpdate> flag_;  // on screen
    platform::Lifetime showing_;
};

}  // namespace quill
