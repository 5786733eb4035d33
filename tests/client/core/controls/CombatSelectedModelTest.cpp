/*
 * Checks which piece counts as selected during a match, and which events tell the rest of the
 * client about it. The fixture places two pieces for ann and one for ben, and logs three control
 * events, which news() reads and empties. The tests change the selection directly, through deaths
 * and turns, and through finished movements.
 */
#include <gtest/gtest.h>

#include "client/core/controls/CombatSelectedModel.h"
#include "rules/play/effects/ChangeHealth.h"
#include "rules/play/show/GameDisplayEvent.h"
#include "rules/play/show/PlayerGameControlsEvent.h"
#include "rules/play/turns/VictoryEvent.h"
#include "rules/state/match/TurnEvent.h"
#include "tests/support/Match.h"

namespace quill {
namespace {

class CombatSelectedModelTest : public testing::Test {
protected:
    CombatSelectedModelTest() {
        client.listen(PlayerGameControlsEvent::SELECTED, [this] { log += "selected "; });
        client.listen(PlayerGameControlsEvent::SELECTION_CHANGED, [this] { log += "changed "; });
        client.listen(PlayerGameControlsEvent::SHOW_TARGETS, [this] { log += "targets "; });
    }
    std::string news() {
        client.advance(0.1);
        return std::exchange(log, {});
    }

    // Must stay the first member, since the model and the pieces are obtained from it in order of
    // declaration.
    test::MatchClient client;
    CombatSelectedModel& model = client.get<CombatSelectedModel>();
    Piece archer = client.unit("archer", "ann", 14, 12);
    Piece priest = client.unit("priest", "ann", 14, 11);
    Piece deckhand = client.unit("deckhand", "ben", 16, 12);
    std::string log;
};

TEST_F(CombatSelectedModelTest, HoldsOnePieceThatThePlayerMayUse) {
    model.setSelected(archer);
    EXPECT_EQ(news(), "selected changed ");
    // Neither selecting the same piece again nor an enemy's piece has any effect, so no event
    // follows.
    model.setSelected(archer);
    model.setSelected(deckhand);
    EXPECT_EQ(news(), "");
    model.setSelected(priest);
    EXPECT_EQ(model.selected(), priest);
    news();
    // The archer is no longer the selected one, so harm to it leaves the selection alone. The same
    // blow to the priest clears it.
    client.get<ChangeHealth>().execute(archer, -9);
    EXPECT_EQ(model.selected(), priest);
    client.get<ChangeHealth>().execute(priest, -9);
    EXPECT_EQ(model.selected(), nullptr);
    EXPECT_EQ(news(), "changed targets ");
    client.send(TurnEvent::NEW_TURN);
    EXPECT_EQ(news(), "targets ") << "nothing was selected";
    model.setSelected(archer);
    client.send(VictoryEvent::FINALIZED);
    EXPECT_EQ(model.selected(), nullptr);
}

TEST_F(CombatSelectedModelTest, SelectsAMovedUnitAgainWhenItHasSomethingToDo) {
    // The archer at 14,12 has the deckhand two tiles away as a target. The first flag of a move
    // marks a stop on the way, the second a push, and either keeps the archer from being selected
    // again.
    const struct {
        const char* name;
        MovementEnd move;
        Piece selected;
    } rows[] = {
        {"with a target", {archer}, archer},        {"stopped on its way", {archer, true}, nullptr},
        {"pushed", {archer, false, true}, nullptr}, {"a healer", {priest}, nullptr},
        {"an enemy", {deckhand}, nullptr},
    };
    for (const auto& row : rows) {
        client.send(GameDisplayEvent::MOVEMENT_COMPLETE, row.move);
        // Gives the client a moment to act on the finished movement before the selection is
        // compared.
        news();
        EXPECT_EQ(model.selected(), row.selected) << row.name;
        // Clears the selection, so that one row cannot pass on what the row before it selected.
        client.send(PlayerGameControlsEvent::DESELECT);
    }
}

}  // namespace
}  // namespace quill
