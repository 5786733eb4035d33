#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "client/core/board/EngineMouseEvent.h"
#include "client/core/board/ObjectView.h"
#include "client/core/looks/LookTables.h"
#include "client/views/board/AnimationManager.h"
#include "client/views/board/CombatObjectContainer.h"
#include "client/views/board/CombatObjectDisplay.h"
#include "client/views/board/PieceLabels.h"
#include "client/views/board/PointerFeedback.h"
#include "client/views/board/TileFeedbacks.h"
#include "client/views/show/ScreenShow.h"
#include "platform/data/Json.h"
#include "platform/data/Xml.h"
#include "platform/sound/SoundDevice.h"
#include "platform/text/Font.h"
#include "platform/text/Text.h"
#include "rules/play/StartRules.h"
#include "rules/play/effects/StealthDisplayStrategy.h"
#include "rules/play/movement/PathingEvent.h"
#include "rules/play/show/CombatAnimator.h"
#include "rules/play/show/GameDisplayEvent.h"
#include "rules/play/turns/DoStealthHint.h"
#include "rules/state/actions/ActionEvent.h"
#include "rules/state/actions/ActionPlaybackEvent.h"
#include "rules/state/actions/BoardActions.h"
#include "rules/state/actions/PlayerChoice.h"
#include "rules/state/actions/SpellAction.h"
#include "rules/state/match/MatchEvent.h"
#include "rules/state/outside/GameScreen.h"
#include "rules/state/pieces/CombatObjectEvent.h"
#include "rules/state/pieces/EffectsModel.h"
#include "tests/support/Match.h"

namespace quill {
class CombatObjectDisplayState;
}  // namespace quill

namespace quill {
namespace {

/// A match with the board's own screen, though nothing is drawn.
class BoardMatch : public test::Client {
public:
    BoardMatch() {
        injector.mapInstance(fonts_);
        injector.mapInstance(*sound_);
        mapScreenShow(injector);
        openStorage();
        get<Auth>().saveId("ann");
        test::loadContent(*this, test::gameContent());
        startRules(injector);
        load();
    }

    void load(const json::object& state = test::matchState()) {
        get<ChangeCombatObjects>().loadNewMatch(MatchDataSet::read(test::matchRecord(), state));
    }

