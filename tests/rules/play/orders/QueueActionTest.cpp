/*
 * Checks the queue that plays actions one after another, the rules that allow or refuse an action,
 * and the limits a lesson puts on the player. The fixture sets up a small board and an end-turn
 * server that answers when the test calls its stored callback, so actions can be queued while the
 * turn is still undecided. Listeners write what happens into two strings: begun holds the types of
 * the actions that started, news what the queue told of itself. Tests compare these strings whole,
 * so order and number of the events count as well.
 */
#include <gtest/gtest.h>

#include "rules/play/effects/CombatActionModel.h"
#include "rules/play/orders/ActionsValidation.h"
#include "rules/play/orders/QueueAction.h"
#include "rules/play/triggers/EffectsManager.h"
#include "rules/play/turns/SubmitTurn.h"
#include "rules/play/tutorial/NuxEvent.h"
#include "rules/play/tutorial/NuxRestrict.h"
#include "rules/state/actions/ActionEvent.h"
#include "rules/state/actions/BoardActions.h"
#include "rules/state/actions/SpellAction.h"
#include "rules/state/actions/TurnActions.h"
#include "rules/state/match/ActionQueueEvent.h"
#include "rules/state/match/MatchEvent.h"
#include "rules/state/outside/EndTurnExchange.h"
#include "tests/support/Rules.h"

namespace quill {
namespace {

// The path lists the tiles to walk over without the one the unit stands on: the squire on 14,12
// takes one step with {{15, 12}}.
Action move(const Piece& unit, TileList path) {
    return std::make_shared<MovementAction>(unit->owner(), unit->id(), path);
}
// A heal is built in the same way, with a priest as the actor and a friend as the target.
Action attack(const Piece& actor, const Piece& target) {
    return std::make_shared<AttackAction>(actor->owner(), actor->id(), target->id());
}

/// A server that takes its time.
struct SlowServer : EndTurnExchange {
    // Keeps the callback instead of calling it, which leaves the turn open until the test calls
    // verdict. A later ask replaces the earlier callback, and calling verdict before the first ask
    // would throw, as an empty std::function does.
    void ask(const std::shared_ptr<EndTurnAction>&,
             const std::function<void(bool)>& answer) override {
        verdict = answer;
    }
    std::function<void(bool)> verdict;
};

class QueueActionTest : public testing::Test {
protected:
    // The pieces below are member initialisers and so are on the board before these listeners are
    // attached.
    QueueActionTest() {
        auto& bus = rules.get<FastEventBus>();
        bus.listen(ActionEvent::BEGUN, life,
                   [this](const Action& action) { begun += std::string(action->type()) + " "; });
        bus.listen(ActionQueueEvent::CANCELLED, life, [this] { news += "cancelled "; });
        bus.listen(ActionQueueEvent::STATUS_UPDATE, life, [this] { news += "done "; });
        bus.listen(NuxEvent::NUX_ACTION_FORBID, life, [this] { news += "forbidden "; });
        bus.listen(ActionQueueEvent::REFUSED, life, [this] { news += "refused "; });
    }
    void queue(const Action& action) { rules.send(ActionEvent::QUEUE, action); }

