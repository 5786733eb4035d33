#include <fmt/format.h>
#include <gtest/gtest.h>

#include <cctype>
#include <cstdlib>
#include <filesystem>
#include <fstream>
#include <optional>

#include "apps/drive/commands/Tree.h"
#include "client/controller/Layers.h"
#include "client/controller/StateController.h"
#include "client/controller/States.h"
#include "client/controller/ViewController.h"
#include "client/controller/WindowController.h"
#include "client/core/collection/UserCardsModel.h"
#include "client/core/currencies/UserCurrencyModel.h"
#include "client/core/decks/UserDecksModel.h"
#include "client/core/packs/UserPacksModel.h"
#include "client/core/ranks/UserLevelModel.h"
#include "labs/school/Pupil.h"
#include "platform/display/Texture.h"
#include "rules/play/turns/VictoryManager.h"

namespace quill {
namespace {

// Places on a stage of 1406 x 852 that show no words.
constexpr platform::Point A_CARD{870, 400};
constexpr platform::Point CREATE_DECK{700, 760};
constexpr platform::Point FIELD{700, 340};
constexpr platform::Point NAME_FIELD{700, 275};
constexpr platform::Point FRIEND_FIELD{806, 196};
constexpr platform::Point MIDDLE_CARD{700, 300};
constexpr platform::Point NOWHERE{20, 845};
constexpr int TOURNAMENT_LEVEL = 5;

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
        look(label);
    }
    /// Keeps a picture of the screen, for those who want to see the evening.
    void look(const std::string& moment) {
        if (!application) return;
        school.display().render();
        std::string name = fmt::format("{:02}-{}", ++pictures, moment);
        for (char& letter : name) letter = std::isalnum(letter) ? letter : '-';
        std::ofstream(std::filesystem::path(album) / (name + ".png"), std::ios::binary)
            << platform::encodePng(school.display().screenshot());
    }
    void goBack() {
        school.stage().pressKey({.code = platform::KeyCode::ESCAPE});
        school.stage().send(platform::StageEvent::KEY_UP, {.code = platform::KeyCode::ESCAPE});
        school.advance(3);
    }
    /// Closes a window that nothing has to be done in.
    void tapBeside() {
        pupil.tap(NOWHERE);
        school.advance(1);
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

    /// So that others on this device, and oneself on another, can log in.
    void secure(std::string_view address, std::string_view password) {
        enter(FIELD, address, "Go On");
        enter(FIELD, password, "Go On");
    }
    void logIn(std::string_view name, std::string_view password) {
        school.advance(4);
        pupil.tap(NOWHERE);
        tap("Log In");
        enter(FIELD, name, "Go On");
        enter(FIELD, password, "Go On");
        ASSERT_TRUE(school.wait([&] { return pupil.isHome(); }, 30));
        school.advance(3);
        look(std::string(name));
    }
    void logOut() {
        tap("Options");
        tap("Log Out");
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
    /// Plays until there is no match any more, and closes all windows that tell of it.
    void playToTheEnd() {
        ASSERT_TRUE(school.wait([&] { return pupil.isPlaying(); }, 60));
        const double latest = school.seconds() + 3600;
        while (!isThrough() && school.seconds() < latest) {
            if (pupil.isPlaying()) pupil.play();
            if (!get<VictoryManager>().quickVictor().empty() || !pupil.isPlaying()) tapBeside();
        }
        EXPECT_TRUE(isThrough());
        look("after-the-match");
    }
    /// After the last window of a match, or at the first question that wants an answer.
    bool isThrough() {
        const bool isAsked = get<WindowController>().isShown(Windows::CONFIRM_DIALOG);
        return !get<StateController>().loading() &&
               (isAsked || get<ViewController>().getWindowView().getAll().empty()) &&
               (isAt(States::START_SCREEN) || isAt(States::NEW_GAME_MULTIPLAYER) ||
                isAt(States::DRAFT_MAIN));
    }
    bool isAt(std::string_view state) { return get<StateController>().state() == state; }

    void playInATournament() {
        tap("Tournament");
        tap("Start!");
        tap("200");
        tap("Enter");
        // Three factions, fifteen times two cards, and the button that begins the first match.
        for (int i = 0; i < 25 && !pupil.isPlaying(); ++i) {
            school.advance(2);
            pupil.tap(MIDDLE_CARD);
        }
        playToTheEnd();
        tap("Back");
    }

    // With a folder for pictures the evening is a long one.
    const char* album = std::getenv("QUILL_PICTURES");
    int pictures = 0;
    std::optional<platform::OffscreenApplication> application =
        album ? std::make_optional<platform::OffscreenApplication>() : std::nullopt;
    test::School school{OS_PC, 3, application ? &*application : nullptr};
    test::Pupil pupil{school, 3};
};

TEST_F(FirstEvening, LeadsFromTheTitleToDecksFriendsAndAnotherDevice) {
    ASSERT_TRUE(pupil.comeIn());
    playToTheEnd();  // all lessons

    const std::size_t before = cards();
    tap("Open Packs");
    tap("First Letter");
    const auto isAllSeen = [&] {
        return apps::findLabelled(school.display(), "Click to Continue") != nullptr;
    };
    for (int i = 0; i < 12 && !isAllSeen(); ++i) {
        pupil.tap(A_CARD);
        school.advance(0.5);
    }
    EXPECT_GT(cards(), before);
    tap("Click to Continue");
    tap("Back");

    tap("Quests");
    tapBeside();

    tap("My Cards");
    tap("New Deck");
    tap("Margin Guard");
    pupil.tap(CREATE_DECK);
    school.advance(2);
    tap("Back");
    tap("Fill It");
    school.advance(12);
    tap("Close");
    tap("Back");
    tapBeside();  // past Dame Maud

    tap("Practice");
    enter(NAME_FIELD, "Anna 1", "Enter");
    tap("Margin Guard #2");
    tap("Battle");
    playToTheEnd();
    EXPECT_GT(get<UserLevelModel>().playerExp(), 0);
    if (!isAt(States::START_SCREEN)) tap("Back");
    tap("Add Them");
    secure("anna@example.com", "hare and snail");

    tap("Shop");
    tap("Sealed Quire");
    tap("Buy");
    school.advance(3);
    tapBeside();
    EXPECT_EQ(get<UserPacksModel>().count(), 1);
    tap("Back");

    tap("Battle");
    do {
        if (isAt(States::START_SCREEN)) tap("Battle");
        tap("Battle");
        playToTheEnd();
    } while (album && get<UserLevelModel>().playerLevel() < TOURNAMENT_LEVEL);
    if (!isAt(States::START_SCREEN)) tap("Back");
    if (album) playInATournament();

    const Belongings owned = belongings();
    school.changeDevice();
    ASSERT_TRUE(pupil.comeIn());
    pupil.leave();
    tap("Options");
    tap("Account");
    enter(NAME_FIELD, "Bert 2", "Enter");
    secure("bert@example.com", "snail and hare");
    tap("Back");
    logOut();

    logIn("Anna 1", "hare and snail");
    EXPECT_EQ(belongings(), owned);
    tap("Friends");
    pupil.tap(FRIEND_FIELD);
    type("Bert 2");
    school.stage().pressKey({.code = platform::KeyCode::RETURN});
    school.advance(2);
    tapBeside();
    tapBeside();
    logOut();

    logIn("Bert 2", "snail and hare");
    tap("Accept");
    tapBeside();
    logOut();

    logIn("Anna 1", "hare and snail");
    tap("Friends");
    tap("Bert 2");
    type("honk");
    tap("Send");
    EXPECT_NE(apps::findLabelled(school.display(), "honk"), nullptr);
    EXPECT_EQ(school.errors, "");
}

TEST_F(FirstEvening, LeadsOnWhoeverHasOtherPlansThanDameMaud) {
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
    EXPECT_EQ(pupil.hint(), "Learn more in Practice! Bruises don’t count there.");
    tap("Battle");
    EXPECT_EQ(pupil.hint(), "(EnterUserNameWindow)");
    goBack();
    EXPECT_EQ(pupil.hint(), "");
}

}  // namespace
}  // namespace quill
