/*
 * Sends actions through the event bus of a test match and checks how they end. One test counts the
 * ends of many action types on both roads into the match, one notes the order in which begin and
 * end are told, and one plays a list of steps and then cancels it. Time passes by hand, through
 * the tweener or settle(), so a test can also look at a state half way.
 */
#include <gtest/gtest.h>

#include "rules/play/orders/ActionPlaybackModel.h"
#include "rules/state/actions/ActionEvent.h"
#include "rules/state/actions/ActionPlaybackEvent.h"
#include "rules/state/actions/ActionTypeMap.h"
#include "rules/state/actions/PlaybackStateModel.h"
#include "tests/support/Ends.h"
#include "tests/support/Rules.h"

namespace quill {
namespace {

class Unheard : public IAction {
public:
    using IAction::IAction;
    std::string_view type() const override { return "unheard"; }
};

/// A queue that waits for ever would be the worst fault.
TEST(DoAction, EndsEveryActionOnceEvenIfNothingOnTheBoardFits) {
    for (const char* type : {"move", "attack", "moveAndAttack", "upgrade", "healthRegen", "dots",
                             "castOnExpire", "useSpell", "surrender", "endTurn", "drawSpells",
                             "stealthHintAction", "captureCollectResources", "unheard"}) {
        for (const auto& road : {ActionEvent::DO, ActionEvent::PLAY_FROM_REALTIME}) {
            SCOPED_TRACE(std::string(type) + " by " + std::string(road.name));
            test::Rules rules;
            const test::Ends ends(rules);
            Action action = ActionTypeMap::get(type);
            // A type that the map gives nothing for still needs an action to send, so an Unheard
            // takes its place.
            if (!action) action = std::make_shared<Unheard>();
            action->owner = "ann";
            rules.send(road, action);
            rules.settle();
            // A count of 0 would be an action that never ended, and 2 one that ended twice.
            EXPECT_EQ(ends.of(action), 1);
        }
    }
}

TEST(DoAction, TellsOfAnActionBeforeTheNextOneCanFollowIt) {
    test::Rules rules;
    std::string order;
    const platform::Lifetime life;
    auto& bus = rules.get<FastEventBus>();
    bus.listen(ActionEvent::BEGUN, life, [&](const Action&) { order += "begun "; });
    bus.listen(ActionEvent::DISPLAY_SKIPPED, life, [&](const Action&) { order += "over "; });
    rules.send(ActionEvent::DO, std::make_shared<Unheard>("ann"));
    EXPECT_EQ(order, "begun over ") << "nothing waits, so all of it happens at once";
    rules.send(ActionEvent::PLAY_FROM_REALTIME, std::make_shared<Unheard>("ben"));
    // The string isn't cleared in between, so the second send has added one "over " and no "begun
    // ".
    EXPECT_EQ(order, "begun over over ") << "what came from the server doesn't go back there";
}

TEST(ActionPlaybackModel, PlaysItsStepsAndTellsOfBeginAndEnd) {
    test::Rules rules;
    const test::Ends ends(rules);
    std::string news;
    const platform::Lifetime life;
    rules.get<FastEventBus>().listen(ActionPlaybackEvent::UPDATE, life, [&] {
        // One event tells of both changes, so the listener asks the state model which of the two
        // it was.
        news += rules.get<PlaybackStateModel>().playing() ? "begins " : "ends ";
    });
    const Action first = std::make_shared<Unheard>("ann");
    const Action second = std::make_shared<Unheard>("ann");
    auto& playback = rules.get<ActionPlaybackModel>();
    const auto play = [&] {
        ChainRun::start(playback.play({first, second}), playback.life(), rules.tweener);
    };

    play();
    // The first step is still running after 0.29 seconds, so its end must not have been told yet.
    rules.tweener.advance(0.29);
    EXPECT_EQ(ends.of(first), 0);
    rules.settle();
    EXPECT_EQ(ends.of(first), 1);
    EXPECT_EQ(ends.of(second), 1);
    EXPECT_EQ(news, "begins ends ");

    play();
    // Cancelling sends no further UPDATE, so no "ends " is added, although playing() is false
    // afterwards.
    playback.cancel();
    rules.settle();
    EXPECT_EQ(news, "begins ends begins ") << "who cancels it knows";
    EXPECT_FALSE(rules.get<PlaybackStateModel>().playing());
}

}  // namespace
}  // namespace quill
