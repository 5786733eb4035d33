#include "server/content/Chance.h"

#include "rules/state/match/MatchData.h"
#include "rules/state/pieces/ICombatObjectInstance.h"

namespace server {

namespace {

// A piece may be drawn several times in a turn, and so may those that come during it.
constexpr int ROUNDS = 4;
constexpr std::int32_t PIECES_TO_COME = 20;
constexpr int PLACES = 30;
constexpr std::size_t LARGEST_HAND = 9;

}  // namespace

wire::TurnChance dealLists(const quill::MatchData& state, platform::Random& random) {
    wire::TurnChance lists;
    std::vector<std::string> ids;
    for (const auto* pieces : {&state.getUnits(), &state.getBuildings()}) {
        for (const quill::Piece& piece : *pieces) {
            if (piece->isDead()) continue;
            ids.push_back(piece->id());
            if (!piece->isBuilding()) lists.randomTargets.push_back(piece->id());
        }
    }
    shuffle(lists.randomTargets, random);
    for (std::int32_t next = 1; next <= PIECES_TO_COME; ++next) {
        ids.push_back(std::to_string(state.summonId + next));
    }
    std::vector<std::string_view> drawn(ids.begin(), ids.end());
    lists.randomEnemyList.reserve(ROUNDS * drawn.size());
    for (int round = 0; round < ROUNDS; ++round) {
        shuffle(drawn, random);
        lists.randomEnemyList.insert(lists.randomEnemyList.end(), drawn.begin(), drawn.end());
    }
    for (int place = 0; place < PLACES; ++place) {
        lists.randomCardList.push_back(1 + static_cast<std::int32_t>(random.below(LARGEST_HAND)));
    }
    return lists;
}

}  // namespace server
