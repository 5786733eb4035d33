#include <gtest/gtest.h>

#include "platform/data/Json.h"
#include "server/matches/MatchStore.h"
#include "server/storage/Database.h"

namespace server {
namespace {

TEST(MatchStoreTest, KeepsTheMatchesThatSomebodyIsOfferedAgain) {
    Database database({});
    MatchStore store(database);
    const auto play = [&](const std::string& id, const char* player, const char* opponent) {
        store.add(id, player, opponent, {});
        store.append(id, 0, {{"kind", "begin"}});
        store.append(id, 1, {{"kind", "action"}, {"action", {{"type", "endTurn"}}}});
        store.finish(id, player);
    };
    const auto playOthers = [&](const char* player) {
        for (int i = 0; i < MatchStore::MOST_FINISHED; ++i) {
            play(player + std::to_string(i), player, "");
        }
    };
    play("with the computer", "ann", "");
    play("with ben", "ann", "ben");
    playOthers("ann");
    EXPECT_EQ(store.finished("ann").size(), std::size_t(MatchStore::MOST_FINISHED));
    EXPECT_EQ(store.finished("ann").front(), "ann29");
    EXPECT_FALSE(store.find("with the computer"));

    ASSERT_TRUE(store.find("with ben")) << "he hasn't played since";
    EXPECT_EQ(store.find("with ben")->events.size(), 2u);
    EXPECT_EQ(store.outline("with ben").second, 2);
    playOthers("ben");
    EXPECT_FALSE(store.find("with ben"));
}

}  // namespace
}  // namespace server
