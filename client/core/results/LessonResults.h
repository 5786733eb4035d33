#pragma once

#include "base/BusListener.h"

namespace quill {

class IsTutorialStrategy;
class MatchModel;
class NuxModel;
class VictoryManager;

/// Remembers how a lesson of the tutorial ended. Who has won one needs no more of its hints.
class LessonResults : public BusListener {
public:
    void postConstruct();

private:
    void onResult();

    Inject<IsTutorialStrategy> tutorial_;
    Inject<MatchModel> match_;
    Inject<NuxModel> nux_;
    Inject<VictoryManager> victory_;
};

}  // namespace quill
