#include "rules/targets/PendingSpaceOccupied.h"

#include "rules/match/MatchEvent.h"

namespace quill {

INJECTABLE(PendingSpaceOccupied)

void PendingSpaceOccupied::postConstruct() {
    listen(MatchEvent::RESET, &PendingSpaceOccupied::clear);
}

}  // namespace quill
