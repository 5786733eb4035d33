#include <gtest/gtest.h>

#include "economy/Days.h"
#include "economy/SilverExchange.h"
#include "economy/StoreItem.h"
#include "platform/data/Json.h"

namespace quill {
namespace {

TEST(Days, BeginAtMidnightOfTheContent) {
    constexpr double MIDNIGHT = 1'717'138'800;  // 5/31/2024 GMT-0700, a Friday
    const std::int64_t day = Days::at(MIDNIGHT);
    EXPECT_EQ(Days::at(MIDNIGHT - 1), day - 1);
    EXPECT_EQ(Days::begin(day), MIDNIGHT);
    EXPECT_EQ(Days::name(day), "2024-05-31");
    EXPECT_EQ(Days::weekday(day), 4);
}

TEST(StoreItem, HasATimeOfItsOwnOnlyWithBothDates) {
    constexpr double MIDNIGHT = 1'717'138'800;
    StoreItem item;
    item.load({{"startDate", "5/31/2024"}});
    EXPECT_TRUE(item.isInSeason(MIDNIGHT - 1));
    item.load({{"endDate", "6/1/2024"}});
    EXPECT_FALSE(item.isInSeason(MIDNIGHT - 1));
    EXPECT_TRUE(item.isInSeason(MIDNIGHT));
    EXPECT_TRUE(item.isInSeason(MIDNIGHT + 86400));
    EXPECT_FALSE(item.isInSeason(MIDNIGHT + 86401));
}

TEST(StoreItem, CostsOnlyWhatIsStillLocked) {
    StoreItem item;
    item.load({{"type", "campaigns"}, {"count", 5}, {"price", 1000}, {"hard_price", 499}});
    EXPECT_EQ(item.getSoftPrice(2), 600);
    EXPECT_EQ(item.getHardPrice(2), 299);
}

TEST(SilverExchange, AsksForWholeCoinsAndNotForOneTooMany) {
    EXPECT_EQ(silverFor(1800, 0.5), 900);
    EXPECT_EQ(silverFor(100, 0.013), 2);
    EXPECT_EQ(silverFor(70, 0.1), 7);
    EXPECT_EQ(silverFor(71, 0.1), 8);
}

}  // namespace
}  // namespace quill
