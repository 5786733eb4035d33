/*
 * Asks the injector for a fixed list of rule objects, one after the other, and drops what it
 * returns, so that only the effect of asking counts.
 */
#include "rules/StartRules.h"

#include "base/Injector.h"
#include "rules/actions/ActionPlaybackModel.h"
#include "rules/actions/CombatActionModel.h"
#include "rules/actions/DoAction.h"
#include "rules/actions/QueueAction.h"
#include "rules/gold/PlayerResourceModel.h"
#include "rules/hand/ModifySpellModel.h"
#include "rules/hand/PlayerSpellsModel.h"
#include "rules/map/MapObjectIndex.h"
#include "rules/map/MapsModel.h"
#include "rules/match/LoadSupportContext.h"
#include "rules/match/MatchModel.h"
#include "rules/targets/PendingSpaceOccupied.h"
#include "rules/turns/VictoryManager.h"

namespace quill {

// The order of the calls matters: VictoryManager has to stay ahead of DoAction and QueueAction, so
// that the winner is looked for first. Take care to keep this when adding or moving an entry.
void startRules(Injector& injector) {
    // After an action it is seen who has won before the next card is cast.
    injector.get<VictoryManager>();
    injector.get<MapsModel>();
    injector.get<DoAction>();
    injector.get<QueueAction>();
    injector.get<CombatActionModel>();
    injector.get<PlayerResourceModel>();
    injector.get<PlayerSpellsModel>();
    injector.get<ModifySpellModel>();
    injector.get<MapObjectIndex>();
    injector.get<ActionPlaybackModel>();
    injector.get<MatchModel>();
    injector.get<LoadSupportContext>();
    injector.get<PendingSpaceOccupied>();
}

}  // namespace quill
