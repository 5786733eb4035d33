/*
 * Plays cards in a small prepared match and compares what changed on the board and in the hand
 * with an expected text. Side sets up the board as one player sees it, sends the drop through the
 * client's own check, performs the action in a headless match and describes the pieces before and
 * after. Coordinates are mirrored for ben, so one text serves both players. The first test goes
 * through a table of cards, and the later ones add companions, returned units and traps.
 */
#include <fmt/core.h>
#include <gtest/gtest.h>

#include <map>

#include "client/core/controls/PlayerSpellInterface.h"
#include "rules/play/effects/AttributeProvider.h"
#include "rules/state/actions/BoardActions.h"
#include "rules/state/match/ModifySpellModel.h"
#include "rules/state/pieces/ICombatObjectInstance.h"
#include "tests/rules/play/casting/Casting.h"
#include "tests/support/SlowScreen.h"

namespace {

using namespace quill;
using test::Casting;

/// A match as one of its players sees it: with their own castle on the left.
class Side : public Casting {
public:
    /// Pictures take up to that many seconds.
    explicit Side(std::string player, double pictures = 0)
        : Casting("{}", test::slowScreen(pictures)),
          player_(std::move(player)),
          other_(match().getCurrentOpponent(player_)) {
        // Turn and gold are set so that neither whose move it is nor the cost stands in the way of
        // the card under test.
        match().setCurrentTurn(player_);
        sit(player_);
        get<PlayerResourceModel>().setGold(player_, 10);
        // The deck holds three cards, so that a card which draws has something to take.
        const json::object deck{{"owner", player_}, {"spells", {"squire", "priest", "archer"}}};
        state().updateDeck(player_, &deck);
        // Own archer and enemy lancer are left with 1 health, so that a single point of damage
        // shows as 0 and healing has room. The squire keeps its full 3.
        put("archer", player_, {14, 12})->setHealth(1);
        put("squire", other_, {16, 12});
        put("lancer", other_, {17, 13})->setHealth(1);
        building("guard_tower", other_.c_str(), mirror(18), 12);
        // Castles stand at 8 of 11, so that both damage and healing can be seen: overdue_notice
        // leaves 6, and ivy_walls brings 11.
        for (const Piece& castle : match().getBuildings()) {
            if (castle->name() == "castle") castle->setHealth(8);
        }
        // With a single card in each group a pick has just one outcome, which is why casting_call
        // and rewrite can be expected to give a hedgehog.
        for (const char* group : {"strays", "first_drafts"}) {
            state().getSpecialCards()[group] = {"hedgehog"};
        }
        state().getSpecialCards()["curiosities"] = {"bottle_post", "gold_leaf"};
    }

    /// Drops the card on the tile, and tells how the pieces are that it has changed.
    std::string play(const char* name, Tile tile) {
        const auto before = describe();
        // Counted before the card is added, so a card that is played and draws nothing comes out
        // even, and "1 more in hand" is a true gain.
        const std::size_t held = hand(player_).getList().size();
        const HandCard card = match().addSpell(player_, name);
        // The client turns the tile into a target, given in board coordinates. An empty target
        // means that it does not accept the drop.
        const std::string target =
            get<PlayerSpellInterface>().playFromDropValidator(card, {mirror(tile.x), tile.y});
        const auto action = std::make_shared<SpellAction>(player_, name, target, card);
        // "refused" covers both the client's check and the rules of the match.
        if (target.empty() || !HeadlessMatch::play(action)) return "refused";
        // The action must have ended exactly once, also when pictures hold it up.
        EXPECT_EQ(ends.of(action), 1);
        std::string changes;
        // Goes through the pieces there are afterwards, so new and changed ones are listed, but
        // one that has left the board gets no line. A unit at 0 health that is still on the board
        // is listed, as scraping_knife shows.
        for (const auto& [id, after] : describe()) {
            const auto found = before.find(id);
            if (found == before.end() || found->second != after) changes += after + "; ";
        }
        const std::size_t holds = hand(player_).getList().size();
        if (holds != held) changes += fmt::format("{} more in hand", holds - held);
        return changes;
    }

private:
    // Reflects x about column 16: ben's castle at 20 becomes 12 for him. Applying it twice gives x
    // back, so the same function serves for placing pieces and for describing them.
    std::int32_t mirror(std::int32_t x) const { return player_ == "ann" ? x : 32 - x; }
    Piece put(const char* name, const std::string& owner, Tile tile) {
        return unit(name, owner.c_str(), mirror(tile.x), tile.y);
    }

