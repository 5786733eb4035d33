/*
 * Plays one fixed series of moves and attacks several times and compares the saved state as text.
 * The first run has no slow screen; the others draw their delays from different seeds. Any rule
 * that waits for the screen in the wrong order would show up as a different board.
 */
#include <gtest/gtest.h>

#include "rules/state/actions/BoardActions.h"
#include "rules/state/actions/TurnActions.h"
#include "tests/support/Effects.h"
#include "tests/support/Ends.h"
#include "tests/support/Rules.h"
#include "tests/support/SlowScreen.h"

namespace quill {
namespace {

/// Plays part of a match and returns its state.
std::string play(const std::function<void(Injector&)>& screen) {
    test::Rules rules(test::gameContent(), screen);
    const test::Ends ends(rules);
    const auto go = [&](const Action& action) {
        rules.send(action->automatic() ? ActionEvent::PLAY_FROM_REALTIME : ActionEvent::QUEUE,
                   action);
        // Settling after each action keeps the series in order, so delays can only shift what
        // happens within one action.
        rules.settle();
        EXPECT_EQ(ends.of(action), 1);
        EXPECT_TRUE(rules.errors.empty());
    };
    const Piece lancer = rules.unit("lancer", "ann", 14, 13);
    const Piece archer = rules.unit("archer", "ann", 14, 11);
    const Piece priest = rules.unit("priest", "ann", 13, 12);
    const Piece goose = rules.unit("powder_goose", "ben", 17, 12);
    const Piece hidden = rules.unit("deckhand", "ben", 16, 14);
    rules.give(hidden, "fog");
    rules.unit("deckhand", "ben", 18, 12);
    // Effects that act during or after a walk are where a slow screen could change the order: the
    // priest casts on the tiles it enters, next to units that others have just moved.
    test::lay(priest, "onMovement keg_burst");
    test::lay(lancer, "healthRegen 1");

    go(std::make_shared<MoveAndAttackAction>("ann", archer->id(), TileList{{15, 11}}, goose->id()));
    // The last tile is where the fogged deckhand stands, so this walk runs into an enemy that the
    // lancer's owner can't see.
    go(std::make_shared<MovementAction>("ann", lancer->id(),
                                        TileList{{15, 13}, {15, 14}, {16, 14}}));
    go(std::make_shared<AttackAction>("ann", lancer->id(), hidden->id()));
    go(std::make_shared<MovementAction>("ann", priest->id(), TileList{{14, 12}, {14, 13}}));
    go(std::make_shared<AttackAction>("ann", priest->id(), lancer->id()));
    go(std::make_shared<HealthRegenAction>("ann"));
    return json::serialize(rules.state().save());
}

TEST(Screen, ChangesNothingOnTheBoardHoweverSlowItIs) {
    const std::string board = play({});
    // The seeds give different but repeatable delays, so a failure can be played again.
    for (const std::uint64_t seed : {1, 2, 3, 4, 5}) {
        EXPECT_EQ(play(test::slowScreen(2, seed)), board);
    }
}

}  // namespace
}  // namespace quill
