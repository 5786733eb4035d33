#pragma once

#include <cstdint>
#include <string>

#include "client/ui/Panel.h"

namespace quill {

class DrawPack;
class TournamentPrize;
class TournamentPrizesModel;

/// What each number of wins brings in a tournament, side by side. The middle of its upper edge is
/// the place. The pictures of packs must be loaded.
class DraftPrizes : public Panel {
public:
    static constexpr std::int32_t NOBODY_PLAYS = -1;

    /// The prize that has been reached with so many wins stands out.
    void show(const std::string& mode, const std::string& version,
              std::int32_t wins = NOBODY_PLAYS);

private:
    void addPrize(Group& column, const TournamentPrize& prize, const std::string& version);

    Inject<DrawPack> packs_;
    Inject<TournamentPrizesModel> prizes_;
};

}  // namespace quill
