/*
 * Finds the present event's mode by the name that the events model holds, and picks one mode's
 * prizes out of a version's prize table.
 */
#include "client/core/draft/TournamentModesModel.h"

#include <algorithm>

#include "client/core/draft/TournamentEventsModel.h"

namespace quill {

INJECTABLE(TournamentModesModel)
INJECTABLE(TournamentPrizesModel)

const TournamentMode* TournamentModesModel::current(std::string_view version) {
    return get(events_->getTournamentMode(), version);
}

std::vector<const TournamentPrize*> TournamentPrizesModel::of(std::string_view mode,
                                                              std::string_view version) {
    auto prizes = all(version);
    // The sort below then orders only this mode's prizes; an unknown mode gives an empty list.
    std::erase_if(prizes, [&](const auto* prize) { return prize->mode != mode; });
    std::ranges::sort(prizes, {}, &TournamentPrize::wins);
    return prizes;
}

}  // namespace quill
