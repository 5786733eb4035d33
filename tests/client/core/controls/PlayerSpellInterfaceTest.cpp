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
    const auto tryToPlay = [&](const char* card, bool tell) {
        match.get<PlayerSpellInterface>().playFromDropValidator(std::make_shared<PlayerSpell>(card),
                                                                {16, 12}, tell);
        return std::exchange(said, {});
    };
    EXPECT_EQ(tryToPlay("captain_honk", true), "error.notEnoughResource");
    EXPECT_EQ(tryToPlay("ink_blot", true), "error.noTargets");
    EXPECT_EQ(tryToPlay("joust", true), "error.invalidCar");
    EXPECT_EQ(tryToPlay("pack_hunt", true), "");
    EXPECT_EQ(dialogs.shown, "dialog.playCard.noTargets.focus");
    for (const char* card : {"captain_honk", "ink_blot", "joust", "pack_hunt"}) {
        EXPECT_EQ(tryToPlay(card, false), "");
    }
    EXPECT_EQ(dialogs.shown, "dialog.playCard.noTargets.focus");
}

/// The player who is asked for a card to discard.
struct Chooser : CardFeedback {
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
    bool isPlayed = true;
    const auto drop = [&] {
        cards.setDraggingSpell(bargain);
        EXPECT_EQ(selection.showTargetsForSpell, bargain);
        cards.playFromDrop(bargain, {16, 12}, [&](bool played) { isPlayed = played; });
        match.settle();
    };
    drop();
    EXPECT_FALSE(isPlayed) << "the player has taken it back";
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
