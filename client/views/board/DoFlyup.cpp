/*
 * Starts a number and a movement for each entry of a damage group at once, then waits for the
 * numbers alone.
 */
#include "client/views/board/DoFlyup.h"

#include "client/views/board/CombatObjectContainer.h"
#include "client/views/board/CombatObjectDisplay.h"
#include "client/views/board/DamageFlyupView.h"
#include "client/views/board/PieceGestures.h"

namespace quill {

INJECTABLE(DoFlyup)

Chain<> DoFlyup::execute(DamageGroupPtr group, std::string type) {
    Together numbers;
    for (const DamageInstance& entry : group->all()) {
        const Piece& piece = entry.piece;
        // Each entry gets its own callback from add(), and all are handed out before the wait
        // begins.
        numbers_->show(entry.damage, type, piece, numbers.add());
        if (type == "damage") {
            gestures_->flinch(piece, entry.damage);
        } else if (const auto container = display_->getContainer(piece)) {
            container->hop();
        }
    }
    co_await numbers.over();
}

}  // namespace quill
