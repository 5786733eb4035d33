/*
 * Checks the bookkeeping of cards: the hand, the deck, the counts shown for each player and the
 * notes kept for one turn. A hand lists its newest card first, and its ordinals count up from the
 * oldest, which is what most lookups here rely on. The last test follows the player's identity
 * into a replay. Several expectations pack two numbers into one, such as 73 for id 7 and ordinal
 * 3.
 */
#include <gmock/gmock.h>

#include "client/core/board/FlipPlayerPositionStrategy.h"
#include "client/core/match/SpellCounts.h"
#include "rules/state/cards/PlayerDeck.h"
#include "rules/state/cards/PlayerSpells.h"
#include "rules/state/match/CurrentPlayer.h"
#include "rules/state/match/ModifySpellModel.h"
#include "rules/state/match/PlayerSpellsModel.h"
#include "tests/support/Match.h"

namespace quill {
namespace {

TEST(PlayerSpells, NumbersItsCards) {
    PlayerSpells hand;
    EXPECT_EQ(hand.addCardToHand("first")->ordinal, 0);
    // Loading replaces the card added before. Three cards get the ordinals 2, 1 and 0 from the
    // front, and idCounter 6 makes 7 the next id.
    hand.load(test::readObject(R"({"owner": "ann", "idCounter": 6, "noDraw": "yes",
        "cardHandWithData": [{"id": 6, "name": "a"}, {"id": 5, "name": "b", "mods": null},
                             {"id": 4, "name": "a", "mods": {"reduce_cost": 2}}]})"));
    EXPECT_TRUE(hand.noDraw);
    EXPECT_EQ(hand.getList()[0]->ordinal, 2);
    EXPECT_EQ(hand.getList()[2]->ordinal, 0);

    PlayerSpell::Mods mods;
    mods["gain_attack"] = "1";
    const HandCard added = hand.addCardToHand("c", mods);
    // The card keeps its own copy of the mods, so it still has 1 after this change.
    mods["gain_attack"] = "5";
    EXPECT_EQ(hand.getList()[0], added);
    EXPECT_EQ(added->id * 10 + added->ordinal, 73);
    EXPECT_EQ(added->mod("gain_attack"), 1);
    hand.remove(added);
    // Removing a card that has already gone changes nothing. The hand is back to three cards, so
    // the next one gets ordinal 3 again, but not the old id 7.
    hand.remove(added);
    EXPECT_EQ(hand.addCardToHand("d")->ordinal, 3);

    // A matching ordinal wins over the name: 0 finds the card with id 4, although it is called
    // "a". With -1 the name decides, and of two equal names the one nearer the front is found.
    EXPECT_EQ(hand.findByOrdinalOrName(0, "b")->id, 4);
    EXPECT_EQ(hand.findByOrdinalOrName(-1, "a")->id, 6);
    EXPECT_FALSE(hand.findByOrdinalOrName(-1, "x"));
    EXPECT_EQ(hand.findByCardId(5)->name, "b");
    EXPECT_FALSE(hand.findByCardId(7));
}

TEST(PlayerDeck, GivesItsTopCard) {
    PlayerDeck deck;
    deck.load(test::readObject(R"({"spells": ["a", "b"]})"));
    // Each call removes the card it returns, and an empty deck gives an empty name.
    for (const char* card : {"a", "b", ""}) EXPECT_EQ(deck.flush(), card);
}

TEST(SpellsInHandCountStrategy, GuessesWhatIsStillToCome) {
    test::MatchClient client;
    const auto hand = [&](const char* who) {
        return client.get<SpellsInHandCountStrategy>().get(who);
    };
    const auto deck = [&](const char* who) {
        return client.get<SpellsInDeckCountStrategy>().get(who);
    };
    EXPECT_EQ(hand("ann") * 10 + deck("ann"), 32);
    EXPECT_EQ(hand("ben") * 10 + deck("ben"), 11);
    EXPECT_EQ(hand("matchmaking"), 5);
    EXPECT_EQ(client.get<PlayerSpellsModel>().getPlayerSpells().size(), 3u);
    // This state brings no hands or decks, so Ann's numbers are estimates: 5 * 100 + 40 = 540.
    // Ben's come out as zero.
    client.play({{"_id", "m1"}});
    EXPECT_EQ(hand("ann") * 100 + deck("ann"), 540);
    EXPECT_EQ(hand("ben") + deck("ben"), 0);
    // Without a match there is nothing to estimate, and "matchmaking" drops from 5 to 0 as well.
    client.match().clear();
    EXPECT_EQ(hand("ann") + deck("ann") + hand("matchmaking"), 0);
}

TEST(ModifySpellModel, CountsThisTurnsDeadThatCostGold) {
    test::MatchClient client(R"({
        "Spell": [{"name": "dear", "cost": 1}, {"name": "free"}],
        "Unit": [{"name": "dear", "spell_display": "dear"}, {"name": "free", "spell_display": "free"},
                 {"name": "bare"}], "Building": [{"name": "castle"}]})");
    auto& turn = client.get<ModifySpellModel>();
    const Piece dear = client.unit("dear", "ann", 14, 12);
    // Only the first of the four counts. The second belongs to Ben, the third has a card without a
    // cost, and the last has no card at all.
    turn.trackDeath({dear, client.unit("dear", "ben", 14, 12), client.unit("free", "ann", 14, 12),
                     client.unit("bare", "ann", 14, 12)});
    EXPECT_EQ(turn.getDeathCountForCurrentPlayer(), 1);
    turn.setReplacementTech("ann", dear);
    // The tile was noted when the replacement was set, so moving the piece afterwards does not
    // move it.
    dear->resetPosition(15, 12);
    EXPECT_EQ(turn.getReplacementPoint("ann"), (Tile{14, 12}));
    turn.turnReset();
    EXPECT_EQ(turn.getDeathCountForCurrentPlayer(), 0);
    EXPECT_FALSE(turn.getHasReplacementPoint("ann"));
}

TEST(CurrentPlayer, SitsInPlayer1sSeatInAReplay) {
    test::MatchClient client(test::gameContent(), "ben");
    const auto& player = client.get<CurrentPlayer>();
    const auto& board = client.get<FlipPlayerPositionStrategy>();
    // Until a name is saved, the player is called "You".
    EXPECT_EQ(player.id() + player.getName(), "benYou");
    EXPECT_TRUE(board.doFlip());
    client.get<Auth>().saveName("Benedict");
    // In a replay the viewer takes the first player's id and view of the board but keeps the saved
    // name.
    client.match().current()->isReplay = true;
    EXPECT_EQ(player.id() + player.getName(), "annBenedict");
    EXPECT_FALSE(board.doFlip());
}

}  // namespace
}  // namespace quill