    /// By id: "my archer at 14,12: 2 attack, 1/2 health, blessed".
    std::map<std::int32_t, std::string> describe() {
        // Ids are compared as numbers, so that 10 comes after 9. This fixes the order of the
        // pieces in the expected texts, with the castles first.
        std::map<std::int32_t, std::string> pieces;
        const auto& attributes = get<AttributeProvider>();
        for (const Piece& piece : match().getCombatObjects()) {
            std::string text =
                fmt::format("{} {} at {},{}: {} attack, {}/{} health",
                            piece->owner() == player_ ? "my" : "their", piece->name(),
                            mirror(piece->x()), piece->y(), attributes.attackDamage(piece),
                            piece->health(), attributes.maxHealth(piece));
            // Effects follow in the order in which the piece gives them, so the expected texts
            // depend on that order too.
            for (const std::string& effect : piece->getAllEffects()) text += ", " + effect;
            pieces[std::stoi(piece->id())] = text;
        }
        return pieces;
    }

    // Stands before other_, whose initialiser looks up the opponent of player_.
    std::string player_;
    std::string other_;
};

TEST(GameCards, DoWhatTheySayForBothPlayers) {
    // Tiles and texts are as the player sees them, with the own castle at 12,12 and the enemy's at
    // 20,12. The numbers start from the board of Side: mirror_writing, for instance, turns the
    // lancer's 4 attack and 1 health into 1 attack and 4 health. Where a card appears twice, the
    // second row shows a target that it treats differently or refuses.
    const struct {
        const char* card;
        Tile tile;
        const char* changes;
    } rows[] = {
        {"squire", {13, 11}, "my squire at 13,11: 1 attack, 3/3 health, summon_sick_attack; "},
        {"fog_gull",
         {13, 11},
         "my fog_gull at 13,11: 3 attack, 3/3 health, summon_sick_attack, fog; "},
        {"bookworm", {13, 11}, "my bookworm at 13,11: 1 attack, 3/3 health, summon_sick_attack; "},
        {"call_to_arms",
         {13, 13},
         "my squire at 13,12: 1 attack, 3/3 health, summon_sick_attack; my squire at 13,13: 1 "
         "attack, 3/3 health, summon_sick_attack; my squire at 13,14: 1 attack, 3/3 health, "
         "summon_sick_attack; "},
        {"guard_tower",
         {14, 11},
         "my guard_tower at 14,11: 2 attack, 7/7 health, summon_sick_attack; "},
        {"blessing", {14, 12}, "my archer at 14,12: 2 attack, 4/4 health, blessed; "},
        {"hold_the_margin", {16, 12}, "my archer at 14,12: 1 attack, 1/2 health, margin_guard; "},
        {"broadside", {18, 12}, "their guard_tower at 18,12: 2 attack, 3/7 health; "},
        {"hidden_keg", {16, 12}, "my castle at 12,12: 0 attack, 8/11 health, keg_under_the_page; "},
        {"terrible_honk",
         {16, 12},
         "their squire at 17,12: 1 attack, 3/3 health; their lancer at 20,13: 4 attack, 1/3 "
         "health; "},
        {"press_gang", {16, 12}, "my squire at 16,12: 1 attack, 3/3 health; 1 more in hand"},
        {"press_gang", {17, 13}, "refused"},
        {"ink_blot", {16, 12}, "their squire at 16,12: 1 attack, 3/3 health, ink_stain; "},
        {"page_turn", {16, 12}, "their squire at 17,12: 1 attack, 3/3 health; 1 more in hand"},
        {"second_draft", {16, 12}, "1 more in hand"},
        {"wet_ink", {16, 12}, "their squire at 16,12: 1 attack, 3/3 health, freeze; "},
        {"scraping_knife", {17, 13}, "their lancer at 17,13: 4 attack, 0/3 health; "},
        {"scraping_knife", {16, 12}, "refused"},
        {"unfinished_sentence", {14, 12}, "my archer at 14,12: 1 attack, 1/2 health, resolve; "},
        {"cold_bath", {14, 12}, "my archer at 14,12: 1 attack, 0/2 health; 1 more in hand"},
        {"thatch_fire", {20, 12}, "their castle at 20,12: 0 attack, 8/11 health, thatch_on_fire; "},
        {"one_horn_too_many",
         {14, 12},
         "my archer at 14,12: 2 attack, 1/2 health, attack_100; 1 more in hand"},
        {"boat_hook", {17, 13}, "their lancer at 14,13: 4 attack, 1/3 health; 1 more in hand"},
        {"treasure_map", {16, 12}, "2 more in hand"},
        {"paper_star", {16, 12}, "their squire at 16,12: 1 attack, 1/3 health; 1 more in hand"},
        {"last_line", {16, 12}, "their squire at 16,12: 1 attack, 1/3 health; "},
        {"understudy", {14, 12}, "2 more in hand"},
        {"out_of_the_fold",
         {16, 13},
         "my folded_mouse at 16,13: 2 attack, 2/2 health, fog, summon_sick_attack; my folded_mouse "
         "at 16,14: 2 attack, 2/2 health, fog, summon_sick_attack; "},
        {"fresh_water", {14, 12}, "my archer at 14,12: 1 attack, 2/2 health; "},
        {"deep_roots", {14, 12}, "my archer at 14,12: 1 attack, 3/4 health, rooted; "},
        {"ivy_walls", {12, 12}, "my castle at 12,12: 0 attack, 11/11 health; "},
        {"brambles",
         {16, 12},
         "their squire at 16,12: 1 attack, 2/3 health, caught_in_brambles; their lancer at 17,13: "
         "4 attack, 0/3 health; "},
        {"searing_light", {16, 12}, "their squire at 16,12: 1 attack, 0/3 health; "},
        {"red_ink", {17, 13}, "their lancer at 17,13: 4 attack, 0/3 health; 1 more in hand"},
        {"red_ink", {16, 12}, "their squire at 16,12: 1 attack, 2/3 health; "},
        {"redacted", {16, 12}, ""},
        {"burnt_offering",
         {14, 12},
         "my archer at 14,12: 1 attack, 0/2 health; their squire at 16,12: 1 attack, 2/3 health; 1 "
         "more in hand"},
        {"overdue_notice", {20, 12}, "their castle at 20,12: 0 attack, 6/11 health; "},
        {"signed_in_full",
         {17, 13},
         "my castle at 12,12: 0 attack, 1/11 health; my lancer at 17,13: 4 attack, 1/3 health; "},
        {"mirror_writing",
         {17, 13},
         "their lancer at 17,13: 1 attack, 4/4 health, permanent_max_health, "
         "permanent_attack_reduce; "},
        {"casting_call",
         {13, 11},
         "my hedgehog at 13,11: 3 attack, 3/3 health, summon_sick_attack; "},
        {"encore", {14, 12}, "refused"},
        {"rewrite", {17, 13}, "their hedgehog at 17,13: 3 attack, 3/3 health; "},
        {"rumour",
         {16, 12},
         "their squire at 16,12: 1 attack, 2/3 health; their lancer at 17,13: 4 attack, 0/3 "
         "health; "},
        {"miniature",
         {17, 13},
         "their lancer at 17,13: 2 attack, 2/2 health, permanent_health_reduce, "
         "permanent_attack_reduce; "},
        {"snail_crossing",
         {16, 11},
         "their sleeping_snail at 16,11: 0 attack, 7/7 health, summon_sick_attack; 2 more in hand"},
        {"book_stack",
         {16, 11},
         "their book_stack at 16,11: 0 attack, 5/5 health, summon_sick_attack; 1 more in hand"},
        {"erratum", {16, 12}, "my lancer at 17,13: 4 attack, 1/3 health; "},
        {"kitchen_hen",
         {13, 11},
         "my castle at 12,12: 0 attack, 10/11 health; my kitchen_hen at 13,11: 1 attack, 2/2 "
         "health, summon_sick_attack; "},
        {"printers_devil",
         {13, 11},
         "my castle at 12,12: 0 attack, 6/11 health; my printers_devil at 13,11: 3 attack, 1/1 "
         "health, summon_sick_attack; "},
    };
    for (const auto& row : rows) {
        // The result must not depend on how long pictures take, so each row runs with none and
        // with two seconds of them. Every run builds a new match, and nothing carries over between
        // cards.
        for (const double pictures : {0.0, 2.0}) {
            EXPECT_EQ(Side("ann", pictures).play(row.card, row.tile), row.changes) << row.card;
            EXPECT_EQ(Side("ben", pictures).play(row.card, row.tile), row.changes) << row.card;
        }
    }
}

TEST(GameCards, KeepTheirWordInCompany) {
    // The extra units change what a card does. Alone, the squire came out of terrible_honk with 3
    // health, and here it has 2. An empty text still means that the card was played, since a
    // refusal would say so; unlike red_ink on the lancer, this one brings no card.
    const struct {
        const char* mine;    // at 13,13
        const char* theirs;  // at 17,11
        const char* card;
        Tile tile;
        const char* changes;
    } rows[] = {
        // Who runs away is pecked all the same.
        {"deckhand",
         "bookworm",
         "terrible_honk",
         {16, 12},
         "their squire at 17,12: 1 attack, 2/3 health; their lancer at 20,13: 4 attack, 0/3 "
         "health; their bookworm at 18,11: 1 attack, 2/3 health; "},
        {"squire", "needle_mouse", "red_ink", {17, 11}, ""},
        {"squire",
         "needle_mouse",
         "full_bloom",
         {13, 13},
         "my squire at 13,13: 3 attack, 3/3 health, attack_100; "},
        {"squire", "deckhand", "last_line", {17, 11}, "refused"},
    };
    for (const auto& row : rows) {
        SCOPED_TRACE(row.card);
        Side match("ann");
        // Placed after the constructor's pieces, so they have later ids and come last in the text.
        // This goes past the mirroring of Side, which makes no difference for ann.
        match.unit(row.mine, "ann", 13, 13);
        match.unit(row.theirs, "ben", 17, 11);
        EXPECT_EQ(match.play(row.card, row.tile), row.changes);
    }
}

TEST(GameCards, TakeTheTileOfWhoWentBackToTheHandOnce) {
    const struct {
        const char* card;
        std::size_t units;
    } rows[] = {{"call_to_arms", 3}, {"proper_wake", 1}};
    for (const auto& row : rows) {
        SCOPED_TRACE(row.card);
        Side match("ann");
        // Records a squire as dead, although it was only just placed.
        match.get<ModifySpellModel>().trackDeath({match.unit("squire", "ann", 13, 13)});
        // Sends the archer back to the hand and so empties 14,12, the tile on which the next card
        // is dropped.
        match.play("understudy", {14, 12});
        // Counted once the archer has gone, so the difference is just what the card brings: three
        // units or one.
        const std::size_t before = match.match().getUnits().size();
        match.play(row.card, {14, 12});
        EXPECT_EQ(match.match().getUnits().size(), before + row.units);
        // The tile left by the archer must not be used a second time: this unit has to stand where
        // it was dropped, at 13,11 and not at 14,12.
        match.play("archer", {13, 11});
        EXPECT_EQ(match.match().getUnits().back()->tile(), (Tile{13, 11}));
    }
}

TEST(GameCards, TrapsSpringOnTheOtherPlayersUnits) {
    Side match("ann");
    match.play("hidden_keg", {16, 12});
    // The trap is ann's, so the turn passes to ben, who also needs gold of his own to bring a
    // unit.
    match.match().setCurrentTurn("ben");
    match.get<PlayerResourceModel>().setGold("ben", 10);
    const auto unit = [&](const char* name) {
        const HandCard card = match.match().addSpell("ben", name);
        // Side::play hides the function of the same name in its base, and would act for ann, so
        // the base is named here. The tile 19,11 is in board coordinates, beside ben's castle at
        // 20,12.
        EXPECT_TRUE(
            match.HeadlessMatch::play(std::make_shared<SpellAction>("ben", name, "19,11", card)));
        return match.match().getUnits().back();
    };
    const Piece goose = unit("powder_goose");
    EXPECT_TRUE(goose->isDead());
    // Building "2" is ben's castle, which began with 8, so the burst took 2 from it.
    EXPECT_EQ(match.match().getBuilding("2")->health(), 6) << "the goose has burst beside it";
    // The trap sat on ann's castle as an effect, and is used up once it has sprung.
    EXPECT_FALSE(match.match().getBuilding("1")->hasEffectByName("keg_under_the_page"));
}

TEST(GameCards, TrapsMeetAttackersBeforeTheyStrike) {
    Side match("ann");
    // Two different traps are laid, and the two attacks below each show the work of one.
    match.play("paper_doll", {16, 12});
    match.play("creaking_floor", {16, 12});
    match.match().setCurrentTurn("ben");
    // The archer was the first unit that the constructor placed. Both targets are fetched before
    // the attacks add more units.
    const Piece archer = match.match().getUnits().front();
    const Piece castle = match.match().getBuilding("1");
    const auto attack = [&](std::int32_t x, const Piece& target) {
        // Each attack brings a new squire, placed right beside its target: at 15 next to the
        // archer at 14, at 13 next to the castle at 12.
        const Piece squire = match.unit("squire", "ben", x, 12);
        EXPECT_TRUE(match.HeadlessMatch::play(
            std::make_shared<AttackAction>("ben", squire->id(), target->id())));
        return squire;
    };
    // A squire has 1 attack and the archer 1 health, so this blow would kill it if it landed.
    attack(15, archer);
    EXPECT_EQ(archer->health(), 1) << "the doll took it";
    EXPECT_TRUE(attack(13, castle)->isDead());
    // Still the 8 it began with: the squire died before its blow could count.
    EXPECT_EQ(castle->health(), 8);
}

}  // namespace
