#pragma once

#include <cstdint>
#include <string>

#include "base/Inject.h"

namespace quill {

class DraftGroupsModel;
class GetAnyItemPrice;
class MetaGameConfig;
class TournamentMode;
class TournamentModesModel;

/// What it costs to enter the tournament of these days.
class DraftPrice {
public:
    void postConstruct();

    /// Null for a tournament that is of no kind.
    const TournamentMode* mode(const std::string& version) const;
    /// How often the player may enter without paying.
    std::int32_t freeEntries() const;
    /// Whether the player needn't pay this time.
    bool isFreeEntry(const std::string& version) const;
    std::int32_t cardPoints(const std::string& version) const;
    std::int32_t silver(const std::string& version) const;

private:
    Inject<DraftGroupsModel> groups_;
    Inject<GetAnyItemPrice> prices_;
    Inject<MetaGameConfig> config_;
    Inject<TournamentModesModel> modes_;
};

}  // namespace quill
