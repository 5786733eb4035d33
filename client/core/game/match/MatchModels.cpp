#include "core/game/match/MatchLoadingModel.h"
#include "core/game/match/MatchModel.h"
#include "core/game/match/RealtimeQueueManager.h"
#include "framework/injector/ClassInfo.h"

namespace client {

INJECTABLE(MatchLoadingModel)
INJECTABLE(MatchModel)
INJECTABLE(RealtimeQueueManager)

}  // namespace client
