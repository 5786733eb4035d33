/*
 * Checks what happens by itself when a turn begins: casts by effects and pieces, casts around the
 * countdown of effects, and damage over time. The fixture brings its own small tables, carries out
 * one action at a time for a player and keeps how it ended. Each run gives back the casts as text,
 * such as "ben:boom*3>15,12 " for Ben's spell boom with multiplier 3 at tile 15,12, so the tests
 * compare who cast what, where and in which order.
 */
#include "rules/play/triggers/CastOnEffectExpire.h"
#include "rules/state/actions/ActionEnd.h"
#include "rules/state/actions/TurnActions.h"
#include "tests/rules/play/triggers/Casts.h"

namespace quill {
namespace {

class TurnBeginTest : public test::Casts {
protected:
    // The lists special and special_value belong together by position: the singer casts dawn when
    // its owner's turn begins and dusk when the enemy's does. The bell names castOnAwaken twice
    // and so has two spells for one event.
    TurnBeginTest()
        : Casts(R"({
            "Unit": [{"name": "plain", "health": 5},
                     {"name": "singer", "health": 5, "aura": "song",
                      "special": ["castAtTurnBegin", "castAtEnemyTurnBegin"],
                      "special_value": ["dawn", "dusk"]}],
            "Building": [{"name": "castle", "health": 25, "main_base": 1},
                         {"name": "bell", "health": 5, "special": ["castOnAwaken", "castOnAwaken"],
                          "special_value": ["ding", "dong"]}],
            "GameMode": [{"name": "standard", "halfAura": 1}],
            "GameConfig": [{"fixMaxHP": 1}],
            "Effect": [
                {"name": "fuse", "effect": ["castOnExpire"], "value": ["boom"], "duration": [2],
                 "stack": [5]},
                {"name": "wake", "effect": ["awaken_proc"], "value": ["yawn"]},
                {"name": "after", "effect": ["castAtTurnBeginAfterDecrement"], "value": ["late"]},
                {"name": "summon_sick", "effect": ["sick"], "value": ["1"], "duration": [9]},
                {"name": "poison", "effect": ["dot"], "value": ["2.7"], "duration": [9],
                 "stack": [9]},
                {"name": "curse", "effect": ["castOnDeath"], "value": ["curse"],
                 "duration": [9]}]})") {}

    // The end is stored in the fixture because run() hands back the text of the casts.
    template <class Record>
    Chain<> take(const char* player) {
        end = co_await carryOut<Record>(rules.injector, std::make_shared<Record>(player));
    }
    // Passes the turn to the player first, which dots() below doesn't do.
    std::string expire(const char* player) {
        rules.match().setCurrentTurn(player);
        return run(take<CastOnExpireAction>(player));
    }
    std::string dots(const char* player) { return run(take<DotsAction>(player)); }

    ActionEnd end{};
};

TEST_F(TurnBeginTest, CastsWhatEffectsAndPiecesDo) {
    const Piece bomb = rules.unit("plain", "ben", 15, 12);
    const Piece singer = rules.unit("singer", "ann", 14, 12);
    lay(bomb, "fuse", 3);
    const std::int32_t turn = rules.state().turnCount;
    EXPECT_EQ(expire("ann"), "ann:dawn*1>14,12 ann:song*1>14,12 ");
    EXPECT_EQ(end, ActionEnd::COMPLETE);
    rules.get<EffectsManager>().decrement();
    // The fuse lasts 2 turns and has been counted down once, so it goes off now, with its stack of
    // 3 as the multiplier. The singer answers the enemy's turn with dusk but without its song.
    EXPECT_EQ(expire("ben"), "ben:boom*3>15,12 ann:dusk*1>14,12 ");
    rules.get<EffectsManager>().decrement();
    lay(singer, "summon_sick");
    EXPECT_EQ(expire("ann"), "ann:dawn*1>14,12 ") << "who has just come doesn't sing yet";
    // The fuse has burnt out and the dead singer is silent, so nothing is left to cast.
    singer->setHealth(0);
    EXPECT_EQ(expire("ben"), "");
    EXPECT_EQ(end, ActionEnd::SKIPPED);
    // Four calls of expire() raise the counter by four, the skipped one included.
    EXPECT_EQ(rules.state().turnCount, turn + 4);
    EXPECT_EQ(rules.match().current()->turnCount, turn + 4);
}

TEST_F(TurnBeginTest, FillsItsGroupsBeforeTheEffectsCountDown) {
    for (const std::int32_t x : {14, 15}) lay(rules.unit("plain", "ann", x, 12), "wake");
    lay(rules.unit("plain", "ann", 16, 12), "after");
    lay(rules.unit("plain", "ben", 17, 12), "after");
    rules.building("bell", "ann", 13, 12);
    auto& casts = rules.get<CastOnEffectExpire>();
    const CastGroup after = casts.getPostDecrementCast();
    const CastGroup awaken = casts.getAwakenCast();
    // Built from the awaken group: two yawns and two spells of the bell make four casts, aimed at
    // the woken units and not at the bell.
    const CastGroup answers = casts.getCastOnAwaken(awaken, nullptr);
    // The groups were collected before this countdown and are cast after it, so they must not
    // depend on what the effects are by then.
    rules.get<EffectsManager>().decrement();
    // Ben's unit has the same effect, but it isn't his turn.
    EXPECT_EQ(run(casts.castSpellsGroup(after)), "ann:late*1>16,12 ");
    EXPECT_EQ(run(casts.castSpellsGroup(awaken)), "ann:yawn*1>14,12 ann:yawn*1>15,12 ");
    EXPECT_EQ(run(casts.castSpellsGroup(answers)),
              "ann:ding*1>14,12 ann:dong*1>14,12 ann:ding*1>15,12 ann:dong*1>15,12 ");
}

TEST_F(TurnBeginTest, HurtsByDamageOverTime) {
    const struct {
        const char* name;
        const char* owner;
        // The poison does 2.7, cut to 2, so 5 health leaves 3. A stack of 2 kills a piece with 3
        // health, and armour of 4 takes nothing off.
        std::int32_t stack, health, armor, left;
        const char* casts;
    } rows[] = {
        {"cut to a whole number", "ann", 1, 5, 0, 3, ""},
        {"neutral pieces", "npc", 1, 5, 0, 3, ""},
        {"not in the other's turn", "ben", 1, 5, 0, 5, ""},
        {"never below 0", "ann", 2, 3, 0, 0, "ann:curse*1>14,12 "},
        {"past armour", "ann", 2, 3, 4, 0, "ann:curse*1>14,12 "},
    };
    for (const auto& row : rows) {
        const Piece piece = rules.unit("plain", row.owner, 14, 12);
        lay(piece, "poison", row.stack);
        // Each piece carries the curse, so its cast shows in the rows where the piece dies and
        // nowhere else.
        lay(piece, "curse");
        piece->setHealth(row.health);
        piece->armor = row.armor;
        EXPECT_EQ(dots("ann"), row.casts) << row.name;
        EXPECT_EQ(piece->health(), row.left) << row.name;
        EXPECT_EQ(end, row.left == row.health ? ActionEnd::SKIPPED : ActionEnd::COMPLETE);
        // Frees the tile for the next row and keeps this piece from being hurt again.
        rules.match().deleteObject(piece);
    }
}

}  // namespace
}  // namespace quill
