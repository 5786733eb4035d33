/*
 * Plays single cards whose components are written in the test and checks what their handlers do to
 * hands, points and the board. Casting puts a card into the hand, plays it and lets the match
 * settle before the checks. Hands are compared as names, the newest first; Ann starts with archer
 * squire archer and Ben with one card.
 */
#include <gtest/gtest.h>

#include "rules/play/show/PlayerGameControlsEvent.h"
#include "rules/play/targets/SpellTargetStrategy.h"
#include "rules/play/triggers/EffectsManager.h"
#include "tests/rules/play/casting/Casting.h"

namespace {

using namespace quill;
using test::Casting;

TEST(DrawCardSpell, BuysCardsWithPoints) {
    // A card costs 120 points, and the rest is kept. From 50 points, 120 more make 170, which buys
    // one card and leaves 50, while 60 more make 110 and buy none. 360 points pay for three cards;
    // the deck gives two and the points are gone all the same.
    const struct {
        std::int32_t points;  // before
        const char* card;
        const char* hand;
        std::int32_t left;
    } rows[] = {
        {50, "draw_120", "squire archer squire archer", 50},
        {50, "draw_60", "archer squire archer", 110},
        {0, "draw_360", "priest squire archer squire archer", 0},  // the deck holds two
        {0, "they_draw_120", "archer squire archer", 0},
    };
    for (const auto& row : rows) {
        SCOPED_TRACE(row.card);
        Casting match(R"({
            "Spell": [{"name": "draw_120", "component": ["points_120"]},
                      {"name": "draw_60", "component": ["points_60"]},
                      {"name": "draw_360", "component": ["points_360"]},
                      {"name": "they_draw_120", "component": ["their_120"]}],
            "SpellComponent": [
                {"name": "points_120", "handler": "DrawCardSpell", "value": ["120"]},
                {"name": "points_60", "handler": "DrawCardSpell", "value": ["60"]},
                {"name": "points_360", "handler": "DrawCardSpell", "value": ["360"]},
                {"name": "their_120", "handler": "DrawCardSpell", "command": "enemy",
                 "value": ["120", "gain_attack|2", "gain_health"]}]})");
        match.state().player1_draw = row.points;
        match.play("ann", row.card);
        EXPECT_EQ(match.cards("ann"), row.hand);
        EXPECT_EQ(match.state().player1_draw, row.left);
        // In the first three rows Ben draws nothing and holds one card. In the last, gain_attack
        // names its 2, and gain_health without a number counts as 1.
        if (match.hand("ben").getList().size() < 2) continue;
        const HandCard drawn = match.hand("ben").getList().front();
        EXPECT_EQ(drawn->name, "magpie");
        EXPECT_EQ(drawn->mod("gain_attack"), 2);
        EXPECT_EQ(drawn->mod("gain_health"), 1);
    }
}

TEST(DrawCardSpell, TakesWhatTheServerChoseAsFarAsTheHandHasRoom) {
    Casting match(R"({
        "GameConfig": [{"spellHandMax": 5}],
        "Spell": [{"name": "hoard", "component": ["for_treasure"]}],
        "SpellComponent": [{"name": "for_treasure", "handler": "DrawCardSpell",
                            "command": "perTreasure", "value": ["relics"]}]})");
    int errors = 0;
    platform::Lifetime life;
    match.get<FastEventBus>().listen(PlayerGameControlsEvent::ERROR, life, [&] { ++errors; });
    // Three treasures ask for three cards. With hoard played the hand holds three, so lancer and
    // griffon fill it to five; the third draw reports an error and leaves priest and hedgehog in
    // the list.
    match.get<PlayerResourceModel>().gainTreasure("ann", 3);
    match.state().getSpecialCards()["relics"] = {"lancer", "griffon", "priest", "hedgehog"};
    match.play("ann", "hoard");
    EXPECT_EQ(match.cards("ann"), "griffon lancer archer squire archer");
    EXPECT_EQ(errors, 1);
    EXPECT_EQ(match.state().getSpecialCards()["relics"].size(), 2U);
}

TEST(DiscardSpell, StopsAtAnEmptyHand) {
    Casting match(R"({
        "Spell": [{"name": "burn", "component": ["burn_theirs"]}],
        "SpellComponent": [{"name": "burn_theirs", "handler": "DiscardSpell", "command": "enemy"}]})");
    // A sub-action needs no card in the hand, so it is built without one. Three rounds of
    // discarding meet a single card, and the action still has to end once.
    const auto burn = std::make_shared<SpellAction>("ann", "burn", "16.5,12.5");
    burn->isSubAction = true;
    burn->multiplier = 3;
    match.cast(burn);
    EXPECT_EQ(match.cards("ben"), "");
    EXPECT_EQ(match.ends.complete.size(), 1U);
}

