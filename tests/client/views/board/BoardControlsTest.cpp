#include <gtest/gtest.h>

#include "client/core/board/EngineMouseEvent.h"
#include "client/core/controls/CombatSelectedModel.h"
#include "client/core/controls/PlayerSpellInterface.h"
#include "client/core/controls/SpellInterfaceModel.h"
#include "client/views/board/TileFeedbacks.h"
#include "platform/sound/SoundDevice.h"
#include "rules/play/show/GameDisplayEvent.h"
#include "rules/play/show/PlayerGameControlsEvent.h"
#include "rules/play/turns/VictoryEvent.h"
#include "rules/state/actions/ActionEvent.h"
#include "rules/state/actions/BoardActions.h"
#include "rules/state/actions/PlaybackStateModel.h"
#include "rules/state/actions/PlayerChoice.h"
#include "rules/state/match/MapsModel.h"
#include "rules/state/match/TurnEvent.h"
#include "rules/state/outside/GameScreen.h"
#include "rules/state/pieces/EffectsModel.h"
#include "tests/support/Match.h"

namespace quill {
class GameActionModel;
}  // namespace quill

namespace quill {
namespace {

/// Ann's turn: a knight and an archer, a healer and her patient; Ben's goose stands beside the
/// knight, his cannon far away.
class BoardControls : public testing::Test {
protected:
    BoardControls() {
        client.injector.mapInstance<GameScreen>(screen);
        client.injector.mapInstance(*sound);
        client.start<MapsModel>();
        client.play();
        client.start<UnitMoveTilesFeedback>();
        client.start<GameActionModel>();
        client.listen(ActionEvent::QUEUE, [this](const Action& action) { note(*action); });
        client.listen(PlayerGameControlsEvent::ERROR,
                      [this](const GameError& error) { log += error.error + "; "; });
        client.listen(GameDisplayEvent::SHOW_ATTACK_TILES, [this] { log += "threat; "; });
        knight = client.unit("shield_knight", "ann", 15, 12);
        archer = client.unit("archer", "ann", 13, 10);
        priest = client.unit("priest", "ann", 12, 14);
        nurse = client.unit("nurse", "ann", 12, 10);
        squire = client.unit("squire", "ann", 13, 14);
        goose = client.unit("deckhand", "ben", 16, 12);
        cannon = client.unit("cannoneer", "ben", 20, 10);
        for (const Piece& wounded : {knight, nurse, squire}) wounded->setHealth(1);
    }

    void note(const IAction& action) {
        log += std::string(action.type()) + " ";
        if (const auto* const walk = dynamic_cast<const PathAction*>(&action)) {
            const Tile end = walk->getDestination().value();
            log += std::to_string(end.x) + "," + std::to_string(end.y) + " ";
        }
    }
    void press(Tile tile) { client.send(EngineMouseEvent::MOUSE_DOWN, {.tile = tile}); }
    void move(Tile tile) { client.send(EngineMouseEvent::MOUSE_MOVE, {.tile = tile}); }
    void release(Tile tile) { client.send(EngineMouseEvent::MOUSE_UP, {.tile = tile}); }
    void tap(Tile tile) {
        press(tile);
        release(tile);
    }
    std::string news() { return std::exchange(log, {}); }
    const Piece& selected() { return client.get<CombatSelectedModel>().selected(); }

