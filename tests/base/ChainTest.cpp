/*
 * Runs chains of coroutine steps with a clock that the test moves by hand. Steps that wait for an
 * answer leave their Done in pending, and answer() calls the oldest one; pauses end through the
 * tweener. The log gathers the names of the steps and how the chain ended, so that its text shows
 * the order of events.
 */
#include <gtest/gtest.h>

#include <stdexcept>
#include <string>
#include <vector>

#include "base/Chain.h"
#include "platform/tween/Clock.h"
#include "platform/tween/Tweener.h"

namespace quill {
namespace {

/// A screen that answers when the test says so.
class ChainTest : public testing::Test {
protected:
    // The name is taken by value because the coroutine may go on long after the caller's string is
    // gone.
    Chain<> show(std::string name, bool atOnce = false) {
        co_await answered([&](Done done) {
            log += name + " ";
            if (atOnce) return done();
            pending.push_back(std::move(done));
        });
    }
    Chain<int> count(int from) {
        for (int number = from; number > 0; --number) co_await show("x", true);
        co_return from;
    }
    Chain<> countLong() {
        // So many steps that are answered at once would use up the stack if each resumed inside
        // the one before.
        co_await count(300'000);
        log.clear();
    }
    Chain<> fail() {
        co_await Pause{1};
        throw std::runtime_error("lost");
    }
    Chain<> play() {
        co_await show("a");
        if (co_await count(2) == 2) co_await show("b");
        co_await Pause{0.5};
        Together pictures;
        // Both parts are added before the wait, and the chain goes on when both have been
        // answered.
        pending = {pictures.add(), pictures.add()};
        co_await pictures.over();
        try {
            co_await fail();
        } catch (const std::runtime_error& error) {
            log += error.what();
        }
    }

    void run(Chain<> chain) {
        ChainRun::start(std::move(chain), life, tweener,
                        [this](std::exception_ptr error) { log += error ? " failed" : " over"; });
    }
    void answer() {
        const Done done = pending.front();
        // It is taken out before the call, because the answer may resume the chain, which changes
        // pending itself.
        pending.erase(pending.begin());
        done();
    }

    platform::Clock clock;
    platform::Tweener tweener{clock};
    platform::Lifetime life;
    std::vector<Done> pending;
    std::string log;
};

TEST_F(ChainTest, TakesEachStepWhenTheOneBeforeIsOver) {
    run(play());
    EXPECT_EQ(log, "a ");
    // A copy is kept so that the same step can be answered twice. The second answer must not count
    // for "b", which is waiting by then.
    const Done twice = pending[0];
    answer();
    twice();
    EXPECT_EQ(log, "a x x b ");
    answer();
    tweener.advance(0.6);
    ASSERT_EQ(pending.size(), 2u);
    answer();
    tweener.advance(2);
    EXPECT_EQ(log, "a x x b ") << "the other picture is still shown";
    answer();
    tweener.advance(1.1);
    EXPECT_EQ(log, "a x x b lost over");
}

TEST_F(ChainTest, EndsWithTheLifeInWhoseNameItRuns) {
    run(play());
    // The chain is still waiting for "a". Its late answer must not bring it back to life.
    life.renew();
    answer();
    run(fail());
    life.renew();
    tweener.advance(2);
    EXPECT_EQ(log, "a ");
}

TEST_F(ChainTest, GoesOnWhenAnAnswerWasLost) {
    run(show("a"));
    // This destroys the last copy of the Done. The chain notices, but goes on with the next
    // advance and not inside the destructor.
    pending.clear();
    EXPECT_EQ(log, "a ");
    tweener.advance(0.1);
    EXPECT_EQ(log, "a  over");
}

TEST_F(ChainTest, TellsOfAnErrorThatNobodyCaught) {
    run(fail());
    tweener.advance(1.1);
    EXPECT_EQ(log, " failed");
}

TEST_F(ChainTest, LoopsWithoutAScreen) {
    run(countLong());
    EXPECT_EQ(log, " over");
}

}  // namespace
}  // namespace quill
