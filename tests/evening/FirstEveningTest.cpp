#include <gtest/gtest.h>

#include <cctype>

#include "apps/drive/commands/Tree.h"
#include "client/controller/StateController.h"
#include "client/core/collection/UserCardsModel.h"
#include "client/core/currencies/UserCurrencyModel.h"
#include "client/core/decks/UserDecksModel.h"
#include "client/core/packs/UserPacksModel.h"
#include "client/core/unlocks/UserLevelModel.h"
#include "rules/turns/VictoryManager.h"
#include "tests/school/Pupil.h"

namespace quill {
namespace {

// Places on a stage of 1406 x 852 that show no words.
constexpr platform::Point A_CARD{870, 400};
constexpr platform::Point CREATE_DECK{700, 760};
constexpr platform::Point FIELD{700, 340};
constexpr platform::Point NAME_FIELD{700, 275};
constexpr platform::Point NOWHERE{700, 845};

/// Somebody who plays for the first time, with a mouse alone.
class FirstEvening : public testing::Test {
protected:
    template <class Class>
    Class& get() {
        return school.get<Class>();
    }

    /// Waits until a mouse reaches what shows this text or is named so, and clicks there. Whatever
    /// Dame Maud has to say before goes away with a click elsewhere.
    void tap(const std::string& label) {
        const auto place = [&] { return apps::findTouchable(school.display(), label); };
        const auto isCovered = [&] {
            return !place() && apps::findLabelled(school.display(), label) != nullptr;
        };
        for (int i = 0; i < 5 && !school.wait([&] { return bool(place()); }, 4); ++i) {
            if (isCovered()) pupil.tap(NOWHERE);
        }
        const bool isThere = bool(place());
        ASSERT_TRUE(isThere) << label << ": " << place().error().text << "\n"
                             << apps::listTree(school.display());
        pupil.tap(*place());
        school.advance(1);
    }
    void goBack() {
        constexpr int ESCAPE = 27;
        school.stage().pressKey({.code = ESCAPE});
        school.stage().send(platform::StageEvent::KEY_UP, {.code = ESCAPE});
        school.advance(3);
    }
    void type(std::string_view text) {
        for (const char letter : text) {
            school.stage().pressKey({.code = std::toupper(letter)});
            school.stage().send(platform::StageEvent::TEXT_TYPED, {std::string(1, letter)});
            school.stage().send(platform::StageEvent::KEY_UP, {.code = std::toupper(letter)});
        }
        school.advance(0.5);
    }
    void enter(platform::Point field, std::string_view text, const std::string& button) {
        school.advance(2);
        pupil.tap(field);
        type(text);
        tap(button);
    }

    std::size_t cards() {
        std::size_t count = 0;
        for (const UserCard& card : get<UserCardsModel>().all()) count += card.quantity;
        return count;
    }
    struct Belongings {
        std::size_t cards, decks;
        std::int32_t points, packs;
        bool operator==(const Belongings&) const = default;
    };
    Belongings belongings() {
        return {cards(), get<UserDecksModel>().all().size(), get<UserCurrencyModel>().amount(),
                get<UserPacksModel>().count()};
    }
    /// Plays until there is no match any more, and leaves all that they bring.
    void playToTheEnd() {
        ASSERT_TRUE(school.wait([&] { return pupil.isPlaying(); }, 60));
        const double latest = school.seconds() + 3600;
        while (!pupil.isHome() && school.seconds() < latest) {
            if (pupil.isPlaying()) pupil.play();
            const bool isOver = !get<VictoryManager>().quickVictor().empty() || !pupil.isPlaying();
            if (!isOver || pupil.isHome()) continue;
            pupil.tap({568, 620});
            school.advance(1);
        }
        EXPECT_TRUE(pupil.isHome());
    }

    test::School school{OS_PC, 3};
    test::Pupil pupil{school, 3};
};

TEST_F(FirstEvening, LeadsFromTheTitleToAnAccountWithADeckOfOnesOwn) {
    ASSERT_TRUE(pupil.comeIn());
    playToTheEnd();  // all lessons

    const std::size_t before = cards();
    tap("Open Packs");
    tap("First Letter");
    for (int i = 0; i < 12; ++i) {
        pupil.tap(A_CARD);
        school.advance(0.5);
    }
    EXPECT_GT(cards(), before);
    tap("Click to Continue");
    tap("Back");

    tap("Quests");
    pupil.tap(NOWHERE);
    school.advance(1);

    tap("My Cards");
    tap("New Deck");
    tap("Margin Guard");
    pupil.tap(CREATE_DECK);
    school.advance(2);
    tap("Back");
    tap("Fill it");
    school.advance(12);
    tap("Close");
    tap("Back");
    pupil.tap(NOWHERE);  // past Dame Maud
    school.advance(1);

    tap("Practice");
    enter(NAME_FIELD, "Anna 1", "Enter");
    enter(FIELD, "anna@example.com", "Submit");
    enter(FIELD, "hare and snail", "Submit");
    tap("Margin Guard #2");
    tap("Battle");
    playToTheEnd();
    EXPECT_GT(get<UserLevelModel>().playerExp(), 0);

    tap("Shop");
    tap("Sealed Quire");
    tap("Buy");
    school.advance(3);
    pupil.tap(NOWHERE);
    EXPECT_EQ(get<UserPacksModel>().count(), 1);

    const Belongings owned = belongings();
    EXPECT_EQ(owned.decks, 2U);
    school.changeDevice();
    school.advance(4);
    pupil.tap(NOWHERE);
    tap("Log In");
    enter(FIELD, "Anna 1", "Submit");
    enter(FIELD, "hare and snail", "Submit");
    ASSERT_TRUE(school.wait([&] { return pupil.isHome(); }, 30));
    school.advance(3);
    EXPECT_EQ(belongings(), owned);
    EXPECT_EQ(school.errors, "");
}

TEST_F(FirstEvening, LeadsOnWhoeverHasOtherPlans) {
    ASSERT_TRUE(pupil.comeIn());
    playToTheEnd();
    tap("Open Packs");
    goBack();
    EXPECT_EQ(pupil.hint(), "Look at your quests. The hare nails up new ones daily.");
    tap("My Cards");
    EXPECT_EQ(pupil.hint(), "");
    goBack();
    EXPECT_EQ(pupil.hint(), "(QuestLogView)");
    goBack();
    EXPECT_EQ(pupil.hint(), "Learn more in Practice! The bucket never hits back.");
    tap("Battle");
    EXPECT_EQ(pupil.hint(), "(EnterUserNameWindow)");
    goBack();
    EXPECT_EQ(pupil.hint(), "");
}

}  // namespace
}  // namespace quill
