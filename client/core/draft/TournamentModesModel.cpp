#include "client/core/draft/TournamentModesModel.h"

#include <algorithm>

namespace quill {

INJECTABLE(TournamentModesModel)
INJECTABLE(TournamentPrizesModel)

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
