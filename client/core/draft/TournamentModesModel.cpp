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
    std::vector<const TournamentPrize*> prizes;
    for (const TournamentPrize& prize : table(version).rows) {
        if (prize.mode == mode) prizes.push_back(&prize);
    }
    std::ranges::sort(prizes, {}, &TournamentPrize::wins);
    return prizes;
}

}  // namespace quill
