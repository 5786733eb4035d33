/*
 * Plays random matches on two rule engines side by side and requires equal saved states after each
 * accepted action and each turn's end. Actions are chosen and played on the server's match first;
 * follow then passes their saved form to Ben's client, and endTurn hands both the same chance
 * values. After either of these, finish lets the client catch up, or reload midway, before compare
 * looks at both. The choices come from one seeded generator, so the number and order of draws
 * decide what a seed plays.
 */
#include <fmt/format.h>
#include <gtest/gtest.h>

#include "base/LoggedError.h"
#include "platform/data/Random.h"
#include "rules/play/combat/AttackTargetStrategy.h"
#include "rules/play/movement/Pathing.h"
#include "rules/play/orders/CreateCombinedMoveAndAttack.h"
#include "rules/play/orders/LoadSupportContext.h"
#include "rules/play/targets/SpellTargetStrategy.h"
#include "rules/state/actions/ActionEvent.h"
#include "rules/state/actions/ActionTypeMap.h"
#include "rules/state/actions/BoardActions.h"
#include "rules/state/actions/SpellAction.h"
#include "rules/state/actions/TurnActions.h"
#include "rules/state/cards/PlayerSpells.h"
#include "rules/state/cards/Spell.h"
#include "rules/state/cards/SpellModel.h"
#include "rules/state/match/MapObjectIndex.h"
#include "tests/support/Rules.h"
#include "tests/support/SlowScreen.h"

namespace quill {
namespace {

/// Two players who do whatever the dice and the rules let them, with cards of the whole game. The
/// server's match and that of Ben's client, which has a slow screen, must come out the same.
class RandomPlay {
public:
    explicit RandomPlay(std::uint64_t seed)
        : dice_(seed), ben_(test::gameContent(), test::slowScreen(1, seed)) {
        // The listeners are in place before load, so an error logged while a match is loading
        // fails the test too.
        for (test::Rules* match : {&server_, &ben_}) {
            match->get<FastEventBus>().listen(
                LOG_ERROR, life_, [](const LoggedError& error) { ADD_FAILURE() << error.message; });
        }
        // The state is built once and loaded into both matches, so they can't differ from the
        // start.
        const json::object state = makeState();
        for (test::Rules* match : {&server_, &ben_}) match->load(test::matchRecord(), state);
        ben_.sit("ben");
    }

    void takeTurn() {
        const std::string player = server_.match().currentTurn();
        // Twelve is the number of attempts, not of actions: a missing or refused action uses one
        // up as well.
        for (int i = 0; i < 12 && server_.victor().empty(); ++i) {
            const Action action = dice_.below(4) == 0 ? playCard(player) : moveUnit(player);
            // The client hears of accepted actions alone. If it got a refused one, it would do
            // something that the server's match never did.
            if (action && server_.play(action)) follow(*action);
        }
        endTurn(player);
    }
    bool isOver() { return !server_.victor().empty(); }
    int played() const { return played_; }

private:
    json::object makeState() {
        json::object state = test::matchState();
        json::array cards;
        const json::object content = test::gameContent();
        for (const json::value& card : content.at("Spell").as_array()) {
            // The id is taken before the card is added, so three cards get 1, 2 and 3. idCounter
            // below then becomes 3, the last id in use.
            cards.push_back({{"id", cards.size() + 1}, {"name", card.at("name")}});
        }
        for (json::value& hand : state["spellHand"].as_array()) {
            hand.as_object()["cardHandWithData"] = cards;
            hand.as_object()["idCounter"] = cards.size();
        }
        for (json::value& purse : state["resources"].as_array()) {
            purse.as_object()["amount"] = 20;
        }
        return state;
    }
    template <class List>
    const auto& pick(const List& list) {
        // The list must not be empty, as there would be no index to draw. The result refers into
        // the list, so callers copy it or use it up within the same expression.
        return list[dice_.below(list.size())];
    }

    Action playCard(const std::string& player) {
        const auto cards = server_.match().getSpells(player);
        if (cards.empty()) return nullptr;
        const HandCard card = pick(cards);
        const auto action =
            std::make_shared<SpellAction>(player, card->name, aim(player, card), card);
        const Spell* spell = server_.get<SpellModel>().getSpell(card->name, "1");
        // A price is drawn even for cards that cost no discard, so this step takes one draw for
        // each card. It can be the played card itself; the server's match decides whether that
        // goes.
        const HandCard price = pick(cards);
        if (spell->discard != 0) action->spellData.discard = {{price->id, price->name}};
        return action;
    }
    std::string aim(const std::string& player, const HandCard& card) {
        const auto& strategy = server_.get<SpellTargetStrategy>();
        const SpellTargetInfo& info = strategy.getTargetInfo(card->name);
        if (info.isCombatTargetType()) {
            // Combat targets are named by the id of a piece, all other targets by a position
            // written as "x,y".
            const Pieces targets = strategy.getSpellTargets(card->name, card, player);
            return targets.empty() ? "" : pick(targets)->id();
        }
        if (info.type != SpellTargetInfo::TYPE_AREA) return "16.5,12.5";
        // Whole tiles from 12 to 20 across and from 10 to 14 down: draws of 8 and 4 give "20,14".
        return fmt::format("{},{}", 12 + dice_.below(9), 10 + dice_.below(5));
    }

