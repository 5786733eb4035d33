#pragma once

#include <memory>
#include <string>
#include <string_view>

#include "base/Inject.h"
#include "rules/state/map/Tile.h"

namespace quill {

class AttributeProvider;
class BuildingInstance;
class MatchContent;
class MatchData;
class MatchModel;
class UnitInstance;

// Both make pieces of the match that aren't on the board yet. Without an id they take the next one.
// They throw when the match's content has no such piece.

class UnitFactory {
public:
    std::shared_ptr<UnitInstance> create(std::string_view unitName, std::string_view cardName,
                                         const std::string& owner, Tile tile,
                                         std::string id = {}) const;

    /// The next id for a unit or a building.
    static std::string getNextId(MatchData& state);
    /// Counts an id that another client has chosen.
    static void incrementSummonId(MatchData& state);

private:
    Inject<AttributeProvider> attributes_;
    Inject<MatchContent> content_;
    Inject<MatchModel> match_;
};

class BuildingFactory {
public:
    std::shared_ptr<BuildingInstance> make(std::string_view buildingName, std::string_view cardName,
                                           const std::string& owner, Tile tile,
                                           std::string id = {}) const;

    static std::string getNextId(MatchData& state) { return UnitFactory::getNextId(state); }

private:
    Inject<MatchContent> content_;
    Inject<MatchModel> match_;
};

}  // namespace quill