TEST(ReplaceCardSpell, GivesNoMoreThanTheLimitAndOnlyForTheDead) {
    Casting match(R"({
        "Spell": [{"name": "oath", "component": ["two_griffons"]},
                  {"name": "hunt", "target_type": "enemyUnit", "component": ["trophy"]}],
        "SpellComponent": [
            {"name": "two_griffons", "handler": "ReplaceCardSpell", "command": "limit,2",
             "value": ["griffon", "from_oath"]},
            {"name": "trophy", "handler": "ReplaceCardSpell", "command": "onKill",
             "value": ["lancer"]}],
        "Effect": [{"name": "card_limit_griffon", "effect": ["card_limit_griffon"], "value": ["1"],
                    "duration": [9999], "stack": [9]}]})");
    // The third play adds nothing, as the limit counts over all plays and not within one.
    for (int i = 0; i < 3; ++i) match.play("ann", "oath");
    EXPECT_EQ(match.cards("ann"), "griffon griffon archer squire archer");
    EXPECT_TRUE(match.hand("ann").getList().front()->hasMod("from_oath"));

    const Piece prey = match.unit("squire", "ben", 16, 12);
    match.play("ann", "hunt", prey->id());
    EXPECT_EQ(match.cards("ann"), "griffon griffon archer squire archer");
    // Hunt does no damage of its own, so the death is set by hand between two equal plays; the
    // lancer comes with the second.
    prey->setHealth(0);
    match.play("ann", "hunt", prey->id());
    EXPECT_EQ(match.cards("ann"), "lancer griffon griffon archer squire archer");
}

TEST(ReplaceCardSpell, ReboundIsFreeAndMustHitSomebodyElse) {
    Casting match(R"({
        "Spell": [{"name": "skip", "cost": 2, "target_type": "enemyUnit", "rebound": 1},
                  {"name": "skip_rebound", "cost": 2, "target_type": "enemyUnit"}]})");
    const Piece first = match.unit("squire", "ben", 16, 12);
    const Piece second = match.unit("squire", "ben", 17, 12);
    match.play("ann", "skip", first->id());
    const HandCard rebound = match.hand("ann").getList().front();
    EXPECT_EQ(rebound->name, "skip_rebound");
    // Skip has no component, so the first squire still stands unharmed; it is missing from the
    // targets because it was the one already hit.
    EXPECT_EQ(match.get<SpellTargetStrategy>().getSpellTargets(rebound->name, rebound, "ann"),
              Pieces{second});
    // play() would put another copy into the hand instead of using the rebound card that is held.
    match.cast(std::make_shared<SpellAction>("ann", "skip_rebound", second->id(), rebound));
    EXPECT_EQ(match.gold("ann"), 3) << "only the first card was paid";
}

TEST(ReturnToHandSpell, GivesTheCardToWhoPlayedThePiece) {
    Casting match(R"({
        "Spell": [{"name": "curfew", "component": ["all_home"]}],
        "SpellComponent": [{"name": "all_home", "handler": "ReturnToHandSpell",
                            "area": "everywhere", "value": ["reduce_cost|1"]}],
        "Effect": [{"name": "welcome", "effect": ["returnToHandMod"], "value": ["reduce_cost|1"],
                    "duration": [9999]}]})");
    const Piece foil = match.unit("lancer", "ann", 14, 12);
    foil->isFoil = true;
    match.get<EffectsManager>().add(foil, "welcome", 1);
    match.unit("priest", "ann", 14, 13)->originalOwner = "ben";  // under Ann's control for a while
    match.unit("hedgehog", "npc", 16, 12);
    match.building("guard_tower", "ben", 18, 12);
    match.play("ann", "curfew");

    // Ben gets his tower and also the priest, who goes by originalOwner rather than by the side it
    // stood on. The hedgehog of npc leaves the board and gives nobody a card.
    EXPECT_EQ(match.cards("ann"), "__shiny_lancer archer squire archer");
    EXPECT_EQ(match.cards("ben"), "guard_tower priest deckhand");
    EXPECT_EQ(match.match().getCombatObjects().size(), 2U) << "the castles stay";
    // One from the component and one from the welcome effect on the piece; Ben's tower has the
    // component's alone.
    EXPECT_EQ(match.hand("ann").getList().front()->mod("reduce_cost"), 2);
    EXPECT_EQ(match.hand("ben").getList().front()->mod("reduce_cost"), 1);
}

}  // namespace
