/*
 * Tests which spells two triggers cast when a player gains gold or plays a card. Pieces get
 * effects laid on them, a trigger runs, and the casts come back as one text in their order:
 * ann:grab*6>14,12 gives the owner, the spell, its strength and the tile.
 */
#include "rules/play/triggers/CastOnGainGold.h"
#include "rules/play/triggers/CastOnSpellCard.h"
#include "tests/rules/play/triggers/Casts.h"

namespace quill {
namespace {

// The values of ears stand in the order of its effects: hear answers cards, see answers traps that
// are laid, duck answers traps that spring.
class GoldAndCardsTest : public test::Casts {
protected:
    GoldAndCardsTest()
        : Casts(R"({
            "Unit": [{"name": "plain", "health": 5}],
            "Building": [{"name": "castle", "health": 25, "main_base": 1}],
            "Spell": [{"name": "archer", "greed": "hoard"}, {"name": "bolt"},
                      {"name": "mine", "trap": 1}, {"name": "boom", "trapReveal": "mine"},
                      {"name": "recruit", "unitOrBuildingDisplay": "plain"}],
            "GameConfig": [{"feb2018fixes": 1}],
            "Effect": [
                {"name": "greed", "effect": ["greed"], "value": ["grab"], "stack": [5]},
                {"name": "ears", "effect": ["castOnSpellCard", "castOnTrapPlayed",
                 "castOnTrapActivated"], "value": ["hear", "see", "duck"]},
                {"name": "ward", "effect": ["trapOnSpellCastOnUnit"], "value": ["ward"]}]})") {}

    std::shared_ptr<SpellAction> card(const char* name, const Piece& target = {}) {
        return std::make_shared<SpellAction>("ann", name, target ? target->id() : "");
    }
};

TEST_F(GoldAndCardsTest, FeedsTheGreedy) {
    const Piece greedy = rules.unit("plain", "ann", 14, 12);
    const Piece heir = rules.unit("plain", "ann", 15, 12);
    lay(greedy, "greed", 2);
    lay(heir, "greed");
    lay(rules.unit("plain", "ben", 16, 12), "greed");
    const auto gain = [&](std::int32_t amount) {
        return run(rules.get<CastOnGainGold>().activateProcs("ann", amount));
    };
    // Strength is stack times gold, 2 * 3 = 6 and 1 * 3 = 3. Ben's unit stays silent because the
    // gold is Ann's.
    EXPECT_EQ(gain(3), "ann:grab*6>14,12 ann:grab*3>15,12 ");
    EXPECT_EQ(gain(0), "");
    EXPECT_EQ(gain(-1), "");
    for (const HandCard& card : rules.match().getSpells("ann")) {
        EXPECT_EQ(card->mod("hoard"), card->name == "archer" ? 2 : 0) << card->name;
    }
    // The first cast hands the second piece to Ben, so owners have to be looked up again before
    // each cast.
    effects["grab"] = [&] { heir->setOwner("ben"); };
    EXPECT_EQ(gain(1), "ann:grab*2>14,12 ") << "who was taken over is greedy for another";
}

TEST_F(GoldAndCardsTest, LetsPiecesAnswerCards) {
    lay(rules.unit("plain", "ann", 14, 12), "ears");
    lay(rules.unit("plain", "ben", 15, 12), "ears");
    const struct {
        const char* card;
        bool isSubAction;
        const char* casts;
    } rows[] = {
        {"bolt", false, "ann:hear*1>14,12 ben:hear*1>15,12 "},
        {"bolt", true, ""},
        {"mine", false, "ann:see*1>14,12 ann:hear*1>14,12 ben:hear*1>15,12 "},
        {"boom", true, "ann:duck*1>14,12 ben:duck*1>15,12 "},
        {"recruit", false, ""},
    };
    // A trap is seen only by the pieces of whoever laid it, before both sides hear the card. A
    // card played as part of another is not heard, but a sprung trap is answered even then.
    for (const auto& row : rows) {
        const auto action = card(row.card);
        action->isSubAction = row.isSubAction;
        EXPECT_EQ(run(rules.get<CastOnSpellCard>().checkSpell(action)), row.casts) << row.card;
    }
}

TEST_F(GoldAndCardsTest, SpringsTheTrapOfAUnitUnderAnEnemysCard) {
    const Piece mine = rules.unit("plain", "ann", 14, 12);
    const Piece theirs = rules.unit("plain", "ben", 15, 12);
    // The wards lie on the castles, not on the unit aimed at. The calls that must not spring them
    // come first, since the one that does uses Ben's ward up, as the last call shows.
    lay(rules.match().getBuilding("1"), "ward");
    lay(rules.match().getBuilding("2"), "ward");
    auto& trigger = rules.get<CastOnSpellCard>();
    const auto automatic = card("bolt", theirs);
    automatic->isSubAction = true;
    EXPECT_EQ(run(trigger.beforeCast(automatic)), "");
    EXPECT_EQ(run(trigger.beforeCast(card("bolt", mine))), "");
    EXPECT_EQ(run(trigger.beforeCast(card("recruit", theirs))), "");
    EXPECT_EQ(run(trigger.beforeCast(card("bolt", theirs))), "ben:ward*1>15,12 ");
    EXPECT_EQ(run(trigger.beforeCast(card("bolt", theirs))), "");
}

}  // namespace
}  // namespace quill
