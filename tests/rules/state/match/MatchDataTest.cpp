/*
 * Tests how the state of a match is read from JSON, brought up to date and written back. Tests
 * load the sample match, often filled up by fullState, change it and look at the result, in places
 * as text so that order counts too. Lists of chance are kept by turn, pieces that leave can still
 * be found by id, and malformed input has to load without an error. MatchDataDtoBuilder is tested
 * on the JSON alone.
 */
#include <gmock/gmock.h>

#include "rules/state/match/MatchDataDtoBuilder.h"
#include "rules/state/pieces/EffectInstance.h"
#include "tests/support/Rules.h"

namespace quill {
namespace {

using test::readObject;
using testing::ElementsAre;
using testing::IsEmpty;

MatchData loaded(const json::object& data) {
    MatchData state;
    state.load(data);
    return state;
}

// Something in every list and map.
json::object fullState() {
    json::object state = test::matchState();
    // Each key replaces the sample's whole entry of that name. Ids and targets come both as
    // numbers and as text, since either has to be read.
    for (auto& [key, value] : readObject(R"({
        "player1_castle": "frost", "player1_draw": 130, "player2_noDeck": 1, "turnExpiresIn": 9,
        "v2BeginGameRequired": true,
        "units": [
            {"_id": "101", "name": "archer", "owner": "ben", "originalOwner": "ann",
             "revertOwner": "ann", "x": 14, "y": 11, "health": 2, "armor": 1, "facing": -1,
             "isFoil": 1, "effects": [
                {"name": "fog", "effect": "stealth2", "value": 1, "duration": 9998, "stack": 2,
                 "charges": -1},
                {"name": "keg", "effect": "castOnDeath", "value": "keg_burst"}]},
            {"_id": 7, "name": "squire", "owner": "npc", "x": 15, "y": 10, "health": 0}],
        "startingPicks": {"ben": ["magpie", "deckhand"], "ann": ["archer"]},
        "specialCards": {"dragons": ["b", "a"], "birds": []},
        "handCount": {"ben": 3, "zoe": 2},
        "actionOrdinals": {"ben": 4, "ann": 11},
        "sacrificeRecord": {"ben": [2, 1]},
        "userInfo": {"ben": {"deckId": "d2", "deckRank": 7}},
        "randomTargets": [7, "9"], "randomEnemyList": [104, 1], "randomCardList": [3, 1]})")) {
        state[key] = value;
    }
    // The mods cover a number, a flag and texts; NaN is one of the texts and must not turn into a
    // number.
    state["spellHand"]
        .as_array()[0]
        .as_object()["cardHandWithData"]
        .as_array()[0]
        .as_object()["mods"] = {
        {"reduce_cost", 2}, {"rebound", true}, {"forbid_target", "16.5,12.5"}, {"x", "NaN"}};
    return state;
}

TEST(MatchData, ReadsBackWhatItWrites) {
    const MatchData state = loaded(fullState());
    // Writing, reading and writing again has to give the same text. That alone would miss what the
    // first reading drops, so the input is compared key by key as well.
    const std::string written = platform::writeJson(state.save());
    EXPECT_EQ(platform::writeJson(loaded(readObject(written)).save()), written);

    // Nothing got lost, and everything kept its order.
    const json::object saved = state.save();
    for (const auto& [key, value] : fullState()) {
        ASSERT_TRUE(saved.contains(key)) << key;
        // Lists and objects are compared by kind only, because their entries may be written in
        // another form, such as an effect's value under stringValue. Plain values are compared as
        // text, with 1 taken as true, since flags such as player2_noDeck come back as true.
        if (value.is_structured()) {
            EXPECT_EQ(saved.at(key).is_array(), value.is_array()) << key;
        } else {
            EXPECT_EQ(toPlainText(saved.at(key)),
                      toPlainText(value == json::value(1) ? true : value))
                << key;
        }
    }
    EXPECT_EQ(platform::writeJson(saved.at("startingPicks")),
              R"({"ben":["magpie","deckhand"],"ann":["archer"]})");
    const json::value& archer = saved.at("units").at(0);
    EXPECT_EQ(archer.at("facing"), -1);
    EXPECT_EQ(archer.at("revertOwner"), "ann");
    EXPECT_EQ(archer.at("effects").at(1).at("stringValue"), "keg_burst");
    EXPECT_EQ(archer.at("effects").at(0).at("charges"), -1);
    const json::value& card = saved.at("spellHand").at(0).at("cardHandWithData").at(0);
    EXPECT_EQ(platform::writeJson(card.at("mods")),
              R"({"reduce_cost":2,"rebound":1,"forbid_target":"16.5,12.5","x":"NaN"})");
}

TEST(MatchData, TakesTheBoardOfANewerState) {
    MatchData state = loaded(fullState());
    const std::string before = platform::writeJson(state.save());
    state.update(fullState());
    EXPECT_EQ(platform::writeJson(state.save()), before);

    // An update without buildings is ignored. One with them replaces the board, and what it leaves
    // out either falls to 0, as player1_maxGold does, or is kept, as the map and the ordinals are.
    // Its random cards are filed under its own turn 4, and those of turn 3 remain.
    state.update({{"turnCount", 9}});
    EXPECT_EQ(state.turnCount, 3) << "no board, no newer state";
    state.update({{"buildings", json::array()}, {"turnCount", 4}, {"randomCardList", {2}}});
    EXPECT_THAT(state.getBuildings(), IsEmpty());
    EXPECT_EQ(state.player1_maxGold, 0);
    EXPECT_EQ(state.map, "new_grasslands");
    EXPECT_EQ(state.getActionOrdinal("ann"), 11);
    EXPECT_THAT(state.getRandomCardList(4), ElementsAre(2));
    EXPECT_THAT(state.getRandomCardList(3), ElementsAre(3, 1));
}

TEST(MatchData, KeepsChanceByTurn) {
    MatchData state = loaded(fullState());
    EXPECT_THAT(state.getRandomTargets(), ElementsAre("7", "9"));
    // The list is handed out by reference, so what a caller takes out is used up for that turn.
    state.getRandomTargets().erase(state.getRandomTargets().begin());
    EXPECT_THAT(state.getRandomTargets(), ElementsAre("9"));
    EXPECT_THAT(state.getRandomEnemyList(3), ElementsAre("104", "1"));
    state.turnCount = 4;
    EXPECT_THAT(state.getRandomTargets(), IsEmpty());
    // What is filed under turn -1 outlives a load, while the cards of turn 3 are dropped.
    state.loadRandomCardList(json::array{1}, -1);
    EXPECT_THAT(state.getRandomCardList(-1), ElementsAre(1));
    state.load(test::matchState());
    EXPECT_THAT(state.getRandomCardList(3), IsEmpty());
    EXPECT_THAT(state.getRandomCardList(-1), ElementsAre(1));
}

TEST(MatchData, RemembersPiecesThatHaveLeft) {
    MatchData state = loaded(fullState());
    const Piece archer = state.getUnits()[0];
    // The piece comes straight from the list that loses it. Removing it a second time must change
    // nothing: one unit and one ghost remain.
    state.removeUnit(state.getUnits()[0]);
    EXPECT_EQ(state.getCombatObjectOrGhost("101"), archer);
    state.removeUnit(archer);
    EXPECT_EQ(state.getUnits().size(), 1u);
    EXPECT_FALSE(state.objectExists(archer));
    EXPECT_EQ(state.save().at("ghostUnits").as_array().size(), 1u);
    EXPECT_EQ(loaded(state.save()).getCombatObjectOrGhost("101")->name(), "archer");
    const auto heir = std::make_shared<UnitInstance>();
    heir->setId("101");
    // A unit on the board goes before a ghost with the same id.
    state.addUnit(heir);
    EXPECT_EQ(state.getCombatObjectOrGhost("101"), heir);
    EXPECT_FALSE(state.getCombatObjectOrGhost("102"));
}

TEST(MatchData, CountsHandsThatItDoesntHold) {
    MatchData state = loaded(fullState());
    // The number given for Ben is 3, but the one card he holds counts; once his hand is null, the
    // 3 applies. Zoe has only a number, 2 + 1 = 3.
    EXPECT_EQ(state.getSpellHandCount("ben"), 1) << "the hand itself counts before the number";
    state.incrementHandCount("zoe");
    EXPECT_EQ(state.getSpellHandCount("zoe"), 3);
    state.updateHand("ben", nullptr);
    EXPECT_EQ(state.getSpellHandCount("ben"), 3);
    EXPECT_EQ(state.getDeckCount("ann"), 2);
    EXPECT_EQ(state.getDeckCount("zoe"), 0);
    EXPECT_EQ(state.getDeckRank("ben"), 7);
    EXPECT_EQ(state.getDeckRank("ann"), -1);
    state.turnCount = 5;
    // Two sacrifices in turn 5 leave a single 5.
    state.trackSacrifice("ann");
    state.trackSacrifice("ann");
    EXPECT_EQ(platform::writeJson(state.save().at("sacrificeRecord")),
              R"({"ben":[2,1],"ann":[5]})");
}

TEST(MatchData, TellsWhatBothClientsMustAgreeOn) {
    json::object data = fullState();
    auto& hands = data["spellHand"].as_array();
    std::swap(hands[0], hands[1]);
    // Pieces are told by id, tile, name, owner and health. The archer's armour and effects are
    // left out, and the npc's squire with 0 health does not appear.
    EXPECT_EQ(platform::writeJson(loaded(data).getRemoteValidationState()),
              R"([[["101",14,11,"archer","ben",2]],)"
              R"([["1",12,12,"castle","ann",25],["2",20,12,"castle","ben",25]],)"
              R"([[[6,"archer"],[5,"squire"],[4,"archer"],[4,"deckhand"]]]])");
}

TEST(MatchDataDtoBuilder, ReplacesOwnersByTheirCodesAndBack) {
    json::object data = fullState();
    MatchDataDtoBuilder::compress(data);
    EXPECT_EQ(data["buildings"].at(0).at("owner"), "1");
    EXPECT_EQ(data["units"].at(1).at("owner"), "npc");
    EXPECT_EQ(data["units"].at(0).at("revertOwner"), "ann");
    // A code may also be a number. Decoding works only once: run on names instead of codes, it
    // leaves null as the owner.
    data["buildings"].at(1).as_object()["owner"] = 2;
    MatchDataDtoBuilder::uncompress(data);
    EXPECT_EQ(data, fullState());
    MatchDataDtoBuilder::uncompress(data);
    EXPECT_TRUE(data["resources"].at(0).at("owner").is_null());
}

TEST(MatchData, SurvivesNonsense) {
    // Entries of the wrong kind are passed over: one of the five units remains, buildings given as
    // an object yield none, and a count that is no number reads as 0.
    const MatchData state =
        loaded(readObject(R"({"units": [null, 5, {}, [], {"_id": 3, "effects": 7}],
        "buildings": {"a": 1}, "spellHand": [{"cardHandWithData": [null, "x"]}], "turnCount": "x",
        "startingPicks": [], "specialCards": {"a": 3}, "userInfo": {"ann": 4}, "map": {"a": 1}})"));
    EXPECT_EQ(state.getUnits().size(), 1u);
    EXPECT_THAT(state.getBuildings(), IsEmpty());
    EXPECT_EQ(state.turnCount, 0);
}

}  // namespace
}  // namespace quill
