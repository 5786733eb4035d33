#pragma once

#include <memory>
#include <string>
#include <string_view>

#include "base/Inject.h"
#include "rules/state/map/Tile.h"

namespace quill {

class BuildingInstance;
class BuildingModel;
class Match;
class MatchData;

/// Makes the buildings that are constructed during a match. They are not on the board yet.
class BuildingFactory {
public:
    /// Without an id, takes the next one. Throws when the match's version has no building of the
    /// name.
    std::shared_ptr<BuildingInstance> make(std::string_view buildingName, std::string_view cardName,
                                           const std::string& owner, Tile tile, const Match& match,
                                           MatchData& state, std::string id = {}) const;

    static std::string getNextId(MatchData& state);

private:
    Inject<BuildingModel> buildings_;
};

}  // namespace quill
