#pragma once

#include "client/core/quests/UserQuest.h"
#include "client/ui/list/List.h"
#include "client/views/popups/SpecialPopupView.h"

namespace quill {

class Countdown;
class DrawQuestEntry;
class NuxModel;
class ServerConfigData;
class TimerDisplay;
class TutorialProgress;
class UserQuestsModel;

/// What the hare has nailed up for the player: their quests, when the next one comes, and one that
/// can be bought.
class QuestLogView : public SpecialPopupView {
protected:
    void init() override;
    void compose() override;

private:
    void addRows();
    void addCountdown();
    void refresh();
    std::shared_ptr<platform::DisplayObject> drawRow(const QuestPtr& quest);
    void askToDelete(const std::string& quest);

    Inject<DrawQuestEntry> entries_;
    Inject<NuxModel> nux_;
    Inject<ServerConfigData> serverConfig_;
    Inject<TimerDisplay> times_;
    Inject<TutorialProgress> lessons_;
    Inject<UserQuestsModel> quests_;
    List<QuestPtr> list_;
    std::shared_ptr<platform::Text> nothing_;
    std::shared_ptr<Countdown> next_;
};

}  // namespace quill
