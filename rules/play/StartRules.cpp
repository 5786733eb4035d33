/*
 * Asks the injector for one rule object after another and drops each result, so the calls matter
 * only for what they bring about. The order of the lines is part of the behaviour: moving one
 * changes which object reacts first to an event that several of them hear. A new listener
 * therefore needs a deliberate place in the list, not just a line at its end.
 */
#include "rules/play/StartRules.h"

#include "base/Injector.h"
#include "rules/play/effects/CombatActionModel.h"
#include "rules/play/hand/PlayerResourceModel.h"
#include "rules/play/orders/ActionPlaybackModel.h"
#include "rules/play/orders/DoAction.h"
#include "rules/play/orders/LoadSupportContext.h"
#include "rules/play/orders/QueueAction.h"
#include "rules/play/targets/ValidPositionStrategy.h"
#include "rules/play/turns/VictoryManager.h"
#include "rules/state/match/MapObjectIndex.h"
#include "rules/state/match/MapsModel.h"
#include "rules/state/match/MatchModel.h"
#include "rules/state/match/ModifySpellModel.h"
#include "rules/state/match/PlayerSpellsModel.h"

namespace quill {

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
