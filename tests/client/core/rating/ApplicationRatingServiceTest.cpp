/*
 * Checks when the rating prompt appears: the start screen has to stay up for a second while the
 * prompt's own conditions are met, and it is shown once. The test sends state events in place of a
 * real screen flow, moves the clock and counts the calls of show() on a fake prompt.
 */
#include <gtest/gtest.h>

#include "client/controller/StateEvent.h"
#include "client/core/rating/ApplicationRatingService.h"
#include "tests/support/Client.h"

namespace quill {
namespace {

// currentVersionRated() stays false and ready is left on, so the fake gives no reason to stop
// after the first prompt. That the last step shows nothing must come from the service.
struct FakePrompt : IRatingPrompt {
    bool create(const RatingPromptOptions&) override { return true; }
    void countLaunch() override {}
    bool conditionsMet() const override { return ready; }
    bool currentVersionRated() const override { return false; }
    void show(const std::string&, const std::string&) override { ++shown; }

    bool ready = false;
    int shown = 0;
};

TEST(ApplicationRatingService, AsksOnceAndOnlyWhoStaysOnTheStartScreen) {
    test::Client client;
    FakePrompt prompt;
    client.injector.mapInstance<IRatingPrompt>(prompt);
    client.openStorage();
    client.start<ApplicationRatingService>();
    const auto shownAfter = [&](double seconds) {
        client.advance(seconds);
        return prompt.shown;
    };

    client.send(StateEvent::DISPLAYED, {"start_screen"});
    EXPECT_EQ(shownAfter(2), 0);
    prompt.ready = true;
    client.send(StateEvent::DISPLAYED, {"start_screen"});
    client.advance(0.9);
    // Leaving after 0.9 s calls the prompt off for good; the remaining time does not bring it up
    // on another screen.
    client.send(StateEvent::SWITCH_STATE, {"my_cards"});
    EXPECT_EQ(shownAfter(2), 0);
    client.send(StateEvent::DISPLAYED, {"start_screen"});
    EXPECT_EQ(shownAfter(1), 1);
    client.send(StateEvent::DISPLAYED, {"start_screen"});
    EXPECT_EQ(shownAfter(2), 1);
}

}  // namespace
}  // namespace quill
