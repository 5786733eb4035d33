#pragma once

#include <memory>
#include <string>
#include <string_view>

#include "base/Inject.h"

namespace quill {

class AttributeProvider;
class Match;
class MatchData;
class UnitInstance;
class UnitModel;

/// Makes the units that are summoned during a match. They are not on the board yet.
class UnitFactory {
public:
    /// Throws when the match's version has no unit of the name.
    std::shared_ptr<UnitInstance> create(std::string_view unitName, std::string_view cardName,
                                         const std::string& owner, std::int32_t x, std::int32_t y,
                                         const Match& match, const MatchData& state,
                                         std::string id) const;

    /// The next id for a unit or a building.
    static std::string getNextId(MatchData& state);
    /// Counts an id that another client has chosen.
    static void incrementSummonId(MatchData& state);

private:
    Inject<AttributeProvider> attributes_;
    Inject<UnitModel> units_;
};

}  // namespace quill
