/*
 * Follows a card from the hand to the end of its components: their order, errors, sounds, the
 * price, refusals and the choice of targets. In GIFTS a component shows that it ran by the card it
 * gives, so the hand, newest first, reads backwards as a record of the steps. Ann starts with 5
 * gold and three cards, archer 6, squire 5 and archer 4.
 */
#include <gtest/gtest.h>

#include "base/LoggedError.h"
#include "rules/play/show/CombatAnimator.h"
#include "rules/play/show/MatchSounds.h"
#include "rules/play/triggers/EffectsManager.h"
#include "tests/rules/play/casting/Casting.h"

namespace {

using namespace quill;
using test::Casting;

/// Components that can be told apart by the cards that they give to the caster.
constexpr const char* GIFTS = R"({
    "Spell": [
        {"name": "parcel", "cost": 2, "component": ["give_ape", "faulty", "give_bee"],
         "faction_component": ["pirates,give_cat", "ninjas,give_dog"],
         "unitType_component": ["knight,give_elk", "monk,give_fox"], "rebound": 1},
        {"name": "recall", "component": ["squires_home", "give_ape"],
         "unitType_component": ["knight,give_elk"]},
        {"name": "poke", "cost": 1, "target_type": "friendlyUnit", "component": ["give_ape"]},
        {"name": "lot", "cost": 1, "target_type": "random", "component": ["give_ape"]},
        {"name": "ape"}, {"name": "bee"}, {"name": "cat"}, {"name": "dog"}, {"name": "elk"},
        {"name": "fox"}, {"name": "parcel_rebound"}],
    "SpellComponent": [
        {"name": "give_ape", "handler": "ReplaceCardSpell", "value": ["ape"]},
        {"name": "give_bee", "handler": "ReplaceCardSpell", "value": ["bee"]},
        {"name": "give_cat", "handler": "ReplaceCardSpell", "value": ["cat"]},
        {"name": "give_dog", "handler": "ReplaceCardSpell", "value": ["dog"]},
        {"name": "give_elk", "handler": "ReplaceCardSpell", "value": ["elk"]},
        {"name": "give_fox", "handler": "ReplaceCardSpell", "value": ["fox"]},
        {"name": "faulty", "handler": "NoSuchSpell"},
        {"name": "squires_home", "handler": "ReturnToHandSpell", "area": "everywhere",
         "v2TargetOptions": "friendly,units,creatureName:squire"}],
    "Effect": [{"name": "confusion", "effect": ["randomSpells"], "value": ["1"]}]})";

TEST(Casting, RunsAllThatBelongsToTheCardInItsOrder) {
    Casting match(GIFTS);
    match.unit("squire", "ann", 14, 12);
    std::vector<std::string> errors;
    platform::Lifetime life;
    match.get<FastEventBus>().listen(
        LOG_ERROR, life, [&](const LoggedError& error) { errors.push_back(error.message); });
    match.play("ann", "parcel");
    // Read from the right after the three starting cards: ape, then bee although faulty between
    // them fails, cat for the pirates, elk for the knight on the board, and the rebound card last.
    // Dog and fox are missing because Ann has neither that faction nor a monk.
    EXPECT_EQ(match.cards("ann"), "parcel_rebound elk cat bee ape archer squire archer");
    EXPECT_EQ(match.ends.complete.size(), 1U);
    ASSERT_FALSE(errors.empty());
    EXPECT_NE(errors[0].find("faulty"), std::string::npos) << errors[0];
}

// The squire is home before the components for unit types are chosen, so no elk is given. A choice
// made when the card was played would still have found the knight.
TEST(Casting, AsksAtEachStepWhichUnitsTheCasterHas) {
    Casting match(GIFTS);
    match.unit("squire", "ann", 14, 12);
    match.play("ann", "recall");
    EXPECT_EQ(match.cards("ann"), "ape squire archer squire archer") << "the last knight has left";
}

struct Looks : CombatAnimator {
    // Gives the same row whatever the card and component, so one row decides what the match finds.
    SpellSpriteData getData(const SpellAction&, const SpellComponent&) override { return row; }
    SpellSpriteData row;
};

struct Sounds : MatchSounds {
    // Appends without a gap, so a sound played twice would show up as thudthud.
    void play(std::string_view sound) override { heard += sound; }
    std::string heard;
};

TEST(Casting, LetsACardBeHeardThatHasASoundAsAWhole) {
    // A row with spell stands for the whole card, one with comp for a single component. The squire
    // is heard as unit_place and not with the sound of its row.
    const struct {
        const char* card;
        SpellSpriteData row;
        const char* heard;
    } rows[] = {
        {"parcel", {.spell = "parcel", .sound = "thud"}, "thud"},
        {"parcel", {.sound = "thud", .comp = "give_ape"}, ""},  // its handler plays that
        {"squire", {.spell = "squire", .sound = "thud"}, "unit_place"},
    };
    for (const auto& row : rows) {
        const auto looks = std::make_shared<Looks>();
        const auto sounds = std::make_shared<Sounds>();
        looks->row = row.row;
        Casting match(GIFTS, [&](Injector& furnished) {
            furnished.mapInstance<CombatAnimator>(looks);
            furnished.mapInstance<MatchSounds>(sounds);
        });
        match.play("ann", row.card, "12,11");
        EXPECT_EQ(sounds->heard, row.heard) << row.card << row.row.comp;
    }
}