    Action moveUnit(const std::string& player) {
        Pieces units = server_.match().getUnits();
        // The list is a copy, so dropping the other player's units from it leaves the match as it
        // is.
        std::erase_if(units, [&](const Piece& unit) { return unit->owner() != player; });
        if (units.empty()) return nullptr;
        // The server's match acts for both players by turns, so it takes the seat of the one who
        // moves before it is asked for targets and paths.
        server_.sit(player);
        const Piece unit = pick(units);
        const auto& attacks = server_.get<AttackTargetStrategy>();
        const Pieces near = attacks.all(unit);
        if (!near.empty()) {
            return std::make_shared<AttackAction>(player, unit->id(), pick(near)->id());
        }
        const auto map = server_.get<Pathing>().getValidMovement(unit);
        const Pieces far = attacks.all(unit, true);
        // An attack from where the unit stands comes first, then a move with an attack, then a
        // move alone. getAction may find no way to combine them and return null, which leads on to
        // the plain move.
        const Action both = far.empty() ? nullptr
                                        : server_.get<CreateCombinedMoveAndAttack>().getAction(
                                              unit, map, pick(far));
        if (both) return both;
        const TileList tiles = map.getTiles();
        if (tiles.empty()) return nullptr;
        const Tile to = pick(tiles);
        return std::make_shared<MovementAction>(player, unit->id(), map.getPath(to.x, to.y));
    }

    /// Ben's client hears of the action as of one of the other player.
    void follow(const IAction& action) {
        ++played_;
        const json::object message = action.save();
        // The client gets a new action filled from the saved message, so it shares no object with
        // the server's and anything that save leaves out shows up as a difference.
        const Action copy = ActionTypeMap::get(action.type());
        copy->load(message);
        if (auto* cast = dynamic_cast<SpellAction*>(copy.get())) {
            // The card must be the one in Ben's own match, found by its id, not the object that
            // the server's match holds.
            cast->setLocalSpell(
                ben_.match().getPlayerSpells(cast->owner)->findByCardId(cast->cardId));
        }
        ben_.send(ActionEvent::PLAY_FROM_REALTIME, copy);
        finish();
        compare(json::serialize(message));
    }

    void endTurn(const std::string& player) {
        if (isOver()) return;
        json::array pieces, cards;
        for (int i = 0; i < 20; ++i) {
            // Pieces may be drawn more than once, and the same twenty serve both lists of targets.
            pieces.emplace_back(pick(server_.match().getCombatObjects())->id());
            cards.emplace_back(1 + dice_.below(9));
        }
        const json::object chance = {
            {"randomTargets", pieces}, {"randomEnemyList", pieces}, {"randomCardList", cards}};
        EXPECT_TRUE(server_.endTurn(player, chance));
        // The chance goes in before the action that ends the turn, so that it is there when the
        // steps of the turn begin.
        ben_.state().loadChance(chance, ben_.state().turnCount);
        const auto end = std::make_shared<EndTurnAction>();
        end->owner = player;
        ben_.send(ActionEvent::DO, Action(end));
        finish();
        compare(player + " ends the turn");
    }

    /// Ben's client sees it to its end, or loads the match anew in the midst of it, as after a
    /// broken connection. Then nothing of it may go on.
    void finish() {
        if (dice_.below(5) == 0) {
            // Up to 19 waiting steps are run before the reload, fewer if none is left. The match
            // is thus cut off at different points of an action.
            for (auto steps = dice_.below(20); steps > 0 && ben_.tweener.next(); --steps) {
                ben_.tweener.advance(*ben_.tweener.next());
            }
            const auto support =
                std::make_shared<json::object>(server_.get<LoadSupportContext>().save());
            ben_.load(server_.match().current()->save(), server_.state().save(), support);
            // Loading is followed by taking the seat again, just as in the constructor.
            ben_.sit("ben");
        }
        ben_.settle();
    }
    void compare(const std::string& after) {
        // A failed ASSERT leaves this method but not its callers; the loop in the test stops the
        // match by asking HasFailure.
        ASSERT_EQ(json::serialize(server_.state().save()), json::serialize(ben_.state().save()))
            << after;
        for (const Piece& piece : server_.match().getCombatObjects()) {
            if (piece->isDead()) continue;
            // Comparing states can't show an index that is wrong in itself, so each living piece
            // must also be found on its own tile.
            EXPECT_EQ(server_.get<MapObjectIndex>().getOccupant(piece->x(), piece->y()), piece)
                << piece->name() << " shares its tile after " << after;
        }
    }

    platform::Random dice_;
    test::Rules server_;
    test::Rules ben_;
    // Declared after the matches and therefore destroyed before them, so the listeners' lifetime
    // ends while both buses still exist.
    platform::Lifetime life_;
    int played_ = 0;
};

// After a failure the later seeds play no turns, so their counts of actions fail as well; the
// first message is the one to read. The count is there so that a match in which nearly everything
// is refused doesn't pass.
TEST(RandomPlay, ComesOutTheSameForBothPlayers) {
    for (std::uint64_t seed = 1; seed <= 5; ++seed) {
        SCOPED_TRACE(seed);
        RandomPlay match(seed);
        for (int turn = 0; turn < 30 && !match.isOver() && !testing::Test::HasFailure(); ++turn) {
            match.takeTurn();
        }
        EXPECT_GT(match.played(), 10);
    }
}

}  // namespace
}  // namespace quill
