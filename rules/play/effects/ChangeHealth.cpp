#include "rules/play/effects/ChangeHealth.h"

#include "platform/data/Numbers.h"
#include "rules/state/match/MapObjectIndex.h"
#include "rules/state/pieces/CombatObjectEvent.h"
#include "rules/state/pieces/ICombatObjectInstance.h"

namespace quill {

INJECTABLE(ChangeHealth)

void ChangeHealth::execute(const Piece& piece, double amount, bool dispatchUpdate) {
    if (!piece || amount == 0) return;
    // A heal that was under way comes too late, as for the castle of whoever has given up.
    if (amount > 0 && piece->isDead()) return;
    piece->setHealth(platform::toInt32(piece->health() + amount));
    handleUpdates(piece, dispatchUpdate);
}

// Either way the dead hold their tile no longer.
void ChangeHealth::handleUpdates(const Piece& piece, bool dispatchUpdate) {
    if (dispatchUpdate) {
        send(CombatObjectEvent::HEALTH_DISPLAY_UPDATE, piece);
    } else {
        index_->updateInstance(piece);
    }
}

}  // namespace quill
