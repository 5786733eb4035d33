#include <gtest/gtest.h>

#include "client/controller/StateEvent.h"
#include "client/controller/States.h"
#include "client/core/board/GetTileDisplayPoint.h"
#include "client/core/board/ObjectView.h"
#include "client/framework/assets/TextureAtlasLoader.h"
#include "client/views/board/CombatObjectContainer.h"
#include "client/views/board/CombatObjectDisplay.h"
#include "client/views/board/PieceLabels.h"
#include "platform/display/Image.h"
#include "rules/play/orders/TurnBegin.h"
#include "rules/state/actions/ActionEvent.h"
#include "rules/state/actions/ActionTypeMap.h"
#include "rules/state/actions/BoardActions.h"
#include "rules/state/actions/ObjectifyActions.h"
#include "rules/state/actions/SpellAction.h"
#include "tests/support/Board.h"
#include "tests/support/RandomPlayer.h"

namespace quill {
namespace {

/// The figures take their time, and follow the pieces.
TEST(OrdersOnScreen, AreCarriedOutAndSeen) {
    test::Board board;
    int complete = 0;
    const platform::Lifetime life;
    board.get<FastEventBus>().listen(ActionEvent::DISPLAY_COMPLETE, life, [&] { ++complete; });
    const Piece lancer = board.unit("lancer", "ann", 14, 12);
    const Piece squire = board.unit("squire", "ben", 17, 12);
    board.advance(2);
    const auto go = [&](const Action& action) {
        const int before = complete;
        board.get<FastEventBus>().send(ActionEvent::DO, action);
        EXPECT_EQ(complete, before) << "it takes its time";
        for (int i = 0; i < 50 && complete == before; ++i) board.advance(0.1);
        EXPECT_GT(complete, before);
    };
    go(std::make_shared<MovementAction>("ann", lancer->id(), TileList{{15, 12}, {16, 12}}));
    EXPECT_EQ(lancer->tile(), (Tile{16, 12}));
    go(std::make_shared<AttackAction>("ann", lancer->id(), squire->id()));
    const auto cast = [&](const char* card, const std::string& target) {
        const auto action = std::make_shared<SpellAction>("ann", card, target);
        action->isSubAction = action->isAutomatic = true;
        go(action);
    };
    cast("squire", "13,11");
    cast("guard_tower", "13,13");
    const Piece pushed = board.unit("squire", "ben", 15, 10);
    board.advance(1);
    cast("page_turn", pushed->id());
    EXPECT_EQ(pushed->tile(), (Tile{17, 10}));
    cast("terrible_honk", "16,10");
}

/// A match on the screen, and the same one without any, whose actions it shows.
class ShownMatch : public test::Board {
public:
    ShownMatch() {
        get<FastEventBus>().send(StateEvent::SWITCH_STATE, {States::GAME});
        advance(2);
        get<FastEventBus>().listen(ActionEvent::DISPLAY_COMPLETE, life_,
                                   [this](const Action& action) { over_ = action; });
        rules.get<FastEventBus>().listen(ActionEvent::BEGUN, life_, [this](const Action& action) {
            if (!action->subAction()) sent_ = ObjectifyActions::objectify(*action);
        });
    }

    void play(const Action& wish) {
        if (!wish || !rules.play(wish)) return;
        const Action action = ActionTypeMap::get(wish->type());
        action->load(sent_);
        get<FastEventBus>().send(ActionEvent::PLAY_FROM_REALTIME, action);
        for (int i = 0; i < 200 && over_ != action; ++i) advance(0.1);
        compare(json::serialize(sent_));
    }
    void endTurn(const json::object& chance) {
        const std::string player = match().currentTurn();
        rules.endTurn(player, chance);
        state().loadChance(chance, state().turnCount);
        get<TurnBegin>().switchFrom(player);
        for (int i = 0; i < 200 && get<TurnBegin>().isSwitching(); ++i) advance(0.1);
        compare("end of turn");
    }

    test::Rules rules;

private:
    void compare(const std::string& after) {
        SCOPED_TRACE(after);
        advance(2);
        ASSERT_EQ(json::serialize(state().getRemoteValidationState()),
                  json::serialize(rules.state().getRemoteValidationState()));
        for (const Piece& piece : match().getCombatObjects()) {
            const auto figure = get<ObjectView>().find(piece->id());
            ASSERT_EQ(figure != nullptr, !piece->isDead() || piece->name() == "castle");
            if (!figure) continue;
            EXPECT_EQ(figure->animation(), "idle") << piece->name();
            const platform::Point tile = get<GetTileDisplayPoint>().getTilePoint(piece->tile());
            EXPECT_NEAR(figure->point().x, tile.x, 0.1) << piece->name();
            EXPECT_NEAR(figure->point().y, tile.y, 2.1) << piece->name();
        }
    }

    platform::Lifetime life_;
    json::object sent_;
    Action over_;
};

TEST(OrdersOnScreen, LeadToTheSameBoardAsWithoutAScreen) {
    ShownMatch match;
    test::RandomPlayer whim(match.rules, 1);
    for (int turn = 0; turn < 8 && !HasFatalFailure(); ++turn) {
        for (int i = 0; i < 4; ++i) match.play(whim.wish(match.match().currentTurn()));
        match.endTurn(whim.chance());
    }
}

/// Or the fall of who dies of the blow would be missing.
TEST(FigureOnScreen, PlaysWhatBeginsInTheMomentInWhichItHasFinished) {
    test::Board board;
    const std::string squire = board.unit("squire", "ben", 17, 12)->id();
    board.advance(1);
    auto& objects = board.get<ObjectView>();
    for (int frames = 20; frames < 32; ++frames) {
        SCOPED_TRACE(frames);
        objects.play(squire, {"", "hit"});
        for (int i = 0; i < frames; ++i) board.frame();
        objects.play(squire, {"", "attack"});
        board.frame();
        EXPECT_EQ(objects.find(squire)->animation(), "attack");
        board.advance(2);
        EXPECT_EQ(objects.find(squire)->animation(), "idle");
    }
}

/// A match that is loaded anew may have given a piece to the other player.
TEST(FigureOnScreen, HasAHeartInTheColourOfItsSide) {
    test::Board board;
    const Piece goose = board.unit("deckhand", "ben", 16, 12);
    const auto heart = [&] {
        board.advance(1);
        const auto& stats = board.get<CombatObjectDisplay>().getContainer(goose)->stats();
        return dynamic_cast<const platform::Image&>(*stats.children().front()).texture();
    };
    const auto picture = [&](const std::string& color) {
        return board.get<TextureAtlasLoader>().getTexture("ui-everywhere",
                                                          "qm_inGameHealthIcon_" + color);
    };
    EXPECT_EQ(heart(), picture("red"));
    goose->setOwner("ann");
    board.get<ChangeCombatObjects>().updateDisplays();
    EXPECT_EQ(heart(), picture("blue"));
}

}  // namespace
}  // namespace quill
