#pragma once

#include "base/BusListener.h"
#include "rules/state/actions/IAction.h"

namespace quill {

class CurrentPlayer;
class IsTutorialStrategy;
class NuxModel;

/// Notes what the player has done of what the lessons teach.
class LessonSteps : public BusListener {
public:
    void postConstruct();

private:
    void onAction(const Action& action);
    void onTurnEnded();

    Inject<CurrentPlayer> player_;
    Inject<IsTutorialStrategy> tutorial_;
    Inject<NuxModel> nux_;
};

}  // namespace quill
