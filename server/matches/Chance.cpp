/*
 * Draws in advance the random choices that a turn may need, as lists that writeTo puts into a
 * message. Dead pieces are left out of them.
 */
#include "server/matches/Chance.h"

#include "core/game/gameplay/map_objects/ICombatObjectInstance.h"
#include "core/game/match/JsonLists.h"
#include "core/game/match/MatchData.h"
#include "platform/data/Json.h"

namespace server {

namespace {

// A piece may be drawn several times in a turn, and so may those that come during it.
constexpr int ROUNDS = 4;
constexpr std::int32_t PIECES_TO_COME = 20;
constexpr int PLACES = 30;
constexpr std::size_t LARGEST_HAND = 9;

}  // namespace

TurnLists dealLists(const client::MatchData& state, platform::Random& random) {
    TurnLists lists;
    std::vector<std::string> ids;
    for (const auto* pieces : {&state.getUnits(), &state.getBuildings()}) {
        for (const client::Piece& piece : *pieces) {
            if (piece->isDead()) continue;
            ids.push_back(piece->id());
            // Buildings can be drawn as enemies, but not as targets.
            if (!piece->isBuilding()) lists.targets.push_back(piece->id());
        }
    }
    shuffle(lists.targets, random);
    for (std::int32_t next = 1; next <= PIECES_TO_COME; ++next) {
        // Pieces that come during the turn are expected to get the next numbers: with a summonId
        // of 7, these are 8 to 27.
        ids.push_back(std::to_string(state.summonId + next));
    }
    std::vector<std::string_view> drawn(ids.begin(), ids.end());
    lists.enemies.reserve(ROUNDS * drawn.size());
    for (int round = 0; round < ROUNDS; ++round) {
        shuffle(drawn, random);
        // Each round has every id once, in a new order. Ten living pieces and 20 to come make 4 *
        // 30 = 120 entries.
        lists.enemies.insert(lists.enemies.end(), drawn.begin(), drawn.end());
    }
    for (int place = 0; place < PLACES; ++place) {
        // Places in a hand count from 1.
        lists.cards.push_back(1 + static_cast<std::int32_t>(random.below(LARGEST_HAND)));
    }
    return lists;
}

void TurnLists::writeTo(json::object& message) const {
    message["randomTargets"] = client::writeList(targets);
    message["randomEnemyList"] = client::writeList(enemies);
    message["randomCardList"] = client::writeList(cards);
}

}  // namespace server
