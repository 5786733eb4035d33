/*
 * Feeds RemoteActionDisplay with the actions of the other player and records which cards it shows
 * and hides. The actions carry the current turnCount and the clock is moved by hand, so the log
 * tells what had happened by a given second.
 */
#include <gtest/gtest.h>

#include "client/core/match/RemoteActionDisplay.h"
#include "rules/state/actions/ActionEvent.h"
#include "rules/state/match/GetMainBase.h"
#include "rules/state/match/TurnEvent.h"
#include "rules/state/outside/GameScreen.h"
#include "tests/support/Match.h"

namespace quill {
namespace {

TEST(RemoteActionDisplay, ShowsNothingMoreWhenTheMatchIsDecided) {
    test::MatchClient client;
    client.injector.mapInstance<GameScreen>(std::make_shared<GameScreen>());
    std::string log;
    client.listen(ActionEvent::SHOW_CARD, [&](const Action&) { log += "show "; });
    client.listen(ActionEvent::UNSHOW_CARD, [&](const Action&) { log += "hide "; });
    auto& display = client.get<RemoteActionDisplay>();
    const auto play = [&](int ordinal) {
        display.show({{"type", "useSpell"},
                      {"owner", "ben"},
                      {"spell", "deckhand"},
                      {"turnCount", client.get<MatchModel>().matchData()->turnCount},
                      {"ordinal", ordinal}});
    };
    play(0);
    // This action has to wait behind the first, so one second later a single card has been shown.
    play(1);
    client.advance(1);
    EXPECT_EQ(log, "show ");
    for (const Piece& castle : client.get<GetMainBase>().all()) {
        if (castle->owner() == "ann") castle->setHealth(0);
    }
    // With Ann's castle at 0 health the match is decided. The ten seconds give the waiting card
    // its chance, yet just the hiding of the first one follows.
    client.send(TurnEvent::NEW_TURN);
    client.advance(10);
    EXPECT_EQ(log, "show hide ");
}

TEST(RemoteActionDisplay, TakesTheCardAwayFromWhoeverGivesUp) {
    test::MatchClient client;
    client.injector.mapInstance<GameScreen>(std::make_shared<GameScreen>());
    std::string log;
    client.listen(ActionEvent::SHOW_CARD, [&](const Action&) { log += "show "; });
    // UNSHOW_CARD can come without a card, and is then left out of the log.
    client.listen(ActionEvent::UNSHOW_CARD,
                  [&](const Action& card) { log += card ? "hide " : ""; });
    auto& display = client.get<RemoteActionDisplay>();
    const auto turn = client.get<MatchModel>().matchData()->turnCount;
    display.show(
        {{"type", "useSpell"}, {"owner", "ben"}, {"spell", "deckhand"}, {"turnCount", turn}});
    client.advance(1);
    // Their castle takes its time to fall, longer than a card is shown.
    display.show({{"type", "surrender"}, {"owner", "ben"}, {"turnCount", turn}});
    // No time passes after the surrender, so the call to show must itself take the card away.
    EXPECT_EQ(log, "show hide ");
}

}  // namespace
}  // namespace quill
