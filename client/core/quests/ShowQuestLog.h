#pragma once

#include "client/controller/BusDispatcher.h"

namespace quill {

class CMSSwitcher;
class CallbackAfterLoads;
class PopupSequenceController;
class StateController;
class TodaysGoalTracking;
class UserQuestsModel;
class WindowController;

/// Opens the quest log.
class ShowQuestLog : public BusDispatcher {
public:
    /// If there is something new in it, or the player hasn't looked for long.
    void showIfHaveQuests();
    /// Unless a match is played. `intentional`: the player asks for it.
    void immediateDisplay(bool intentional = false);

private:
    void showPopup();
    void open();

    Inject<CMSSwitcher> content_;
    Inject<CallbackAfterLoads> loads_;
    Inject<PopupSequenceController> popups_;
    Inject<StateController> states_;
    Inject<TodaysGoalTracking> memory_;
    Inject<UserQuestsModel> quests_;
    Inject<WindowController> windows_;
};

}  // namespace quill
