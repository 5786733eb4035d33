/*
 * Plays actions on a real board and compares what the witness reports with a short text. The
 * lambda act makes the witness, plays the action and returns the deeds of Ann through text. The
 * actions share one board, so their order counts.
 */
#include <gtest/gtest.h>

#include "rules/state/actions/BoardActions.h"
#include "rules/state/actions/SpellAction.h"
#include "server/matches/Witness.h"
#include "tests/support/Rules.h"

namespace server {
namespace {

using quill::Piece;

// Gives the counter, the amount, then teams, creature types and card kinds in that order, for
// example "walk 2 knight; ".
std::string text(const std::vector<Deed>& deeds) {
    std::string text;
    for (const Deed& deed : deeds) {
        text += std::string(deed.counter) + ' ' + std::to_string(deed.amount);
        for (const auto* words : {&deed.teams, &deed.creatureTypes, &deed.cardKinds}) {
            for (const std::string& word : *words) text += ' ' + word;
        }
        text += "; ";
    }
    return text;
}

TEST(Witness, SeesWhatQuestsCount) {
    ::test::Rules rules;
    const auto act = [&](const quill::Action& action) {
        // Must be made before the action is played, and is asked only afterwards.
        const Witness witness(rules);
        EXPECT_TRUE(rules.play(action)) << action->type();
        return text(witness.deedsOf("ann", action.get()));
    };
    const Piece knight = rules.unit("squire", "ann", 14, 12);
    const Piece prey = rules.unit("deckhand", "ben", 16, 13);
    // One point of health lets a single blow defeat it, which is reported as "beat" and not as
    // "hit".
    prey->setHealth(1);
    // The path has two tiles, hence "walk 2", and ends beside the prey.
    EXPECT_EQ(act(std::make_shared<quill::MoveAndAttackAction>(
                  "ann", knight->id(), quill::TileList{{15, 12}, {15, 13}}, prey->id())),
              "walk 2 knight; beat 1 bird pirate; ");

    const Piece archer = rules.unit("archer", "ann", 18, 12);
    EXPECT_EQ(act(std::make_shared<quill::AttackAction>("ann", archer->id(), "2")), "hit 1; ");

    const quill::HandCard card = rules.match().getSpells("ann")[1];
    EXPECT_EQ(act(std::make_shared<quill::SpellAction>("ann", card->name, "13,11", card)),
              "play 1 crusaders knight unit; ");
}

}  // namespace
}  // namespace server
