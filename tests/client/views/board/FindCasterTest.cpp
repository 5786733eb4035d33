#include <gtest/gtest.h>

#include "client/views/board/SpellAnimation.h"
#include "rules/state/actions/SpellAction.h"
#include "tests/support/Match.h"

namespace quill {
namespace {

TEST(FindCaster, KnowsWhoDoesSomethingOfTheirOwnAccord) {
    test::MatchClient client{test::gameContent()};
    client.play();
    const Piece ghost = client.unit("ghost_writer", "ann", 14, 13);
    const Piece other = client.unit("ghost_writer", "ann", 14, 11);
    const Piece bat = client.unit("bat_clerk", "ann", 13, 12);
    const Piece pot = client.building("ink_cauldron", "ann", 13, 10);
    const struct {
        const char* name;
        const char* player;
        const char* card;
        std::string target;
        bool isSubAction;
        Piece caster;
    } rows[] = {
        {"a ghost", "ann", "footnote_by_a_ghost", other->id(), true, other},
        {"who hears of last wills", "ann", "stamp_duty", bat->id(), true, bat},
        {"who does something else", "ann", "stamp_duty", ghost->id(), true, nullptr},
        {"a building that helps its player", "ann", "drip", "", true, pot},
        {"the player", "ann", "drip", "", false, nullptr},
        {"somebody whom the opponent lacks", "ben", "drip", "", true, nullptr},
    };
    for (const auto& row : rows) {
        SpellAction cast(row.player, row.card, row.target);
        cast.isSubAction = row.isSubAction;
        EXPECT_EQ(client.get<FindCaster>().execute(cast), row.caster) << row.name;
    }
}

}  // namespace
}  // namespace quill