    // Must stay above rules, whose initialiser hands this pointer to the match.
    std::shared_ptr<SlowServer> server = std::make_shared<SlowServer>();
    test::Rules rules{test::gameContent(),
                      [this](Injector& match) { match.mapInstance<EndTurnExchange>(server); }};
    platform::Lifetime life;
    std::string begun;
    std::string news;
    Piece squire = rules.unit("squire", "ann", 14, 12);
    Piece archer = rules.unit("archer", "ann", 14, 11);
    Piece deckhand = rules.unit("deckhand", "ben", 16, 11);
};

TEST_F(QueueActionTest, RunsOneActionAfterTheOtherUntilOneIsRefused) {
    // The end of the turn goes first and holds up the queue, so the move and the attack have to
    // wait behind it.
    rules.get<SubmitTurn>().submit();
    queue(move(squire, {{15, 12}}));
    queue(attack(archer, deckhand));
    rules.settle();
    EXPECT_EQ(begun, "endTurn ") << "the server hasn't answered yet";
    // A refusal from the server leaves the turn with Ann, and the waiting actions then run in the
    // order they were queued.
    server->verdict(false);
    rules.settle();
    EXPECT_EQ(begun, "endTurn move attack ");
    // Three actions have run, but the queue tells once that it is done.
    EXPECT_EQ(news, "done ");
    EXPECT_EQ(rules.match().currentTurn(), "ann");

    // Just news is emptied here; begun goes on growing, which is why the next expectation starts
    // with the three earlier types.
    news.clear();
    rules.get<SubmitTurn>().submit();
    queue(attack(squire, deckhand));  // out of its reach
    // This move would be fine by itself. It never begins because the refused attack before it
    // cancels the rest of the queue.
    queue(move(archer, {{14, 10}}));
    server->verdict(false);
    rules.settle();
    EXPECT_EQ(begun, "endTurn move attack endTurn ");
    EXPECT_EQ(news, "refused cancelled ");
    EXPECT_FALSE(rules.get<QueueAction>().isPlaying());
}

TEST_F(QueueActionTest, ForgetsWhatWaitedWhenTheTurnPasses) {
    rules.get<SubmitTurn>().submit(true);
    queue(move(squire, {{15, 12}}));
    server->verdict(true);
    // The same answer comes twice, yet the turn must pass once and stay with Ben.
    server->verdict(true);
    rules.settle();
    EXPECT_EQ(rules.match().currentTurn(), "ben");
    // The squire hasn't left its tile, so the queued move was dropped and not carried out in Ben's
    // turn.
    EXPECT_EQ(squire->tile(), (Tile{14, 12}));
    EXPECT_FALSE(rules.get<QueueAction>().isPlaying());

    queue(std::make_shared<SurrenderAction>("ann"));
    rules.settle();
    rules.load(test::matchRecord(), test::matchState());
    // The stored callback dates from before the load. If it still worked, it would pass the turn
    // in the newly loaded match.
    server->verdict(true);
    rules.settle();
    EXPECT_EQ(rules.match().currentTurn(), "ann") << "the answer was for another match";
}

TEST_F(QueueActionTest, AllowsWhatTheRulesAllowAndSaysWhyNot) {
    const Piece cannoneer = rules.unit("cannoneer", "ann", 16, 12);
    const Piece gunner = rules.unit("cannoneer", "ann", 17, 10);
    const Piece priest = rules.unit("priest", "ann", 13, 12);
    const Piece griffon = rules.unit("griffon", "ben", 19, 13);
    const Piece tired = rules.unit("squire", "ann", 13, 14);
    rules.get<CombatActionModel>().usedMove(tired->id());
    const Piece busy = rules.unit("archer", "ann", 15, 10);
    rules.get<CombatActionModel>().usedAttack(busy->id(), deckhand->id());
    const Piece dead = rules.unit("squire", "ann", 12, 10);
    // The piece has no health left but isn't taken off the board, so an order for it can still be
    // checked.
    dead->setHealth(0);
    const Piece fresh = rules.unit("archer", "ann", 15, 14);
    rules.get<EffectsManager>().add(fresh, "summon_sick_attack", 1);
    const Piece stuck = rules.unit("archer", "ann", 18, 11);
    rules.get<EffectsManager>().add(stuck, "freeze", 1);
    const Piece lancer = rules.unit("lancer", "ben", 18, 10);
    // Both need room for healing. Since stuck is wounded too, its row can fail by range alone,
    // while the unhurt tired one gives NO_TARGET.
    for (const Piece& wounded : {squire, stuck}) wounded->setHealth(1);
    const HandCard card = rules.match().getSpells("ann").front();
    const auto both = [](const Piece& actor, TileList path, const Piece& target) {
        return std::make_shared<MoveAndAttackAction>(actor->owner(), actor->id(), path,
                                                     target->id());
    };
    // The aim is text, "x,y" for a tile. The player can differ from the holder of the card, which
    // the last row uses.
    const auto cast = [&](const char* aim, const char* player = "ann") {
        return std::make_shared<SpellAction>(player, card->name, aim, card);
    };
    // The rows share one board, since the actions are checked and not sent. Reach can be followed
    // by the tiles: the deckhand stands on 16,11, too close for the cannoneer on 16,12, but after
    // a step to 15,12 it is far enough away.
    const struct {
        const char* name;
        Action action;
        // Empty means that the action is allowed.
        std::optional<Refusal> refusal;
    } rows[] = {
        {"a move", move(squire, {{14, 13}, {15, 13}}), {}},
        {"without a path", move(squire, {}), Refusal::NO_WAY},
        {"too far", move(squire, {{15, 12}, {15, 13}, {15, 14}}), Refusal::NO_WAY},
        {"from where it no longer stands", move(squire, {{15, 13}}), Refusal::NO_WAY},
        {"onto somebody", move(squire, {{13, 12}}), Refusal::NO_WAY},
        {"of the dead", move(dead, {{12, 11}}), Refusal::NOT_NOW},
        {"after the last move", move(tired, {{14, 14}}), Refusal::NO_WAY},
        {"of the opponent's unit", move(griffon, {{18, 13}}), Refusal::NOT_NOW},
        {"an attack", attack(archer, deckhand), {}},
        {"after the last attack", attack(busy, deckhand), Refusal::HAS_ATTACKED},
        {"beyond its range", attack(squire, deckhand), Refusal::TOO_FAR},
        {"too close", attack(cannoneer, deckhand), Refusal::TOO_CLOSE},
        {"of who has just arrived", attack(fresh, deckhand), Refusal::JUST_ARRIVED},
        {"of who is frozen", attack(stuck, lancer), Refusal::FROZEN},
        {"a heal", attack(priest, squire), {}},
        {"a heal beyond its range", attack(priest, stuck), Refusal::TOO_FAR},
        {"a heal of who lacks nothing", attack(priest, tired), Refusal::NO_TARGET},
        {"a walk to an attack", both(squire, {{15, 12}, {15, 11}}, deckhand), {}},
        {"that ends too far away", both(squire, {{15, 12}}, griffon), Refusal::TOO_FAR},
        {"that ends too close", both(gunner, {{17, 11}}, deckhand), Refusal::TOO_CLOSE},
        {"that begins there", both(cannoneer, {{15, 12}}, deckhand), {}},
        {"a card", cast("13,11"), {}},
        {"a card beside the board", cast("3,11"), Refusal::WRONG_TARGET},
        {"between two tiles", cast("13.5,11"), Refusal::WRONG_TARGET},
        {"without a target", cast(""), Refusal::WRONG_TARGET},
        {"for the opponent", cast("13,11", "ben"), Refusal::NOT_NOW},
    };
    for (const auto& row : rows) {
        EXPECT_EQ(rules.get<ActionsValidation>().check(row.action), row.refusal) << row.name;
    }
    // The same card at the same tile passed in the table above, so the missing card is what makes
    // the difference.
    rules.match().removeSpell("ann", card);
    EXPECT_FALSE(rules.get<ActionsValidation>().isValid(cast("13,11"))) << "the card is gone";
}

TEST_F(QueueActionTest, AllowsWhatTheLessonAllows) {
    auto& lesson = rules.get<NuxRestrict>();
    const Action step = move(squire, {{15, 12}});
    const Action blow = attack(archer, deckhand);
    const Action card = std::make_shared<SpellAction>("ann", "archer", "13,11");
    // A card aimed at a piece carries the id of the piece where the one above carries a tile.
    const Action healing = std::make_shared<SpellAction>("ann", "archer", squire->id());
    // No row lists this one, so ending the turn is forbidden under each of these lessons.
    const Action turn = std::make_shared<EndTurnAction>();
    const std::vector<Action> actions = {step, blow, card, healing, turn};
    const struct {
        const char* name;
        // Runs inside the loop, after the reset, and not when the table is built.
        std::function<void()> set;
        std::vector<Action> allowed;
    } rows[] = {
        {"nothing", [&] { lesson.setPreventAllActions(true); }, {}},
        {"a card on a tile",
         [&] {
             lesson.forceSpawnPoint = Tile{13, 11};
         },
         {card}},
        {"on another tile",
         [&] {
             lesson.forceSpawnPoint = Tile{13, 12};
         },
         {}},
        {"a move",
         [&] {
             lesson.forceMove = Tile{15, 12};
         },
         {step}},
        {"an attack on a unit", [&] { lesson.forceAttackTarget = deckhand; }, {blow}},
        {"on another one", [&] { lesson.forceAttackTarget = squire; }, {step}},
        {"any attack", [&] { lesson.forceAttackAny = true; }, {blow}},
        {"a card on a piece", [&] { lesson.setForceSpellAttack(true); }, {healing}},
    };
    for (const auto& row : rows) {
        SCOPED_TRACE(row.name);
        // Clears what the row before has set. Otherwise the ban on all actions from the first row
        // would still forbid the card in the second.
        rules.send(MatchEvent::RESET);
        row.set();
        for (const Action& action : actions) {
            // The count compares pointers, so a row has to list the very objects made above and
            // not equal copies.
            EXPECT_EQ(!lesson.forbids(action), std::ranges::count(row.allowed, action) == 1)
                << action->type();
        }
    }
    // The last row still holds, and it allows just the card on a piece. The step is therefore
    // turned away with the lesson's own event and without "refused ".
    queue(step);
    EXPECT_EQ(news, "cancelled forbidden ");
}

}  // namespace
}  // namespace quill
