/*
 * Registers RealtimeQueueManager, whose methods are all inline in its header.
 */
#include "core/game/match/RealtimeQueueManager.h"
#include "framework/injector/ClassInfo.h"

namespace client {

INJECTABLE(RealtimeQueueManager)

}  // namespace client
