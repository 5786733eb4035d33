#pragma once

#include <cstdint>
#include <optional>
#include <string>
#include <vector>

#include "base/Listed.h"
#include "rules/state/content/CMSTableModel.h"

namespace quill {

/// One step of the ladder: a row of the content table "Ranks".
class Rank : public Listed<Rank> {
public:
    /// The card that the rank is rewarded with, or nothing.
    std::string rewardedCard() const;
    std::int32_t number() const;

    std::string name;  // the number as text
    std::int32_t points_required = 0;
    bool can_lose_points = false;
    bool allow_share = false;
    std::int32_t badge_level = 0;     // 1 to 4: bronze, silver, gold, diamond
    std::vector<std::string> reward;  // each as "cards,NAME"
};
BOOST_DESCRIBE_STRUCT(Rank, (),
                      (name, points_required, can_lose_points, allow_share, badge_level, reward))

/// The ladder of every content version.
class RanksModel : public CMSTableModel<Rank, "Ranks"> {
public:
    struct KeyReward {
        std::string card;
        std::int32_t rank = 0;
    };

    /// Null when the ladder has no such rank.
    const Rank* getRank(std::int32_t number, std::string_view version) {
        return get(std::to_string(number), version);
    }
    /// The number of the rank that is rewarded with the card, or 0.
    std::int32_t getRankForCard(std::string_view card, std::string_view version);
    /// The card for which one climbs.
    std::optional<KeyReward> findKeyReward(std::string_view version);
};

/// How a rank is written: "?" for none.
struct RankDisplayStrategy {
    static std::string getText(std::int32_t rank) { return rank == 0 ? "?" : std::to_string(rank); }
};

}  // namespace quill
