/*
 * Pins down the order in which listeners hear an event and what happens when they, or the
 * dispatcher, vanish while it is being sent. Most tests let listeners append a letter to one
 * shared log, so that order, omissions and repeats all show in a single string. An Owner holds the
 * Lifetime its subscription is tied to, so destroying it ends the subscription as well.
 */
#include <gtest/gtest.h>

#include <memory>
#include <string>
#include <vector>

#include "platform/events/EventDispatcher.h"

namespace platform {
namespace {

struct Number {
    int value = 0;
};
constexpr Event<Number> COUNTED{"Test.COUNTED"};

struct Owner {
    Lifetime life;
    std::string& log;
    char name;

    void hear() { log += name; }
};

class Dispatching : public testing::Test {
protected:
    std::string log;
    EventDispatcher dispatcher;

    std::unique_ptr<Owner> owner(char name, int priority = 0) {
        auto made = std::make_unique<Owner>(Owner{{}, log, name});
        dispatcher.listen(COUNTED, made->life, made.get(), &Owner::hear, priority);
        return made;
    }
};

TEST_F(Dispatching, CallsByPriorityThenInOrderOfSubscription) {
    const auto a = owner('a');
    const auto b = owner('b');
    // Subscribed last but heard first, as 100 goes before the default 0; a and b are equal and
    // keep their order.
    const auto c = owner('c', 100);
    dispatcher.listen(COUNTED, b->life, b.get(), &Owner::hear);  // a second time: no effect
    dispatcher.send(COUNTED);
    EXPECT_EQ(log, "cab");
}

TEST_F(Dispatching, SenderSeesWhatAListenerChanges) {
    Lifetime life;
    dispatcher.listen(COUNTED, life, [](Number& number) { number.value = 7; });
    Number number;
    dispatcher.send(COUNTED, number);
    EXPECT_EQ(number.value, 7);
}

TEST_F(Dispatching, SurvivesListenersThatComeGoAndDie) {
    Lifetime life;
    auto dying = owner('x');
    const auto leaving = owner('y');
    std::unique_ptr<Owner> coming;
    dispatcher.unlisten(COUNTED, dying.get(), &Owner::hear);
    // The first send runs y, then this listener, which removes x, y and itself adds n: x stays
    // silent although it was still due, and n has to wait. The second send starts with n, because
    // of its priority 5.
    dispatcher.listen(COUNTED, life, [&] {
        log += '1';
        dying.reset();
        dispatcher.unlisten(COUNTED, leaving.get(), &Owner::hear);
        if (!coming) coming = owner('n', 5);
    });
    dispatcher.listen(COUNTED, dying->life, dying.get(), &Owner::hear);
    const auto last = owner('z');
    dispatcher.send(COUNTED);
    EXPECT_EQ(log, "y1z");
    dispatcher.send(COUNTED);
    EXPECT_EQ(log, "y1zn1z");
}

TEST_F(Dispatching, ReachesAllBeforeItsSenderHearsOfAnError) {
    Lifetime life;
    dispatcher.listen(COUNTED, life, [] { throw std::runtime_error("lost"); });
    dispatcher.listen(COUNTED, life, [&] { log += '2'; });
    EXPECT_THROW(dispatcher.send(COUNTED), std::runtime_error);
    EXPECT_EQ(log, "2");
}

TEST_F(Dispatching, SurvivesItsOwnEnd) {
    auto short_lived = std::make_unique<EventDispatcher>();
    Lifetime life;
    // The dispatcher dies while its own send is still running, so send may not touch it after this
    // call, and the second listener is dropped.
    short_lived->listen(COUNTED, life, [&] {
        log += '1';
        short_lived.reset();
    });
    short_lived->listen(COUNTED, life, [&] { log += '2'; });
    short_lived->send(COUNTED);
    EXPECT_EQ(log, "1");
}

}  // namespace
}  // namespace platform
