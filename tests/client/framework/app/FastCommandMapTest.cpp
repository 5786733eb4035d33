#include <gtest/gtest.h>

#include <string>

#include "client/framework/app/FastCommandMap.h"
#include "tests/support/Client.h"

namespace quill {
namespace {

struct Order {
    std::string log;
};
constexpr Event<Order> ORDERED{"Test.ORDERED"};

struct FirstCommand : FastCommand<Order> {
    void execute(Order& evtData) override { evtData.log += "first "; }
};
struct SecondCommand : FastCommand<Order> {
    void execute(Order& evtData) override {
        evtData.log += "second" + std::to_string(++runs) + " ";
    }
    int runs = 0;
};

}  // namespace

INJECTABLE(FirstCommand)
INJECTABLE(SecondCommand)

namespace {

TEST(FastCommandMap, RunsNewCommandsInTheOrderOfMappingOnTheSendersData) {
    test::Client client;
    auto& map = client.get<FastCommandMap>();
    map.mapEvent<FirstCommand>(ORDERED);
    client.listen(ORDERED, [](Order& order) { order.log += "listener "; });
    map.mapEvent<SecondCommand>(ORDERED);
    for (int i = 0; i < 2; ++i) {
        Order order;
        client.get<FastEventBus>().send(ORDERED, order);
        EXPECT_EQ(order.log, "first second1 listener ");
    }
}

}  // namespace
}  // namespace quill
