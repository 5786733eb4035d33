#include <gtest/gtest.h>

#include "client/core/crafting/SpecialEventModel.h"
#include "client/core/servers/ServerClock.h"
#include "client/core/store/SeenOffers.h"
#include "client/core/store/ShowNewEvent.h"
#include "tests/client/core/collection/Collector.h"

namespace quill {

namespace {
struct ConfirmDialogView : test::PlainView {};
struct SpecialEventPopup : test::PlainView {};
struct StoreEventPopup : test::PlainView {};
}  // namespace

INJECTABLE(ConfirmDialogView)
INJECTABLE(SpecialEventPopup)
INJECTABLE(StoreEventPopup)

namespace {

constexpr const char* TABLES = R"({
    "Spell": [{"name": "goose"}, {"name": "snail"}],
    "Card": [{"spell_name": "goose", "set": "crew"}, {"spell_name": "snail", "set": "strays"}],
    "SpecialEvent": [{"name": "trial", "starts": "2026/1/1", "ends": "2026/2/1", "testMode": 1},
                     {"name": "regatta", "starts": "2026/1/1", "ends": "2026/2/1", "cardSet": "crew"}],
    "StoreEvent": [{"name": "ham", "starts": "2026/1/10", "ends": "2026/1/20"}]})";
constexpr double FIRST_SECOND = 1768028400;  // of the tenth of January, seven hours behind UTC

struct EventsTest : testing::Test, Collector {
    EventsTest() : Collector(test::readObject(TABLES)) {
        get<WindowController>().add<ConfirmDialogView>();
        get<WindowController>().add<SpecialEventPopup>();
        get<WindowController>().add<StoreEventPopup>();
    }
    std::string showAt(double time) {
        get<ServerClock>().set(time);
        get<WindowController>().hideAll();
        get<ShowNewEvent>().execute(VERSION);
        return after(0);
    }
};

TEST_F(EventsTest, AreToldOnceAndOneAtATime) {
    EXPECT_EQ(showAt(FIRST_SECOND), "SpecialEventPopup ") << "the other one only begins";
    EXPECT_EQ(showAt(FIRST_SECOND + 1), "StoreEventPopup ");
    get<StoreEventPopupTracking>().saveSeenPopup("ham");
    EXPECT_EQ(showAt(FIRST_SECOND + 1), "SpecialEventPopup ");
    get<SpecialEventPopupTracking>().saveSeenPopup("regatta");
    EXPECT_EQ(showAt(FIRST_SECOND + 1), "");
    EXPECT_EQ(showAt(FIRST_SECOND + 1e8), "");
}

TEST_F(EventsTest, WaitUntilAQuestionIsAnswered) {
    get<ServerClock>().set(FIRST_SECOND);
    get<WindowController>().showWindow(Windows::CONFIRM_DIALOG);
    after(0);
    get<ShowNewEvent>().execute(VERSION);
    EXPECT_EQ(after(1), "");
    get<WindowController>().hideWindow(Windows::CONFIRM_DIALOG);
    EXPECT_EQ(after(1), "SpecialEventPopup ");
}

TEST_F(EventsTest, AreAboutTheirCards) {
    EXPECT_EQ(get<SpecialEventModel>().getCards(VERSION, FIRST_SECOND),
              std::vector<std::string>{"goose"});
    EXPECT_TRUE(get<SpecialEventModel>().getCards(VERSION, FIRST_SECOND + 1e8).empty());
}

}  // namespace
}  // namespace quill
