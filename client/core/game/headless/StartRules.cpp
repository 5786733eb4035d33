/*
 * Builds the objects that make up the rules of a match by asking the injector for each and
 * dropping the result.
 */
#include "core/game/headless/StartRules.h"

#include "core/game/gameplay/actions/ActionPlaybackModel.h"
#include "core/game/gameplay/actions/CombatActionModel.h"
#include "core/game/gameplay/actions/DoAction.h"
#include "core/game/gameplay/actions/QueueAction.h"
#include "core/game/gameplay/map/MapObjectIndex.h"
#include "core/game/gameplay/map/MapsModel.h"
#include "core/game/gameplay/resource/PlayerResourceModel.h"
#include "core/game/gameplay/spells/ModifySpellModel.h"
#include "core/game/gameplay/spells/PlayerSpellsModel.h"
#include "core/game/gameplay/spells/targetting/PendingSpaceOccupied.h"
#include "core/game/gameplay/turns/PostActionsCleanup.h"
#include "core/game/gameplay/turns/SubmitTurn.h"
#include "core/game/gameplay/turns/VictoryManager.h"
#include "core/game/match/LoadSupportContext.h"
#include "core/game/match/MatchModel.h"
#include "framework/injector/Injector.h"

namespace client {

// Several of these aren't called by whoever starts the match: LoadSupportContext, for one,
// subscribes to the bus in its postConstruct and waits. Such an object has to exist before the
// first match is loaded, or it misses the event. HeadlessMatch therefore calls this at the end of
// its constructor, ahead of any load. A new rule that works by listening belongs in this list too.
void startRules(Injector& injector) {
    injector.get<SubmitTurn>();
    injector.get<PostActionsCleanup>();
    injector.get<MapsModel>();
    injector.get<DoAction>();
    injector.get<QueueAction>();
    injector.get<CombatActionModel>();
    injector.get<PlayerResourceModel>();
    injector.get<PlayerSpellsModel>();
    injector.get<ModifySpellModel>();
    injector.get<MapObjectIndex>();
    injector.get<ActionPlaybackModel>();
    injector.get<VictoryManager>();
    injector.get<MatchModel>();
    injector.get<LoadSupportContext>();
    injector.get<PendingSpaceOccupied>();
}

}  // namespace client
