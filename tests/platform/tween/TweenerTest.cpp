#include <gtest/gtest.h>

#include <functional>
#include <string>
#include <utility>

#include "platform/tween/Clock.h"
#include "platform/tween/Tweener.h"

namespace platform {
namespace {

struct Figure {
    double x = 0;
    double alpha = 1;
    std::function<void()> halfWay;

    void setX(double value) {
        x = value;
        if (x == 5 && halfWay) std::exchange(halfWay, nullptr)();
    }
};
constexpr Property<Figure> X{"x", [](const Figure& f) { return f.x; },
                             [](Figure& f, double value) { f.setX(value); }};
constexpr Property<Figure> ALPHA{"alpha", [](const Figure& f) { return f.alpha; },
                                 [](Figure& f, double value) { f.alpha = value; }};

struct Tweening : testing::Test {
    Clock clock;
    Tweener tweener{clock};
    Lifetime life;
    std::string log;
    std::shared_ptr<Figure> figure = std::make_shared<Figure>();

    void note() { log += 'n'; }
    auto logs(char letter) {
        return [this, letter] { log += letter; };
    }
};

TEST_F(Tweening, CallsRunInTheOrderOfTimeAtTheirOwnMoment) {
    double seen = 0;
    tweener.after(2, life, logs('c'));
    tweener.after(1, life, [&] {
        log += 'a';
        seen = clock.seconds();
        tweener.after(0.5, life, logs('b'));
    });
    tweener.advance(10);
    EXPECT_EQ(log, "abc");
    EXPECT_DOUBLE_EQ(seen, 1);
    EXPECT_EQ(clock.elapsed(), 10000);
}

TEST_F(Tweening, CallsEndWithTheirOwnerAndByTheNameOfTheFunction) {
    {
        const Lifetime brief;
        tweener.after(1, brief, logs('x'));
    }
    tweener.after(1, life, this, &Tweening::note);
    tweener.after(2, life, this, &Tweening::note);
    tweener.after(1, life, logs('a'));
    tweener.cancel(this, &Tweening::note);
    tweener.advance(3);
    EXPECT_EQ(log, "a");
}

TEST_F(Tweening, PauseFreezesWhatExistsAndNothingElse) {
    tweener.after(1, life, logs('a'));
    tweener.timer(1, life, logs('t'));
    tweener.to(figure, 1, {{X, 10}}, {.ease = Ease::LINEAR});
    tweener.advance(0.5);
    tweener.pauseAll();
    tweener.after(0.2, life, logs('n'));
    tweener.advance(5);
    EXPECT_EQ(log, "nt");
    EXPECT_DOUBLE_EQ(figure->x, 5);
    tweener.resumeAll();
    tweener.advance(0.25);
    EXPECT_DOUBLE_EQ(figure->x, 7.5);
    tweener.advance(0.25);
    EXPECT_EQ(log, "nta");
    EXPECT_DOUBLE_EQ(figure->x, 10);
}

TEST_F(Tweening, ATweenThatStartsTakesItsPropertiesFromOlderOnes) {
    tweener.to(figure, 1, {{X, 10}, {ALPHA, 0}}, {.ease = Ease::LINEAR, .onComplete = logs('a')});
    tweener.to(figure, 1, {{X, 0}}, {.ease = Ease::LINEAR, .delay = 0.5, .onComplete = logs('b')});
    tweener.advance(0.5);
    EXPECT_DOUBLE_EQ(figure->x, 5);
    tweener.advance(0.5);
    EXPECT_DOUBLE_EQ(figure->x, 2.5);
    EXPECT_DOUBLE_EQ(figure->alpha, 0);
    tweener.advance(1);
    EXPECT_EQ(log, "ab");
}

TEST_F(Tweening, ASetterThatTurnsBackLeavesTheOtherPropertiesTheirStep) {
    figure->halfWay = [this] { tweener.to(figure, 1, {{X, 0}}); };
    tweener.to(figure, 1, {{X, 10}, {ALPHA, 0}}, {.ease = Ease::LINEAR});
    tweener.advance(0.5);
    EXPECT_DOUBLE_EQ(figure->alpha, 0.5);
    tweener.advance(1);
    EXPECT_DOUBLE_EQ(figure->x, 0);
    EXPECT_DOUBLE_EQ(figure->alpha, 0);
}

TEST_F(Tweening, LegsGoThereAndBack) {
    tweener.to(figure, 1, {{X, 4}}, {.ease = Ease::LINEAR, .legs = 4, .onComplete = logs('a')});
    const double expected[] = {2, 4, 2, 0, 2, 4, 2, 0};
    for (const double x : expected) {
        tweener.advance(0.5);
        EXPECT_DOUBLE_EQ(figure->x, x);
    }
    EXPECT_EQ(log, "a");
}

TEST_F(Tweening, FromShowsItsStartAtOnceAndAStoppedTweenIsSilent) {
    tweener.from(figure, 1, {{X, 8}}, {.ease = Ease::LINEAR, .delay = 1, .onComplete = logs('a')});
    EXPECT_DOUBLE_EQ(figure->x, 8);
    tweener.advance(1.5);
    EXPECT_DOUBLE_EQ(figure->x, 4);
    tweener.stop(*figure);
    tweener.to(figure, 1, {{ALPHA, 0}});
    tweener.advance(5);
    EXPECT_DOUBLE_EQ(figure->x, 4);
    EXPECT_EQ(log, "");
}

TEST(Ease, StartsAtNothingAndEndsAtAll) {
    for (int curve = 0; curve <= static_cast<int>(Ease::ELASTIC_OUT); ++curve) {
        SCOPED_TRACE(curve);
        EXPECT_NEAR(ease(static_cast<Ease>(curve), 1e-9), 0, 1e-3);
        EXPECT_NEAR(ease(static_cast<Ease>(curve), 1 - 1e-9), 1, 1e-3);
    }
    EXPECT_NEAR(ease(Ease::CIRCULAR_OUT, 0.5), 0.8660254, 1e-6);
}

}  // namespace
}  // namespace platform
