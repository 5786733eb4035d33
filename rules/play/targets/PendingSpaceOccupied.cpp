/*
 * Empties the list of awaited tiles whenever the match event RESET is heard.
 */
#include "rules/play/targets/PendingSpaceOccupied.h"

#include "rules/state/match/MatchEvent.h"

namespace quill {

INJECTABLE(PendingSpaceOccupied)

void PendingSpaceOccupied::postConstruct() {
    listen(MatchEvent::RESET, &PendingSpaceOccupied::clear);
}

}  // namespace quill
