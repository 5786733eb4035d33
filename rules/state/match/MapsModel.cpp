/*
 * Keeps the name of the map on which the current match is played and looks that map up among those
 * of the match's content version. When the match data names another map, it calls verify() for
 * that version before it tells its listeners.
 */
#include "rules/state/match/MapsModel.h"

#include "base/Debug.h"
#include "rules/state/match/MatchData.h"
#include "rules/state/match/MatchEvent.h"
#include "rules/state/match/MatchModel.h"

namespace quill {

INJECTABLE(MapsModel)

void MapsModel::postConstruct() {
    listen(CMSVersionEvent::LOADED, &MapsModel::verifyFromEvt);
    listen(MatchEvent::MATCH_UPDATED, &MapsModel::onMatchUpdated);
}

const Map* MapsModel::current() {
    return current_.get(match_->boardChanges(),
                        [this] { return get(currentName_, match_->currentVersion()); });
}

bool MapsModel::accept(const Map& map) const {
    if (!map.isPlayable()) debug_->Log("map " + map.name + " lacks a zone and can't be played");
    return map.isPlayable();
}

void MapsModel::onMatchUpdated() {
    const MatchData* state = match_->matchData();
    if (!state || state->map == currentName_) return;
    verify(match_->currentVersion());
    // The name must be set and the old answer forgotten before the event goes out, or a listener
    // that calls current() could still get the former map.
    currentName_ = state->map;
    current_.forget();
    send(GameMapEvent::UPDATED);
}

}  // namespace quill