TEST(Casting, TakesWhatTheCardCosts) {
    // An archer costs 2 of the 5 gold. Id 4 takes that archer and leaves 6 and 5; id 99 is not in
    // the hand, so the newest archer, 6, goes instead. With a discard a second card leaves: archer
    // 4 by its id, or squire 5 by its name.
    const struct {
        const char* name;
        bool isSubAction;
        std::int32_t cardId;  // of the archer that is played
        std::vector<SpellData::Discard> discard;
        std::int32_t gold;
        const char* hand;  // ids
    } rows[] = {
        {"the card of that id", false, 4, {}, 3, "6 5"},
        {"any of that name", false, 99, {}, 3, "5 4"},
        {"another one for it, by its id", false, 6, {{.id = 4, .name = "archer"}}, 3, "5"},
        {"by its name alone", false, 6, {{.name = "squire"}}, 3, "4"},
        {"nothing for what the board casts", true, 0, {}, 5, "6 5 4"},
    };
    for (const auto& row : rows) {
        SCOPED_TRACE(row.name);
        Casting match(R"({"Spell": [{"name": "archer", "cost": 2}]})");
        // As it comes from the other client.
        const auto action = std::make_shared<SpellAction>();
        action->load({{"owner", "ann"},
                      {"spell", "archer"},
                      {"cardId", row.cardId},
                      {"subAction", row.isSubAction},
                      {"target", "16.5,12.5"}});
        action->spellData.discard = row.discard;
        match.cast(action);
        std::string ids;
        for (const HandCard& card : match.hand("ann").getList()) {
            ids += (ids.empty() ? "" : " ") + std::to_string(card->id);
        }
        EXPECT_EQ(ids, row.hand);
        EXPECT_EQ(match.gold("ann"), row.gold);
        EXPECT_EQ(match.state().getSpellHandCount("ann"), match.hand("ann").getList().size());
    }
}

TEST(Casting, IsRefusedForWhatThePlayerDoesntHold) {
    Casting match(R"({"Spell": [{"name": "bargain", "discard": 1, "component": ["draw_1"]}]})");
    const HandCard bargain = match.match().addSpell("ann", "bargain");
    // The second row offers a proper discard, archer 4, so the missing card 99 is what it is
    // refused for.
    const struct {
        const char* name;
        const char* card;
        std::int32_t cardId;
        std::vector<SpellData::Discard> discard;
    } rows[] = {
        {"another card under this one's id", "second_draft", bargain->id, {}},
        {"a card that isn't in the hand", "bargain", 99, {{.id = 4}}},
        {"nothing discarded", "bargain", bargain->id, {}},
        {"the card itself discarded", "bargain", bargain->id, {{.id = bargain->id}}},
        {"another player's card discarded", "bargain", bargain->id, {{.id = 99}}},
    };
    for (const auto& row : rows) {
        const auto action = std::make_shared<SpellAction>("ann", row.card, "16.5,12.5");
        action->cardId = row.cardId;
        action->spellData.discard = row.discard;
        // Casting::play() takes names and hides the inherited one, so the base class is named to
        // hand over a finished action. A refusal must leave the hand as it was, since the rows
        // share one match.
        EXPECT_FALSE(match.HeadlessMatch::play(action)) << row.name;
    }
    EXPECT_EQ(match.cards("ann"), "bargain archer squire archer");
}

TEST(Casting, RandomCardsTakeTheTargetsOfTheTurn) {
    Casting match(GIFTS);
    // Each play takes the next target. Two plays at 1 gold leave 3 of 5; the third finds no target
    // left, yet it still has to come to an end.
    match.state().getRandomTargets() = {"1", "2"};
    EXPECT_EQ(match.play("ann", "lot")->target, "1");
    EXPECT_EQ(match.play("ann", "lot")->target, "2");
    match.play("ann", "lot");
    EXPECT_EQ(match.ends.complete.size(), 3U);
    EXPECT_EQ(match.gold("ann"), 3) << "nothing is paid for the one without a target";
}

TEST(Casting, ConfusionTurnsCardsToAnybodyAlive) {
    Casting match(GIFTS);
    const Piece mine = match.unit("squire", "ann", 14, 12);
    const Piece gone = match.unit("squire", "ben", 16, 12);
    const Piece other = match.unit("squire", "ben", 17, 12);
    match.match().deleteObject(gone);
    match.get<EffectsManager>().add(other, "confusion", 1);
    // A reference into the state, so that the test sees what the match takes out of the list.
    auto& chance = match.state().getRandomEnemyList(match.state().turnCount);
    chance = {gone->id(), other->id(), "1"};

    // Gone comes first in the list but is off the board, so it is passed over and stays listed;
    // other is taken and removed. Poke is aimed at a friendly unit, yet it lands on Ben's.
    EXPECT_EQ(match.play("ann", "poke", mine->id())->target, other->id());
    EXPECT_EQ(chance, (std::vector<std::string>{gone->id(), "1"}));
    EXPECT_EQ(match.play("ann", "parcel")->target, "16.5,12.5") << "it isn't aimed at a piece";
}

}  // namespace
