#pragma once

#include "rules/state/content/CMSTableModel.h"
#include "rules/state/map/Map.h"
#include "rules/state/pieces/BoardAnswer.h"

namespace quill {

class Debug;
class MatchModel;

namespace GameMapEvent {
inline constexpr Event<> UPDATED{"GameMapEvent.UPDATED"};
}

/// The maps of every content version, and which one the current match is played on.
class MapsModel : public CMSTableModel<Map, "Map"> {
public:
    void postConstruct();

    /// Null when the match's version doesn't know its map; throws without a match.
    const Map* current();

protected:
    /// A map on which one side has no place to play is left out.
    bool accept(const Map& map) const override;

private:
    void onMatchUpdated();

    Inject<Debug> debug_;
    Inject<MatchModel> match_;
    std::string currentName_;
    BoardAnswer<const Map*> current_;
};

}  // namespace quill
