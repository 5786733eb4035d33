/*
 * Checks the model that holds the running match: its events, pieces, players, hands and the
 * context of a turn that is under way. Most tests create a MatchClient, which brings a match with
 * it, change it through play() or the model's own methods, and read the result from the model and
 * the state behind it. The last test runs two clients side by side to show that they share
 * nothing.
 */
#include <gmock/gmock.h>

#include "client/core/match/MatchMemory.h"
#include "rules/play/effects/CombatActionModel.h"
#include "rules/play/orders/LoadSupportContext.h"
#include "rules/state/actions/SpellAction.h"
#include "rules/state/cards/PlayerSpells.h"
#include "rules/state/match/MatchEvent.h"
#include "rules/state/match/ModifySpellModel.h"
#include "rules/state/match/SpellEvent.h"
#include "rules/state/match/TurnEvent.h"
#include "tests/support/Match.h"

namespace quill {
namespace {

using testing::ElementsAre;

TEST(MatchModel, TellsOfANewMatchInOrder) {
    test::MatchClient client;
    std::vector<std::string> heard;
    for (const auto& event : {TurnEvent::NEW_TURN, MatchEvent::RESET, MatchEvent::NEW_MATCH_LOADED,
                              MatchEvent::MATCH_UPDATED}) {
        // The name is copied into the listener because the loop variable is gone by the time the
        // event is heard.
        client.listen(event, [&, name = std::string(event.name)] { heard.push_back(name); });
    }
    // Stands apart from the loop because this event hands its listener a JSON object.
    client.listen(LOAD_SUPPORT_CONTEXT, [&](const json::object&) { heard.push_back("context"); });
    // Each match gets its own id of 32 characters. Whoever starts something slow can remember it
    // and ask validateAsync() later whether that match is still the current one.
    const std::string guid = client.match().guid();
    EXPECT_EQ(guid.size(), 32u);
    client.get<MatchMemory>().notes().isQuestComplete = true;

    client.play(test::matchState(), test::matchRecord(), std::make_shared<json::object>());
    // The turn and the context are announced before the reset, and the views hear of the new match
    // after it. Listeners rely on this order, so an added event needs its place here.
    EXPECT_THAT(heard,
                ElementsAre("TurnEvent.NEW_TURN", "context", "MatchEvent.RESET",
                            "MatchEvent.NEW_MATCH_LOADED", "MatchEvent.CURRENT_MATCH_UPDATED"));
    EXPECT_FALSE(client.match().validateAsync(guid));
    EXPECT_TRUE(client.match().validateAsync(client.match().guid()));
    // The notes belong to one match and are emptied when the next one is loaded.
    EXPECT_FALSE(client.get<MatchMemory>().notes().isQuestComplete);

    heard.clear();
    auto other = test::matchRecord();
    // The record now belongs to "m2" while the state keeps its old id, so the event that tells of
    // an update does not follow.
    other["_id"] = "m2";
    client.play(test::matchState(), other);
    EXPECT_EQ(heard.back(), "MatchEvent.NEW_MATCH_LOADED") << "the state is another match's";

    client.match().clear();
    // After clear() even the current id is refused, so late answers find no match to change.
    EXPECT_FALSE(client.match().validateAsync(client.match().guid()));
    EXPECT_FALSE(client.match().matchData());
    EXPECT_TRUE(client.match().getCombatObjects().empty());
}

TEST(MatchModel, FindsPiecesThatHaveLeftTheBoard) {
    test::MatchClient client;
    MatchModel& match = client.match();
    const Piece castle = match.getBuildings()[0];
    const Piece archer = client.unit("archer", "ann", 14, 12);
    client.get<ChangeCombatObjects>().removeInstance(archer);
    client.get<ChangeCombatObjects>().removeInstance(castle);
    for (const Piece& gone : {archer, castle}) {
        // A removed piece is no longer on the board, but the plain lookup still finds it by its
        // id. Code that needs a piece in play has to use getExistingCombatObject().
        EXPECT_EQ(match.getExistingCombatObject(gone->id()), nullptr);
        EXPECT_EQ(match.getCombatObject(gone->id()), gone);
    }
    EXPECT_EQ(match.getUnit(archer->id()), archer);
    // The id is known, but it belongs to a unit, so the lookup for buildings gives null.
    EXPECT_EQ(match.getBuilding(archer->id()), nullptr);

    SpellAction action;
    action.originalTarget = castle;
    // The action remembers the castle itself and returns it for its id "1", although it has left
    // the board. Any other id is looked up in the match: "2" is the remaining castle, which has
    // moved to index 0.
    EXPECT_EQ(match.getTargetFromAction(&action, "1"), castle);
    EXPECT_EQ(match.getTargetFromAction(&action, "2"), match.getBuildings()[0]);
    EXPECT_EQ(match.getTargetFromAction(&action, ""), nullptr);

    match.clear();
    EXPECT_EQ(match.getCombatObject(archer->id()), nullptr) << "a match that is over has no pieces";
}

TEST(MatchModel, KnowsThePlayers) {
    test::MatchClient client;
    MatchModel& match = client.match();
    const struct {
        const char* user;
        int side;
        const char* opponent;
        const char* color;
        int gold;
    } rows[] = {
        {"ann", 1, "ben", "blue", 5}, {"ben", 2, "ann", "red", 2}, {"npc", 2, "", "npc", 0}};
    for (const auto& row : rows) {
        SCOPED_TRACE(row.user);
        EXPECT_EQ(match.getPlayerSide(row.user), row.side);
        EXPECT_EQ(match.getCurrentOpponent(row.user), row.opponent);
        EXPECT_EQ(match.getOwnerColor(row.user), row.color);
        EXPECT_EQ(match.getGoldAmount(row.user), row.gold);
        EXPECT_EQ(match.getCastleNameOrNeutral(row.user), "neutral");
    }
    EXPECT_EQ(match.current()->getOpponent("npc"), "ann");
    EXPECT_EQ(match.current()->oppName(), "The Enemy");

    // An empty turn in the state makes the model fall back on the record's. Setting the turn
    // writes both, so the two agree again.
    client.state().turn = "";
    match.current()->turn = "ben";
    EXPECT_EQ(match.currentTurn(), "ben");
    match.setCurrentTurn("ann");
    EXPECT_EQ(client.state().turn + match.current()->turn, "annann");
}

TEST(MatchModel, AddsAndRemovesCards) {
    test::MatchClient client;
    MatchModel& match = client.match();
    int updates = 0;
    client.listen(SpellEvent::LIST_UPDATED, [&] { ++updates; });
    const HandCard added = match.addSpell("ann", "priest", {});
    // A new card goes to the front of the hand.
    EXPECT_EQ(match.getSpells("ann").front(), added);
    match.removeSpell("ann", added, false);
    EXPECT_EQ(match.getSpells("ann").size(), 3u);
    EXPECT_EQ(client.state().getSpellHandCount("ann"), 3);
    // Nothing is known of this player's cards, so no card is returned, but the count in the state
    // still rises to 1.
    EXPECT_FALSE(match.addSpell("zoe", ""));
    EXPECT_EQ(client.state().getSpellHandCount("zoe"), 1);
    // Three changes were made above, but only two of them sent the event.
    EXPECT_EQ(updates, 2);
    // With true as the second argument an unknown player is an error; without it the answer is an
    // empty list.
    EXPECT_THROW(match.getSpells("zoe", true), std::runtime_error);
    EXPECT_TRUE(match.getSpells("zoe").empty());
}

TEST(MatchModel, TakesOverStartingPicksOnce) {
    test::MatchClient client;
    auto state = test::matchState();
    state["startingPicks"] = test::readObject(R"({"ann": ["archer"], "ben": ["magpie"]})");
    client.play(state);
    MatchModel& match = client.match();
    // Builds the hand that a server message would carry, with a single card.
    const auto hand = [](const char* user, const char* card) {
        return json::object{{"owner", user},
                            {"cardHandWithData", {json::object{{"id", 1}, {"name", card}}}}};
    };
    const json::object deck = {{"owner", "ann"}, {"spells", {"priest"}}};
    match.playerPickedStart({{"forUser", "ann"}, {"spellHand", hand("ann", "griffon")}}, &deck);
    EXPECT_EQ(match.getSpells("ann")[0]->name, "griffon");
    // The picks are used up by the first message. That is why the second one, with "lancer",
    // changes neither the hand nor the deck.
    EXPECT_FALSE(match.getStartingPicks("ann"));
    match.playerPickedStart({{"forUser", "ann"}, {"spellHand", hand("ann", "lancer")}}, nullptr);
    EXPECT_EQ(match.getSpells("ann")[0]->name, "griffon");
    EXPECT_EQ(client.state().getDeckCount("ann"), 1);

    // For the opponent only the number of cards is known, so the count is set while the hand
    // itself stays null.
    match.opponentPickedStart({{"forUser", "ben"}, {"handCount", 5}}, nullptr, nullptr);
    EXPECT_EQ(client.state().getSpellHandCount("ben"), 5);
    EXPECT_FALSE(match.getPlayerSpells("ben"));
}

TEST(LoadSupportContext, RestoresATurnThatIsUnderWay) {
    test::MatchClient client;
    // Started before play(), so that it is already listening when the context of the match is
    // announced.
    auto& turn = client.start<LoadSupportContext>();
    client.play(test::matchState(), test::matchRecord(),
                std::make_shared<json::object>(test::readObject(R"({
                    "moveCount": {"7": 1}, "actionCount": {"7": 2}, "prevTargets": {"7": [2, "2"]},
                    "replacementPt": {"x": 14, "y": 11}, "unitsDiedForPlayer": 2})")));
    // The saved form shows what loading made of the input: the number 2 among the targets has
    // become text, and the damage missing from the input is written as 0.
    EXPECT_EQ(
        platform::writeJson(turn.save()),
        R"({"moveCount":{"7":1},"actionCount":{"7":2},"prevTargets":{"7":["2","2"]},)"
        R"("replacementPt":{"x":14,"y":11},"unitsDiedForPlayer":2,"previousAttackDamage":0})");
    const auto& actions = client.get<CombatActionModel>();
    const auto& cards = client.get<ModifySpellModel>();
    // One move and two actions give 1 * 10 + 2 = 12.
    EXPECT_EQ(actions.getMovedCount("7") * 10 + actions.getActionCount("7"), 12);
    EXPECT_TRUE(actions.hasAttackedTarget("7", "2"));
    EXPECT_EQ(cards.getReplacementPoint("ann"), (Tile{14, 11}));
    EXPECT_FALSE(cards.getHasReplacementPoint("ben"));
    EXPECT_EQ(cards.getDeathCountForCurrentPlayer(), 2);
    // A new turn clears the restored counts, so they apply only to the turn in which the match was
    // loaded.
    client.send(TurnEvent::NEW_TURN);
    EXPECT_EQ(actions.getActionCount("7"), 0);
}

// The whole match hangs from its injector: two clients in one process know nothing of each other.
TEST(MatchModel, LivesTwiceInOneProcess) {
    test::MatchClient ann;
    test::MatchClient ben(test::gameContent(), "ben");
    ann.unit("archer", "ann", 14, 12);
    EXPECT_EQ(ben.match().getUnits().size(), 0u);
    EXPECT_NE(ann.match().guid(), "");
    // Carries Ann's saved state over to Ben. Both then write the same JSON, archer included, but
    // each client has built its own piece objects, so the pointers differ.
    ben.play(ann.state().save());
    EXPECT_EQ(platform::writeJson(ben.state().save()), platform::writeJson(ann.state().save()));
    EXPECT_NE(ben.match().getUnits()[0], ann.match().getUnits()[0]);
}

}  // namespace
}  // namespace quill
