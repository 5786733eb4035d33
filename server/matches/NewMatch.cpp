/*
 * Builds a match as it stands before the first turn. beginMatch() fills the JSON state from the
 * content tables and both players, passes it to arrangeScenario(), and returns it with the record
 * that makeRecord() derives from the same players and kind. Index 0 is the player who moves first,
 * in SIDES as in `players` and in the arrays of the state. Map, card groups and the two shuffles
 * draw from one Random in that order, so moving a draw changes what the later ones get.
 */
#include "server/matches/NewMatch.h"

#include "base/JsonLists.h"
#include "platform/data/Json.h"
#include "rules/state/match/MatchState.h"
#include "server/content/Chance.h"
#include "server/content/TableRows.h"
#include "server/matches/Scenario.h"

namespace server {

namespace {

constexpr std::size_t OFFERED = 4;                             // one row of cards on the screen
constexpr const char* BALANCE_CARD = "player_2_balance_card";  // the client knows it, too
constexpr int DRAWN_OF_A_GROUP = 60;

// Indexed by side. `side` is also the prefix of keys in the state, so "player1" gives
// "player1_color" and "player1_castle".
constexpr struct {
    const char* side;
    const char* color;
    std::int32_t castleX;
} SIDES[] = {{"player1", "blue", 12}, {"player2", "red", 20}};
constexpr std::int32_t CASTLE_Y = 12;

// The castles take the ids "1" and "2", and beginMatch() sets "summonId" to 2 to go with them.
// Without a row for the castle in the tables it has 20 health.
json::object makeCastle(const json::object& tables, std::size_t side, const Player& player) {
    const json::object* row = findRow(tables, "Building", "castle");
    return {{"_id", std::to_string(side + 1)},
            {"name", "castle"},
            {"owner", player.id},
            {"originalOwner", player.id},
            {"x", SIDES[side].castleX},
            {"y", CASTLE_Y},
            {"health", row ? quill::toWhole(platform::member(*row, "health")) : 20},
            {"armor", 0},
            {"upgrade", 0},
            {"effects", json::array()}};
}

// Empty when the content has no maps; below() isn't asked for a number out of none.
std::string pickMap(const json::object& tables, platform::Random& random) {
    const auto maps = rowsOf(tables, "Map");
    return maps.empty() ? std::string() : maps[random.below(maps.size())].text("name");
}

MatchRecord makeRecord(const std::string& id, const std::string& version, const MatchKind& kind,
                       const std::array<Player, 2>& players) {
    MatchRecord record;
    record.id = id;
    record.version = version;
    record.mainType = "realtime2";
    record.gameMode = kind.gameMode;
    record.gameState = quill::MatchState::MULLIGAN;
    record.turn = players[0].id;
    record.serverId = "game";
    record.scenario = kind.scenario;
    record.isRanked = kind.isRanked;
    record.isSealed = kind.isSealed;
    record.isSinglePlayer = players[0].isComputer || players[1].isComputer;
    // Kept only where a computer plays: a match between two people isn't marked, even if `kind`
    // says so.
    record.isFromMatchmaking = record.isSinglePlayer && kind.isFromMatchmaking;
    record.hasClock = kind.hasClock;
    record.wishId = kind.wishId;
    for (const Player& player : players) record.seat(player);
    return record;
}

}  // namespace

// Each draw is from the full group, so a card can come up repeatedly and a group of 3 still fills
// `count` places. An empty group gets an empty list.
json::object drawGroups(const json::object& tables, int count, platform::Random& random) {
    json::object groups;
    for (const quill::Received& row : rowsOf(tables, "CardGroup")) {
        const auto names = row.texts("cards");
        json::array drawn;
        for (int i = 0; i < count && !names.empty(); ++i) {
            drawn.emplace_back(names[random.below(names.size())]);
        }
        groups[row.text("name")] = std::move(drawn);
    }
    return groups;
}

void addBalanceCard(const json::object& tables, json::array& hand) {
    if (!findRow(tables, "Spell", BALANCE_CARD)) return;
    // The id is worked out before the card goes in: a hand of 4 gives it 5, though it then stands
    // first. That is unique as long as the others are numbered from 1 without gaps.
    hand.insert(hand.begin(), json::object{{"id", hand.size() + 1}, {"name", BALANCE_CARD}});
}

BeginState beginMatch(const std::string& id, const std::string& version, const json::object& tables,
                      const MatchKind& kind, const std::array<Player, 2>& players,
                      platform::Random& random) {
    json::object state = {{"_id", id},
                          {"side1", players[0].id},
                          {"side2", players[1].id},
                          {"turn", players[0].id},
                          {"turnCount", 0},
                          {"map", pickMap(tables, random)},
                          {"summonId", 2},
                          {"v2BeginGameRequired", true},
                          {"specialCards", drawGroups(tables, DRAWN_OF_A_GROUP, random)},
                          {"startingPicks", json::object()}};
    json::array buildings, purses, hands, decks;
    json::object users;
    for (std::size_t side = 0; side < 2; ++side) {
        const Player& player = players[side];
        const std::string prefix = SIDES[side].side;
        state[prefix + "_color"] = SIDES[side].color;
        state[prefix + "_castle"] = player.castle;
        state[prefix + "_draw"] = 0;
        state[prefix + "_maxGold"] = 0;
        // A copy, since the shuffle must not touch the player's own list.
        std::vector<std::string> cards = player.cards;
        shuffle(cards, random);
        // Splits the shuffled cards: of 30, the first 4 are offered and 26 stay in the deck. With
        // only 3, all are offered and the deck is empty. `cards` must not change from here on, or
        // the iterator is lost.
        const auto offer = cards.begin() + std::min(OFFERED, cards.size());
        // Keyed by player id, like "userInfo" below, so the two ids have to differ. The object
        // itself was put into the state above.
        state["startingPicks"].get_object()[player.id] = json::array(cards.begin(), offer);
        decks.push_back({{"owner", player.id}, {"spells", json::array(offer, cards.end())}});
        hands.push_back(
            {{"owner", player.id}, {"idCounter", 0}, {"cardHandWithData", json::array()}});
        purses.push_back({{"owner", player.id}, {"amount", 0}, {"treasure", 0}});
        buildings.push_back(makeCastle(tables, side, player));
        users[player.id] = {{"deckId", player.deckId}, {"deckRank", 0}};
    }
    state["units"] = json::array();
    state["buildings"] = std::move(buildings);
    state["resources"] = std::move(purses);
    state["spellHand"] = std::move(hands);
    state["spellList"] = std::move(decks);
    state["userInfo"] = std::move(users);
    // Comes last, so that the scenario finds units, buildings, hands and decks already in place.
    arrangeScenario(tables, kind.scenario, state);
    return {makeRecord(id, version, kind, players), std::move(state)};
}

}  // namespace server