    Piece unit(const char* name, const char* owner, std::int32_t x, std::int32_t y) {
        const Piece piece = get<UnitFactory>().create(name, name, owner, {x, y});
        get<MatchModel>().addObject(piece);
        get<ChangeCombatObjects>().addInstance(piece);
        return piece;
    }
    void begin(const Action& action) { send(ActionEvent::DO, action); }
    void wait(double seconds) {
        for (double passed = 0; passed < seconds; passed += 0.02) advance(0.02);
    }
    MatchData& state() { return *get<MatchModel>().matchData(); }
    CombatObjectDisplay& board() { return get<CombatObjectDisplay>(); }

private:
    platform::Fonts fonts_{display};
    std::unique_ptr<platform::SoundDevice> sound_ = platform::makeSilentSoundDevice();
};

/// Ann's knight goes to Ben's snail, strikes it and is struck; her archer shoots at it, too.
template <class Match>
std::vector<Action> fight(Match& match) {
    const Piece knight = match.unit("shield_knight", "ann", 14, 12);
    const Piece archer = match.unit("archer", "ann", 14, 11);
    const Piece snail = match.unit("snail_corsair", "ben", 16, 12);
    return {
        std::make_shared<MoveAndAttackAction>("ann", knight->id(), TileList{{15, 12}}, snail->id()),
        std::make_shared<AttackAction>("ann", archer->id(), snail->id())};
}

/// The same fight just after the knight has set out.
Piece setOut(BoardMatch& match) {
    const Action walk = fight(match)[0];
    match.wait(1);
    match.begin(walk);
    match.wait(0.1);
    return match.get<MatchModel>().getUnit(*actingPiece(*walk));
}

TEST(BoardMatch, ComesToTheSameBoardAsWithoutAScreen) {
    test::Rules rules;
    for (const Action& action : fight(rules)) ASSERT_TRUE(rules.play(action)) << action->type();
    BoardMatch match;
    const auto actions = fight(match);
    match.wait(1);
    for (const Action& action : actions) {
        match.begin(action);
        match.wait(8);
    }
    EXPECT_EQ(json::serialize(match.state().getRemoteValidationState()),
              json::serialize(rules.state().getRemoteValidationState()));
    EXPECT_FALSE(match.get<AnimationManager>().isAnimating());
}

TEST(BoardMatch, TheBoardFollowsWhenTheStepsAreCancelled) {
    BoardMatch match;
    const Piece knight = setOut(match);
    const auto figure = match.get<ObjectView>().find(knight->id());
    const double start = figure->point().x;
    match.send(ActionPlaybackEvent::CANCEL);
    match.wait(0.1);
    EXPECT_GT(figure->point().x, start + 60) << "it stands where its piece is";
    EXPECT_EQ(knight->x(), 15);
}

TEST(BoardMatch, APieceArrivesThoughTheBoardIsShownAnewMeanwhile) {
    BoardMatch match;
    const Piece knight = setOut(match);
    const auto figure = match.get<ObjectView>().find(knight->id());
    match.get<ChangeCombatObjects>().updateDisplays();
    const double start = figure->point().x;
    match.wait(8);
    EXPECT_EQ(knight->x(), 15);
    EXPECT_GT(figure->point().x, start + 60) << "it stands where its piece is";
}

TEST(BoardMatch, WhoWalkedStandsStillWhenTheMatchIsLoadedAnew) {
    BoardMatch match;
    const auto figure = match.get<ObjectView>().find(setOut(match)->id());
    EXPECT_EQ(figure->animation(), "walk");
    match.load(match.state().save());
    match.wait(1);
    EXPECT_FALSE(figure->hasLeft());
    EXPECT_EQ(figure->animation(), "idle");
}

TEST(BoardMatch, CanBeLeftInTheMiddleOfAWalk) {
    BoardMatch match;
    match.start<CombatObjectDisplayState>();
    const auto actions = fight(match);
    match.wait(1);
    const Piece knight = match.get<MatchModel>().getUnit(*actingPiece(*actions[0]));
    knight->addEffect(match.get<EffectsModel>().get("fog", "1"), 1);
    match.begin(actions[0]);
    match.wait(0.1);
    match.get<MatchModel>().clear();
    EXPECT_NO_THROW(match.send(MatchEvent::RESET));
    match.send(MatchEvent::EXIT_GAME_MODE);
    match.wait(1);
    EXPECT_TRUE(match.board().getContainers().empty());
}

TEST(BoardMatch, MarksTheTileOnWhichTheNextOrderWouldAct) {
    GameScreen screen;
    BoardMatch match;
    match.injector.mapInstance(screen);
    match.start<MouseoverTilesFeedback>();
    const Piece knight = match.unit("shield_knight", "ann", 14, 12);
    const Piece goose = match.unit("deckhand", "ben", 16, 12);
    match.get<PlayerChoice>().selected = knight;
    match.send(PathingEvent::SHOW_MOVE_PATHS, knight);
    const struct {
        const char* name;
        Tile tile;
        bool isMarked;
    } rows[] = {
        {"a tile to go to", {15, 12}, true},
        {"an enemy to strike after a step", {16, 12}, true},
        {"too far", {18, 14}, false},
        {"off the board", {9, 12}, false},
    };
    for (const auto& row : rows) {
        SCOPED_TRACE(row.name);
        match.send(EngineMouseEvent::MOUSE_MOVE, {.tile = row.tile});
        EXPECT_EQ(match.get<MouseoverTilesFeedback>().isShowing(), row.isMarked);
    }
    match.send(EngineMouseEvent::MOUSE_MOVE, {.tile = {15, 12}});
    match.send(PathingEvent::HIDE_MOVE_PATHS);
    EXPECT_FALSE(match.get<MouseoverTilesFeedback>().isShowing());
}

TEST(BoardMatch, TheThreatOfAnEnemyMovesWithIt) {
    BoardMatch match;
    match.start<UnitEnemyRangeFeedback>();
    const Piece goose = match.unit("deckhand", "ben", 20, 14);
    const auto isMarked = [&](const char* tile) {
        return match.get<ObjectView>().isReady(std::string("feedbackTileEnemyRange") + tile);
    };
    match.send(GameDisplayEvent::SHOW_ATTACK_TILES, goose);
    EXPECT_TRUE(isMarked("1914"));
    EXPECT_FALSE(isMarked("1614"));
    const Action walk =
        std::make_shared<MovementAction>("ben", goose->id(), TileList{{19, 14}, {18, 14}});
    match.begin(walk);
    match.wait(4);
    EXPECT_TRUE(isMarked("1614"));
    goose->setHealth(0);
    match.send(ActionEvent::DISPLAY_COMPLETE, walk);
    EXPECT_FALSE(isMarked("1914"));
}

TEST(BoardMatch, ACastleShowsFromWhereItCanBeStruck) {
    BoardMatch match;
    match.start<UnitEnemyRangeFeedback>();
    match.send(GameDisplayEvent::SHOW_ATTACK_TILES, match.get<MatchModel>().getBuilding("2"));
    for (const char* tile : {"1912", "2011", "2013", "1911"}) {
        const bool isMarked =
            match.get<ObjectView>().isReady(std::string("feedbackTileEnemyRange") + tile);
        EXPECT_EQ(isMarked, std::string(tile) != "1911") << tile;
    }
}

TEST(BoardMatch, WhatFollowsAChainWaitsForItsLastLink) {
    BoardMatch match;
    match.get<AnimationRepository>().load(
        *platform::parseXml(R"(<List><Animation name="spark" continueTime="200"/></List>)"));
    ChainDisplayData chain;
    chain.addInstance(match.unit("deckhand", "ben", 16, 12), 0);
    chain.addInstance(match.unit("deckhand", "ben", 17, 12), 3);
    chain.addInstance(match.unit("deckhand", "ben", 16, 13), 1);
    bool goesOn = false;
    match.get<CombatAnimator>().spellAnimation(
        {.action = std::make_shared<SpellAction>("ann", "spark", "16,12", nullptr),
         .chain = chain,
         .data = SpellSpriteData{.animationName = "spark", .chainTime = 0.1}},
        [&] { goesOn = true; }, {});
    match.wait(0.46);
    EXPECT_FALSE(goesOn);
    match.wait(0.06);
    EXPECT_TRUE(goesOn);
}

TEST(BoardMatch, SomethingFliesFromWhoeverActsOfTheirOwnAccord) {
    for (const char* actor : {"ghost_writer", "bat_clerk"}) {
        BoardMatch match;
        match.unit(actor, "ann", 13, 11);
        match.unit("squire", "ben", 19, 10);
        const Piece goose = match.unit("powder_goose", "ben", 16, 13);  // has a last will
        match.wait(1);
        match.begin(std::make_shared<SpellAction>("ann", "searing_light", goose->id()));
        bool flies = false;
        for (int i = 0; i < 500 && !flies; ++i) {
            match.wait(0.02);
            flies = match.get<ObjectView>().find("projectile-arrow1") != nullptr;
        }
        EXPECT_TRUE(flies) << actor;
    }
}

TEST(BoardMatch, TheHintAtAHiddenPieceKeepsItsNumbersSecret) {
    BoardMatch match;
    match.start<CombatObjectDisplayState>();
    const Piece goose = match.unit("deckhand", "ben", 16, 12);
    match.wait(1);
    const auto container = match.board().getContainer(goose);
    EXPECT_TRUE(container->stats().visible());
    goose->addEffect(match.get<EffectsModel>().get("fog", "1"), 1);
    match.send(CombatObjectEvent::UPDATE, goose);
    EXPECT_FALSE(container->stats().visible());
    match.get<StealthHint>().owner = "ben";
    match.send(DoStealthHint::STEALTH_HINT_UPDATE);
    match.wait(0.5);
    EXPECT_GT(match.get<ObjectView>().find(goose->id())->alpha(), 0);
    EXPECT_FALSE(container->stats().visible());
}

TEST(BoardMatch, WhoIsStrengthenedByANeighbourShowsItWhenTheNeighbourArrives) {
    BoardMatch match;
    match.start<CombatObjectDisplayState>();
    const Piece squire = match.unit("squire", "ben", 16, 12);
    const Piece hare = match.unit("banner_hare", "ben", 18, 12);
    match.wait(1);
    const auto attack = [&] {
        const auto& last = *match.board().getContainer(squire)->stats().children().back();
        return dynamic_cast<const platform::Text&>(last).text();
    };
    EXPECT_EQ(attack(), "1");
    match.begin(std::make_shared<MovementAction>("ben", hare->id(), TileList{{17, 12}}));
    match.wait(2);
    EXPECT_EQ(attack(), "2");
}

TEST(BoardMatch, ShowsEachPieceOnceAndNoneOfAnotherMatch) {
    BoardMatch match;
    fight(match);
    match.wait(1);
    EXPECT_EQ(match.board().getContainers().size(), 5U);
    match.load();
    match.wait(1);
    EXPECT_EQ(match.board().getContainers().size(), 2U);
}

}  // namespace
}  // namespace quill
