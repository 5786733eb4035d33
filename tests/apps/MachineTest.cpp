/*
 * Checks that a machine's frame survives callbacks that throw, and that its display draws again
 * when there is a reason to.
 */
#include <gtest/gtest.h>

#include "apps/common/Machine.h"
#include "tests/apps/MemoryDevices.h"
#include "tests/support/Offscreen.h"

using namespace platform;

namespace {

TEST(Machine, LosesNothingButWhatFailed) {
    auto& application = test::offscreen();
    apps::Machine machine(application, {}, test::memoryDevices(), 1);
    const Lifetime life;
    int called = 0;
    machine.tweener.after(0.1, life, [] { throw std::runtime_error("one"); });
    machine.tweener.after(0.1, life, [&] { ++called; });
    machine.tweener.after(0.9, life, [] { throw std::runtime_error("two"); });
    // One frame of a second passes all three delays. The first error must not stop the callback
    // due at the same moment, nor the one at 0.9.
    machine.frame(1);
    EXPECT_EQ(called, 1);
    EXPECT_DOUBLE_EQ(machine.clock.seconds(), 1);
    EXPECT_EQ(application.runtime().uncaughtErrors, 2);
}

TEST(Machine, DrawsAStillScreenOnlyWhenTheWindowWantsIt) {
    auto& stage = test::offscreen().stage();
    apps::Machine machine(test::offscreen(), {}, test::memoryDevices(), 1);
    // The first drawing uses up what is new, so the next call finds nothing to do.
    machine.display.render();
    EXPECT_FALSE(machine.display.render());
    stage.send(StageEvent::EXPOSED);
    EXPECT_TRUE(machine.display.render());
}

}  // namespace
