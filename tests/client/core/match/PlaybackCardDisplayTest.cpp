/*
 * Drives PlaybackCardDisplay with two overlapping casts. The display events and the ends of both
 * runs write into one string, so a single comparison proves what came before what.
 */
#include <gtest/gtest.h>

#include "client/core/controls/HudCardEvent.h"
#include "client/core/match/PlaybackCardDisplay.h"
#include "rules/state/actions/ActionEvent.h"
#include "rules/state/outside/GameScreen.h"
#include "tests/support/Match.h"

namespace quill {
namespace {

TEST(PlaybackCardDisplay, ShowsOneCardAtATimeBeforeItIsCast) {
    test::MatchClient client;
    client.injector.mapInstance<GameScreen>(std::make_shared<GameScreen>());
    std::string log;
    client.listen(ActionEvent::SHOW_CARD, [&](const Action&) { log += "show "; });
    client.listen(ActionEvent::UNSHOW_CARD, [&](const Action&) { log += "hide "; });
    client.listen(HudCardEvent::REPLAY_PLAYBACK_CARD,
                  [&](const HandCard& card) { log += card->name + " "; });
    auto& display = client.get<PlaybackCardDisplay>();
    const auto cast = [&](const char* owner, const char* card, const char* word) {
        ChainRun::start(display.display(std::make_shared<SpellAction>(owner, card, "16.5,12.5")),
                        client.life, client.tweener,
                        [&log, word](std::exception_ptr) { log += word; });
    };

    cast("ben", "deckhand", "first ");
    client.advance(1);
    cast("ann", "squire", "second ");
    client.advance(1.4);
    // The first card is hidden before the second appears, and its run ends after that. At 2.4
    // seconds the second run is still going; by 2.5, which is 1.5 seconds after its cast, it has
    // ended.
    EXPECT_EQ(log, "show hide squire first ");
    client.advance(0.1);
    EXPECT_EQ(log, "show hide squire first second ");
}

}  // namespace
}  // namespace quill
