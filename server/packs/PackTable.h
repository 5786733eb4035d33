#pragma once

#include <string>
#include <vector>

#include "base/Listed.h"
#include "base/TextMap.h"
#include "economy/Pack.h"

namespace platform {
class Random;
}

namespace server {

class CardTable;

/// What may lie in every pack: the row of the content table "PackOdds".
struct PackOdds : quill::Listed<PackOdds, quill::PackChances> {
    // Of packs with a sure card alone, and beside the cards.
    double points_per_pack = 0;
    std::int32_t points = 0;
    double castle_per_pack = 0;
};
BOOST_DESCRIBE_STRUCT(PackOdds, (), (points_per_pack, points, castle_per_pack))

/// The packs of a content version.
class PackTable {
public:
    explicit PackTable(const json::object& tables);

    /// Null for an unknown name.
    const quill::Pack* find(std::string_view name) const;
    const PackOdds& odds() const { return odds_; }
    /// The castles that may lie in a pack.
    const std::vector<std::string>& castles() const { return castles_; }

private:
    quill::TextMap<quill::Pack> kinds_;
    PackOdds odds_;
    std::vector<std::string> castles_;
};

/// Draws the cards of a pack. All packs keep to the odds: where one card is surely rare or better,
/// the others are so much less likely to be.
std::vector<std::string> drawCards(const quill::Pack& pack, const PackOdds& odds,
                                   const CardTable& cards, platform::Random& random);

}  // namespace server
