#include <gtest/gtest.h>

#include "client/core/controls/PlayerSpellInterface.h"
#include "client/core/controls/SpellInterfaceModel.h"
#include "rules/play/show/CardFeedback.h"
#include "rules/play/show/PlayerGameControlsEvent.h"
#include "rules/state/outside/GameScreen.h"
#include "rules/state/outside/GameTexts.h"
#include "tests/rules/play/casting/Casting.h"

namespace {

using namespace quill;
using test::Casting;

TEST(PlayerSpellInterface, AimsADroppedCard) {
    Casting match(R"({"Spell": [{"name": "comet", "target_type": "area",
                                 "target_value": "force_center", "component": ["honk"]}]})");
    match.unit("squire", "ann", 14, 12);
    const Piece enemy = match.unit("squire", "ben", 16, 13);
    // The target is a string because it may be a tile, a piece's id or a point between tiles such
    // as 16.5,12.5. A squire dropped on 14,11 slips to the nearest tile it may take, but a card
    // aimed at a unit does not: ink_blot on 16,12, right above the enemy, finds nothing. The comet
    // goes to the middle of the board, 16,12, although it was dropped on 12,10.
    const struct {
        const char* card;
        Tile tile;
        std::string target;
    } rows[] = {
        {"squire", {13, 10}, "13,10"},
        {"squire", {14, 11}, "13,11"},  // the nearest
        {"squire", {16, 11}, ""},       // far beside all of them
        {"squire", {11, 10}, ""},
        {"comet", {12, 10}, "16,12"},
        {"ink_blot", {16, 13}, enemy->id()},
        {"ink_blot", {16, 12}, ""},
        {"ink_blot", {14, 12}, ""},
        {"hidden_keg", {20, 14}, "16.5,12.5"},
        {"captain_honk", {13, 10}, ""},  // too dear
    };
    for (const auto& row : rows) {
        const auto card = std::make_shared<PlayerSpell>(row.card);
        EXPECT_EQ(match.get<PlayerSpellInterface>().playFromDropValidator(card, row.tile),
                  row.target)
            << row.card << " on " << row.tile.x << "," << row.tile.y;
    }
}

// Returns the key itself, so that the expected strings name the message and not its wording.
struct Keys : GameTexts {
    std::string get(std::string_view key, const std::vector<std::string>&) const override {
        return std::string(key);
    }
};
struct Dialogs : GameScreen {
    void explain(const std::string& text) override { shown += text; }
    std::string shown;
};

TEST(PlayerSpellInterface, SaysWhyACardCantBePlayed) {
    // Both are mapped by reference and must outlive the match, hence their place before it.
    Keys texts;
    Dialogs dialogs;
    Casting match(R"({"Spell": [
            {"name": "pack_hunt", "target_type": "enemyUnit", "target_value": "meleeCast"},
            {"name": "joust", "restrictions": "requireUnitType|knight", "component": ["draw_1"]}]})",
                  [&](Injector& injector) {
                      injector.mapInstance<GameTexts>(texts);
                      injector.mapInstance<GameScreen>(dialogs);
                  });
    std::string said;
    platform::Lifetime life;
    match.get<FastEventBus>().listen(PlayerGameControlsEvent::ERROR, life,
                                     [&](const GameError& error) { said += error.error; });
    // The callback may only ever report a failure. Both collecting strings are emptied on return,
    // so each expectation sees the messages of its own drop, the error before the dialog.
    const auto say = [&](const char* card, Tile tile = {16, 12}) {
        match.get<PlayerSpellInterface>().playFromDrop(
            std::make_shared<PlayerSpell>(card), tile,
            [](bool isPlayed) { EXPECT_FALSE(isPlayed); });
        return std::exchange(said, {}) + std::exchange(dialogs.shown, {});
    };
    EXPECT_EQ(say("captain_honk"), "error.notEnoughResource");
    EXPECT_EQ(say("ink_blot"), "error.noTargets");
    EXPECT_EQ(say("joust"), "error.invalidCar");
    EXPECT_EQ(say("pack_hunt"), "dialog.playCard.noTargets.focus");
    EXPECT_EQ(say("ink_blot", {11, 12}), "") << "beside the board it was put back";
    // Five friendly squires fill the column x = 16 from top to bottom, which leaves book_stack no
    // room there.
    for (std::int32_t y = 10; y <= 14; ++y) match.unit("squire", "ann", 16, y);
    EXPECT_EQ(say("book_stack"), "error.noRoom");
    EXPECT_EQ(say("blessing", {14, 12}), "") << "the player sees that nobody stands there";

    // In a match with a scenario the same unaffordable card is explained in a dialog and no longer
    // reported as an error.
    match.match().current()->scenario = "nux_2_jun_2017";
    EXPECT_EQ(say("captain_honk"), "dialog.notEnoughGold\n\ndialog.notEnoughGold.explain");
}

/// The player who is asked for a card to discard.
struct Chooser : CardFeedback {
    // Answers at once, within the call. As long as no choice is set it hands over an empty card,
    // which means that the player declines.
    void requestDiscard(const HandCard&, std::function<void(HandCard)> chosen) override {
        chosen(choice);
    }
    HandCard choice;
};

TEST(PlayerSpellInterface, PlaysACardAndDiscardsTheChosenOne) {
    Chooser player;
    Casting match(
        R"({"Spell": [{"name": "bargain", "cost": 1, "discard": 1, "component": ["draw_1"]}]})",
        [&](Injector& injector) { injector.mapInstance<CardFeedback>(player); });
    auto& cards = match.get<PlayerSpellInterface>();
    auto& selection = match.get<SpellInterfaceModel>();
    const HandCard bargain = match.match().addSpell("ann", "bargain");
    // Starts as true so that the first drop, which must report false, also fails the test if the
    // callback is never called.
    bool isPlayed = true;
    const auto drop = [&] {
        cards.setDraggingSpell(bargain);
        EXPECT_EQ(selection.showTargetsForSpell, bargain);
        cards.playFromDrop(bargain, {16, 12}, [&](bool played) { isPlayed = played; });
        match.settle();
    };
    drop();
    EXPECT_FALSE(isPlayed) << "the player has taken it back";
    // A declined discard leaves the selection as it was, and cancelling makes it idle again for
    // the second attempt.
    cards.cancel();
    EXPECT_TRUE(selection.isIdle());

    player.choice = match.hand("ann").findByCardId(4);
    drop();
    EXPECT_TRUE(isPlayed);
    EXPECT_EQ(match.cards("ann"), "squire archer squire");
    EXPECT_EQ(match.hand("ann").findByCardId(4), nullptr);
    EXPECT_EQ(selection.playingSpell(), nullptr);
}

}  // namespace
