/*
 * Removes pieces and loads matches in the match data first, then sends an event and refreshes the
 * display. With refresh off, a caller can group several changes and call updateDisplays once.
 */
#include "rules/play/effects/ChangeCombatObjects.h"

#include "rules/play/show/BoardDisplay.h"
#include "rules/state/match/MatchModel.h"
#include "rules/state/pieces/CombatObjectEvent.h"

namespace quill {

INJECTABLE(ChangeCombatObjects)

void ChangeCombatObjects::loadNewMatch(const MatchDataSet& set, Done done) {
    match_->loadNewMatch(set);
    updateDisplays(std::move(done));
}

void ChangeCombatObjects::addInstance(const Piece&, Done done, bool refresh) {
    if (refresh) {
        updateDisplays(std::move(done));
    } else if (done) {
        // Without a refresh there is nothing to wait for, so the callback runs before addInstance
        // returns.
        done();
    }
}

void ChangeCombatObjects::removeInstance(const Piece& piece, bool refresh) {
    match_->deleteObject(piece);
    if (refresh) updateDisplays();
}

void ChangeCombatObjects::updateDisplays(Done done) {
    send(FAST_COPY_MATCH_UPDATE);
    display_->fastUpdate(std::move(done));
}

}  // namespace quill