    std::unique_ptr<platform::SoundDevice> sound = platform::makeSilentSoundDevice();
    GameScreen screen;
    test::MatchClient client{test::gameContentWith(test::readObject(
        R"({"Unit": [{"name": "nurse", "support_cast": 1, "heal": 3, "health": 3}]})"))};
    Piece knight, archer, priest, nurse, squire, goose, cannon;
    std::string log;
};

TEST_F(BoardControls, TapsSelectAndGiveOrders) {
    client.setTexts({{"combatError.outOfRange", "too far"},
                     {"combatError.cannotAttack", "no fighter"},
                     {"combatError.summoningSickness", "too new"}});
    const struct {
        const char* name;
        Piece first;  // tapped first, if any
        Tile tile;
        const char* news;
        Piece selected;
    } rows[] = {
        {"an own piece", nullptr, {15, 12}, "", knight},
        {"an enemy", nullptr, {16, 12}, "threat; ", nullptr},
        {"an empty tile", nullptr, {14, 12}, "", nullptr},
        {"off the board", nullptr, {40, -3}, "", nullptr},
        {"the selected piece", knight, {15, 12}, "", knight},
        {"another own piece", knight, {13, 10}, "", archer},
        {"an enemy within reach", knight, {16, 12}, "attack ", nullptr},
        {"an enemy for whom to step closer", archer, {16, 12}, "moveAndAttack 13,12 ", nullptr},
        {"an enemy too far away", knight, {20, 10}, "too far; ", knight},
        {"a tile to go to", knight, {14, 12}, "move 14,12 ", nullptr},
        {"a tile too far away", knight, {20, 14}, "", nullptr},
        {"a friend to heal", priest, {13, 14}, "attack ", nullptr},
        {"a friend who needs no healing", priest, {13, 10}, "", archer},
        {"a friend too far away to heal", nurse, {15, 12}, "too far; ", knight},
        {"an enemy of who can only heal", nurse, {16, 12}, "no fighter; ", nurse},
    };
    for (const auto& row : rows) {
        SCOPED_TRACE(row.name);
        client.send(PlayerGameControlsEvent::DESELECT);
        if (row.first) tap(row.first->tile());
        tap(row.tile);
        EXPECT_EQ(news(), row.news);
        EXPECT_EQ(selected(), row.selected);
    }
    client.send(PlayerGameControlsEvent::DESELECT);
    knight->addEffect(client.get<EffectsModel>().get("summon_sick_attack", "1"), 1);
    tap(knight->tile());
    tap(goose->tile());
    EXPECT_EQ(news(), "too new; ");
    knight->addEffect(client.get<EffectsModel>().get("charging", "1"), 1);
    tap(goose->tile());
    EXPECT_EQ(news(), "attack ");
}

TEST_F(BoardControls, ATapOnAnEnemyShowsItsThreatUnlessThatIsShown) {
    const auto threat = [this] {
        tap(goose->tile());
        return news();
    };
    EXPECT_EQ(threat(), "threat; ");
    EXPECT_EQ(threat(), "");
    EXPECT_EQ(threat(), "threat; ");
    client.get<PlayerSpellInterface>().setDraggingSpell(client.match().addSpell("ann", "squire"));
    client.get<PlayerSpellInterface>().cancel();
    EXPECT_EQ(threat(), "threat; ") << "the card has hidden it";
    for (const auto& end : {TurnEvent::NEW_TURN, VictoryEvent::FINALIZED}) {
        client.send(end);
        EXPECT_EQ(threat(), "threat; ") << end.name << " has hidden it";
    }
}

TEST_F(BoardControls, DraggingGivesAnOrderAtOnce) {
    const struct {
        const char* name;
        TileList way;
        const char* news;
    } rows[] = {
        {"to a tile", {{15, 12}, {14, 12}}, "move 14,12 "},
        {"to an enemy", {{15, 12}, {16, 12}}, "attack "},
        {"to an enemy by way of a tile",
         {{13, 10}, {14, 10}, {15, 10}, {16, 12}},
         "moveAndAttack 15,10 "},
        {"to a friend", {{12, 14}, {13, 14}}, "attack "},
        {"too far", {{15, 12}, {20, 14}}, ""},
        {"from the ground", {{14, 12}, {16, 12}}, ""},
    };
    for (const auto& row : rows) {
        SCOPED_TRACE(row.name);
        press(row.way.front());
        for (const Tile tile : row.way) move(tile);
        release(row.way.back());
        EXPECT_EQ(news(), row.news);
        EXPECT_EQ(selected(), nullptr);
    }
}

TEST_F(BoardControls, AnotherPieceIsDraggedByItsOwnReachWhileAHealerIsSelected) {
    tap(priest->tile());
    press(archer->tile());
    release(goose->tile());
    EXPECT_EQ(news(), "moveAndAttack 13,12 ");
}

TEST_F(BoardControls, ADragIsOverAlsoWhenATurnBeganMeanwhile) {
    press(knight->tile());
    client.get<PlaybackStateModel>().setPlaying(true);
    release({14, 12});
    client.get<PlaybackStateModel>().setPlaying(false);
    EXPECT_EQ(news(), "");
    EXPECT_EQ(client.get<PlayerChoice>().actor(), nullptr) << "or its targets would be marked";
}

TEST_F(BoardControls, WhoHasWalkedIsSelectedAgainUnlessThePlayerHoldsACardByNow) {
    const auto card = client.match().addSpell("ann", "squire");
    auto& cards = client.get<SpellInterfaceModel>();
    for (const HandCard& held : {HandCard(), card}) {
        cards.setPlayingSpell(held);
        client.send(GameDisplayEvent::MOVEMENT_COMPLETE, {.instance = knight});
        client.advance(0.1);
        EXPECT_EQ(selected(), held ? nullptr : knight);
        client.send(PlayerGameControlsEvent::DESELECT);
    }
}

TEST_F(BoardControls, ATapIsShortAndStaysOnItsTile) {
    press(knight->tile());
    client.advance(0.5);
    release(knight->tile());
    EXPECT_EQ(selected(), knight);
    client.send(PlayerGameControlsEvent::DESELECT);
    press(knight->tile());
    client.advance(0.501);
    release(knight->tile());
    EXPECT_EQ(selected(), nullptr);
    press({14, 12});
    release(knight->tile());
    EXPECT_EQ(selected(), nullptr);
}

TEST_F(BoardControls, WithAMouseOneTapsAndTheEnemyUnderItShowsItsThreat) {
    client.get<Config>().os = OS_PC;
    move(goose->tile());
    EXPECT_EQ(news(), "threat; ");
    press(knight->tile());
    EXPECT_EQ(selected(), nullptr);
    release(goose->tile());
    EXPECT_EQ(news(), "");
    tap(knight->tile());
    move(goose->tile());
    tap(goose->tile());
    EXPECT_EQ(news(), "attack ");
    tap(knight->tile());
    client.send(EngineMouseEvent::RIGHT_CLICK_STAGE);
    EXPECT_EQ(selected(), nullptr);
}

}  // namespace
}  // namespace quill
