/*
 * Calls clear on MatchEvent::RESET once postConstruct has run; before that, a reset goes unheard.
 */
#include "core/game/gameplay/spells/targetting/PendingSpaceOccupied.h"

#include "core/game/match/MatchEvent.h"

namespace client {

INJECTABLE(PendingSpaceOccupied)

void PendingSpaceOccupied::postConstruct() {
    listen(MatchEvent::RESET, &PendingSpaceOccupied::clear);
}

}  // namespace client
