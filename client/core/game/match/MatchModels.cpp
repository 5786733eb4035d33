#include "core/game/match/MatchLoadingModel.h"
#include "core/game/match/RealtimeQueueManager.h"
#include "framework/injector/ClassInfo.h"

namespace client {

INJECTABLE(MatchLoadingModel)
INJECTABLE(RealtimeQueueManager)

}  // namespace client
