/*
 * Checks the book of what accounts own together with the transactions of the database beneath it:
 * changes hold together or not at all, and listeners hear only of those that held.
 */
#include <gtest/gtest.h>

#include "platform/tween/Clock.h"
#include "server/belongings/Book.h"
#include "server/storage/Database.h"

namespace server {
namespace {

struct BookTest : testing::Test {
    void pay(std::int64_t points) {
        database.atomically([&] {
            // The card is given before the points are taken, so a payment that fails has something
            // to undo.
            book.change("anna", {Goods::CARD, "hare"}, {"buy", "1"});
            book.change("anna", {Goods::POINTS, "", -points}, {"buy", "1"});
        });
    }

    // Stands before book, as does the clock, because members are built in this order and book
    // needs both.
    Database database{{}};
    platform::Clock clock{1'700'000'000'000};
    Book book{database, clock};
};

TEST_F(BookTest, WhoCantPayGetsNothingAndNobodyHearsOfIt) {
    std::string heard;
    book.whenChanged(
        [&](const auto& account, auto kind) { heard += account + " " + std::string(kind) + "; "; });
    book.change("anna", {Goods::POINTS, "", 100}, {"gift", "0"});
    EXPECT_THROW(pay(101), TooLittle);
    EXPECT_EQ(book.amount("anna", Goods::CARD, "hare"), 0);
    EXPECT_EQ(heard, "anna points; ");
    pay(100);
    EXPECT_EQ(book.amount("anna", Goods::POINTS), 0);
    EXPECT_EQ(book.all("anna", Goods::CARD), (std::map<std::string, std::int64_t>{{"hare", 1}}));
    EXPECT_EQ(heard, "anna points; anna card; anna points; ");
}

TEST_F(BookTest, NobodyOwnsMoreThanClientsCanCount) {
    for (int i = 0; i < 2; ++i) {
        // Two gifts make 4,000,000,000, which is cut to 2,147,483,647. Paying 47 then leaves
        // 2,147,483,600.
        book.change("anna", {Goods::POINTS, "", 2'000'000'000}, {"gift", "0"});
    }
    EXPECT_EQ(book.amount("anna", Goods::POINTS), INT32_MAX);
    pay(47);
    EXPECT_EQ(book.amount("anna", Goods::POINTS), 2'147'483'600);
}

TEST_F(BookTest, APartThatFailsLeavesTheRestOfTheChanges) {
    int told = 0;
    database.atomically([&] {
        book.change("anna", {Goods::POINTS, "", 5}, {"gift", "0"});
        // These changes are nested in the outer ones. Their failure undoes the card alone, and the
        // 5 points stay.
        EXPECT_THROW(pay(6), TooLittle);
        database.afterwards([&] { ++told; });
        EXPECT_EQ(told, 0);
    });
    EXPECT_EQ(told, 1);
    EXPECT_EQ(book.amount("anna", Goods::POINTS), 5);
    EXPECT_EQ(book.amount("anna", Goods::CARD, "hare"), 0);
}

TEST_F(BookTest, ChangesThatCouldntBeginKeepNothingFromTheNextOnes) {
    // A transaction opened by hand keeps pay from beginning its own. Afterwards must then run at
    // once, which shows that the failed attempt doesn't count as still open.
    database.run("BEGIN");
    EXPECT_THROW(pay(0), std::runtime_error);
    database.run("COMMIT");
    int told = 0;
    database.afterwards([&] { ++told; });
    EXPECT_EQ(told, 1);
}

}  // namespace
}  // namespace server
