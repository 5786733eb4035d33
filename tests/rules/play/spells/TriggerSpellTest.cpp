/*
 * Casts cards whose components name the TriggerSpell handler and compares the casts they set off
 * with an expected text. cast() sends such a card at sleeper and settles the rules, while the
 * Casts base writes each cast to its log in order. The tables tie card, component and trigger
 * together by name: the card awaken uses the component awaken, whose value picks the awaken texts
 * of units and effects.
 */
#include "base/LoggedError.h"
#include "tests/rules/play/triggers/Casts.h"

namespace quill {
namespace {

class TriggerSpellTest : public test::Casts {
protected:
    TriggerSpellTest()
        : Casts(R"({
            "Unit": [{"name": "sleeper", "health": 5, "awaken": "yawn", "initiative": ["hi", "hi"],
                      "monster_played": "roar"},
                     {"name": "heir", "health": 5, "last_will": ["will", "will"]},
                     {"name": "insomniac", "health": 5, "awaken": "awaken"},
                     {"name": "crow", "health": 5, "last_will_proc": "caw"}],
            "Building": [{"name": "castle", "health": 25, "main_base": 1},
                         {"name": "bell", "health": 5, "special": ["castOnAwaken"],
                          "special_value": ["ding"]}],
            "Spell": [{"name": "archer", "monster_played": "seen"},
                      {"name": "awaken", "target_type": "unit", "component": ["awaken"]},
                      {"name": "initiative", "target_type": "unit", "component": ["initiative"]},
                      {"name": "monster", "target_type": "unit", "component": ["monster"]},
                      {"name": "other", "target_type": "unit", "component": ["other"]}],
            "SpellComponent": [
                {"name": "awaken", "handler": "TriggerSpell", "area": "everywhere",
                 "v2TargetOptions": "friendly,units", "value": ["awaken"]},
                {"name": "initiative", "handler": "TriggerSpell", "area": "1",
                 "v2TargetOptions": "friendly,units", "value": ["initiative"]},
                {"name": "monster", "handler": "TriggerSpell", "area": "1",
                 "v2TargetOptions": "friendly,units", "value": ["monster_played"]},
                {"name": "other", "handler": "TriggerSpell", "area": "1",
                 "v2TargetOptions": "friendly,units", "value": ["other_last_will"]}],
            "Effect": [{"name": "coffee", "effect": ["awaken"], "value": ["yawn"], "stack": [2]}]
            })") {}

    // Returns what the card set off, which stands before the card's own entry in the log. rfind
    // takes the last match because the same card may also occur among the casts it caused; if it
    // was not logged, rfind gives npos and the whole log comes back.
    std::string cast(const char* card, std::int32_t multiplier = 0) {
        const auto action = std::make_shared<SpellAction>("ann", card, sleeper->id());
        action->isSubAction = action->isAutomatic = true;
        action->multiplier = multiplier;
        rules.send(ActionEvent::DO, action);
        rules.settle();
        const std::string all = log();
        return all.substr(0, all.rfind("ann:" + std::string(card)));  // without the card itself
    }

    // Initialized after the base class, so rules is ready. cast() aims at this piece, hence 14,12
    // in the expected casts.
    Piece sleeper = rules.unit("sleeper", "ann", 14, 12);
};

TEST_F(TriggerSpellTest, FiresWhatPiecesWouldDo) {
    lay(sleeper, "coffee", 2);
    rules.building("bell", "ann", 13, 12);
    // One yawn comes from the unit's own awaken and two from the coffee of stack 2; the bell adds
    // a ding for each of the three.
    EXPECT_EQ(cast("awaken"),
              "ann:yawn*1>14,12 ann:yawn*1>14,12 ann:yawn*1>14,12 "
              "ann:ding*1>14,12 ann:ding*1>14,12 ann:ding*1>14,12 ");
    EXPECT_EQ(cast("initiative"), "ann:hi*1>14,12 ann:hi*1>14,12 ");
    // The multiplier 3 gives three roars of strength 1, not one of strength 3, and raises the mod
    // seen to 3 on archer cards in the hand.
    EXPECT_EQ(cast("monster", 3), "ann:roar*1>14,12 ann:roar*1>14,12 ann:roar*1>14,12 ");
    for (const HandCard& card : rules.match().getSpells("ann")) {
        EXPECT_EQ(card->mod("seen"), card->name == "archer" ? 3 : 0) << card->name;
    }
}

TEST_F(TriggerSpellTest, FiresTheLastWillOfSomebodyByChance) {
    EXPECT_EQ(cast("other"), "") << "nobody has one";
    rules.unit("heir", "ben", 15, 12);
    const Piece drawn = rules.unit("heir", "ben", 16, 12);
    rules.unit("crow", "ben", 17, 12);
    auto& chance = rules.state().getRandomEnemyList(rules.state().turnCount);
    // Of these ids just drawn has a last will, so it alone is taken off the list. Its two wills
    // merge into will*2, and the multiplier 2 casts that twice, each time followed by the crow's
    // caw.
    chance = {sleeper->id(), drawn->id(), "gone"};
    EXPECT_EQ(cast("other", 2),
              "ann:will*2>14,12 ben:caw*1>17,12 ann:will*2>14,12 ben:caw*1>17,12 ");
    EXPECT_EQ(chance, std::vector<std::string>({sleeper->id(), "gone"}));
}

TEST_F(TriggerSpellTest, EndsCardsThatCastEachOther) {
    // Each awaken card triggers both units, and each of them casts awaken again, so the casts
    // would double without end if nothing stopped them.
    for (const std::int32_t x : {15, 16}) rules.unit("insomniac", "ann", x, 12);
    int casts = 0, errors = 0;
    platform::Lifetime life;
    rules.get<FastEventBus>().listen(LOG_ERROR, life, [&] { ++errors; });
    effects["awaken"] = [&] { ++casts; };
    cast("awaken");
    EXPECT_GT(casts, 90);
    EXPECT_LT(casts, 10'000);
    EXPECT_EQ(errors, 2) << "one for each of the two that began it";
}

}  // namespace
}  // namespace quill
