#include <gtest/gtest.h>

#include "rules/play/hand/DiscardCards.h"
#include "rules/play/hand/DrawCards.h"
#include "rules/play/show/DrawSound.h"
#include "rules/play/show/MatchSounds.h"
#include "rules/play/show/PlayerGameControlsEvent.h"
#include "rules/state/actions/TurnActions.h"
#include "rules/state/cards/PlayerSpells.h"
#include "tests/support/Effects.h"
#include "tests/support/Rules.h"

namespace quill {
namespace {

/// Ben holds a deckhand, and his deck begins with a magpie.
struct Table : test::Rules {
    Table() {
        // The order matters: cards are drawn from the front of this list, so the expected hands
        // below follow from it.
        const json::object deck = {{"owner", "ben"},
                                   {"spells", {"magpie", "squire", "archer", "priest", "griffon"}}};
        state().updateDeck("ben", &deck);
    }
    std::string hand() {
        std::string names;
        for (const HandCard& card : match().getSpells("ben")) names += card->name + " ";
        return names;
    }
    // Adds to the one card that Ben already holds: fillHand(7) makes a hand of eight. Zero or less
    // adds nothing.
    void fillHand(int cards) {
        while (cards-- > 0) match().addSpell("ben", "squire");
    }
};

TEST(Draw, FollowsThePointsOfThePlayer) {
    // The usual card is free and each further one costs 120 points: 250 points give three cards
    // and leave 250 - 240 = 10. A debt costs the usual card, which pays in 120: -1 becomes 119.
    // Points from an effect count before the draw, so 60 + 60 buy a second card. Of two
    // replaceDraw effects the later wins, and it replaces the first card alone without using up
    // the deck: the magpie still comes next.
    const struct {
        const char* name;
        std::int32_t points;
        const char* effects;
        const char* hand;
        std::int32_t pointsLeft;
    } rows[] = {
        {"the usual card", 0, "", "magpie deckhand ", 0},
        {"two more", 250, "", "archer squire magpie deckhand ", 10},
        {"a debt", -1, "", "deckhand ", 119},
        {"an effect gives points", 60, "drawCard 60", "squire magpie deckhand ", 0},
        {"another card in its place", 0, "replaceDraw squire replaceDraw lancer",
         "lancer deckhand ", 0},
        {"and what comes on top of it", 120, "replaceDraw lancer", "magpie lancer deckhand ", 0},
    };
    for (const auto& row : rows) {
        SCOPED_TRACE(row.name);
        Table table;
        // player2_draw holds Ben's points, so it must be set before Ann's turn ends and his draw
        // reads it.
        table.state().player2_draw = row.points;
        test::lay(table.match().getBuilding("2"), row.effects);
        table.endTurn("ann");
        EXPECT_EQ(table.hand(), row.hand);
        EXPECT_EQ(table.state().player2_draw, row.pointsLeft);
    }
    Table table;
    // Without the usual card the 120 points would still buy one, so this shows that noDraw stops
    // both the draw and the payment.
    table.match().getPlayerSpells("ben")->noDraw = true;
    table.state().player2_draw = 120;
    table.endTurn("ann");
    EXPECT_EQ(table.hand(), "deckhand ");
    EXPECT_EQ(table.state().player2_draw, 120) << "who draws nothing pays nothing";
}

TEST(Draw, FillsTheHandAndGivesNamedCardsAllTheSame) {
    Table table;
    // Eight cards leave room for two. The named lancer goes first, then the magpie from the deck,
    // and the hand stays at ten however many more were asked for.
    table.fillHand(7);
    int refused = 0;
    const platform::Lifetime life;
    table.get<FastEventBus>().listen(PlayerGameControlsEvent::ERROR, life,
                                     [&](const GameError&) { ++refused; });
    const Action source = std::make_shared<BeginTurnDrawAction>("ben");
    table.run(table.get<DrawCards>().draw("ben", source, 3, {"lancer"}));
    EXPECT_EQ(table.match().getSpells("ben").size(), 10u);
    EXPECT_TRUE(table.hand().starts_with("magpie lancer "));
    EXPECT_EQ(refused, 0) << "it isn't his client";
    // The error is meant for the player at this client. Once Ben sits here, a draw of three into
    // the full hand reports one error, not three.
    table.sit("ben");
    table.run(table.get<DrawCards>().draw("ben", source, 3));
    EXPECT_EQ(table.match().getSpells("ben").size(), 10u);
    EXPECT_EQ(refused, 1);
}

struct Sounds : MatchSounds {
    void play(std::string_view) override { ++played; }
    int played = 0;
};

TEST(DrawSound, IsHeardOnceForEachCard) {
    const auto sounds = std::make_shared<Sounds>();
    test::Rules rules(test::gameContent(),
                      [&](Injector& match) { match.mapInstance<MatchSounds>(sounds); });
    // Three plays at the same moment are spread out: the first is heard at once, the second within
    // 0.12 s, and the last when the remaining time has run.
    for (int i = 0; i < 3; ++i) rules.get<DrawSound>().play();
    EXPECT_EQ(sounds->played, 1);
    rules.tweener.advance(0.12);
    EXPECT_EQ(sounds->played, 2);
    rules.settle();
    EXPECT_EQ(sounds->played, 3);
}

TEST(Discard, StrikesTheCardsThatTheServerDrew) {
    Table table;
    table.fillHand(1);
    // The numbers count places in the hand from 1. The hand is "squire deckhand ", so 3 hits
    // nobody and 2 strikes the deckhand.
    table.state().getRandomCardList(table.state().turnCount) = {3, 2, 1};
    table.run(table.get<DiscardCards>().discardRandom("ben", 1));
    EXPECT_EQ(table.hand(), "squire ") << "the third of two cards is nobody: the next one counts";
    // Asking for two with one card left empties the hand and does no harm.
    table.run(table.get<DiscardCards>().discardRandom("ben", 2));
    EXPECT_EQ(table.hand(), "");
}

TEST(SuddenDeath, BringsALongMatchToItsEnd) {
    const struct {
        std::int32_t turn;  // that ends
        const char* hand;
        std::int32_t health;
        const char* announced;
        const char* victor;
    } rows[] = {
        {39, "magpie deckhand ", 2, "fade", ""},
        {49, "magpie deckhand ", 2, "", ""},
        {50, "squire magpie deckhand ", 0, "", "tie"},
    };
    for (const auto& row : rows) {
        SCOPED_TRACE(row.turn);
        Table table;
        std::string announced;
        const platform::Lifetime life;
        table.get<FastEventBus>().listen(
            CENTER_FLYUP, life, [&](const CenterFlyup& flyup) { announced += flyup.style; });
        table.state().turnCount = row.turn;
        // Both castles get just 2 health, so the damage after turn 50 fells them together and the
        // match is a tie. That same turn change also gives Ben a second card, while the one after
        // turn 49 is still an ordinary one.
        for (const char* castle : {"1", "2"}) table.match().getBuilding(castle)->setHealth(2);
        table.endTurn("ann");
        EXPECT_EQ(table.hand(), row.hand);
        EXPECT_EQ(table.match().getBuilding("1")->health(), row.health);
        EXPECT_EQ(announced, row.announced);
        EXPECT_EQ(table.victor(), row.victor);
    }
}

}  // namespace
}  // namespace quill
