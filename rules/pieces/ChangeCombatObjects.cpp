/*
 * Changes what is on the board and, where asked, brings the display up to date after it.
 */
#include "rules/pieces/ChangeCombatObjects.h"

#include "rules/match/MatchModel.h"
#include "rules/pieces/CombatObjectEvent.h"
#include "rules/show/BoardDisplay.h"

namespace quill {

INJECTABLE(ChangeCombatObjects)

void ChangeCombatObjects::loadNewMatch(const MatchDataSet& set, Done done) {
    match_->loadNewMatch(set);
    updateDisplays(std::move(done));
}

// Adds nothing to the match itself. Without a refresh done is called right away, so the caller
// isn't left waiting.
void ChangeCombatObjects::addInstance(const Piece&, Done done, bool refresh) {
    if (refresh) {
        updateDisplays(std::move(done));
    } else if (done) {
        done();
    }
}

void ChangeCombatObjects::removeInstance(const Piece& piece, bool refresh) {
    match_->deleteObject(piece);
    if (refresh) updateDisplays();
}

void ChangeCombatObjects::updateDisplays(Done done) {
    // Sent first, so listeners have reacted before the display is redrawn.
    send(FAST_COPY_MATCH_UPDATE);
    display_->fastUpdate(std::move(done));
}

}  // namespace quill
