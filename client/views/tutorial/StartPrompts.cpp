#include "client/core/match/MatchLoadingModel.h"
#include "client/core/matchmaking/StartRealTimeMatch.h"
#include "client/views/tutorial/NuxSteps.h"
#include "rules/tutorial/NuxEvent.h"
#include "rules/tutorial/NuxModel.h"

namespace quill {

namespace {

Chain<> startFirstMatch(NuxCommand& step) {
    step.complete(NuxModel::FIRST_MATCH);
    step.get<MatchLoadingModel>().isLoadingNuxMatch = true;
    step.get<StartRealTimeMatch>().startScenario({}, "nux_1_jun_2017");
    co_return;
}

}  // namespace

std::vector<NuxStep> startPrompts() {
    return {{"NuxStartFirstMatch", &startFirstMatch, {NuxEvent::START_FIRST_MATCH}, true, true}};
}

}  // namespace quill
