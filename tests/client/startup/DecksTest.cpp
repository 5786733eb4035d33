#include <gtest/gtest.h>

#include "client/controller/MenuEvent.h"
#include "client/controller/ViewController.h"
#include "client/controller/WindowController.h"
#include "client/core/collection/CardsEvent.h"
#include "client/core/collection/MyCardsViewStateModel.h"
#include "client/core/decks/DeckEditorModel.h"
#include "client/core/decks/DeckEditorSaveRequests.h"
#include "client/core/decks/UserDecksLoader.h"
#include "client/core/decks/UserDecksModel.h"
#include "client/core/matchmaking/NewMatchDeckList.h"
#include "client/framework/input/ICustomTextInput.h"
#include "client/ui/TextField.h"
#include "client/views/collection/MyCardsCombinedView.h"
#include "client/views/decks/DeckOptions.h"
#include "tests/support/Player.h"

namespace quill {
namespace {

constexpr platform::Point NEW_DECK{80, 490};
constexpr platform::Point FIRST_FACTION{105, 310};
constexpr platform::Point CREATE{568, 564};
constexpr platform::Point FIRST_CARD{158, 270};
constexpr platform::Point CLOSE{66, 478};
constexpr platform::Point FILL_IT{651, 398};
constexpr platform::Point LEAVE_IT{485, 398};
constexpr platform::Point BACK{60, 40};
constexpr platform::Point SEE_CARDS{655, 294};
constexpr platform::Point DECK_NAME{560, 265};

/// A new player, who makes a deck by touching what is to be seen.
class DecksTest : public testing::Test, protected test::Player {
protected:
    DecksTest() {
        go(States::MY_CARDS);
        tap(NEW_DECK);
        advance(1);
        tap(FIRST_FACTION);
        tap(CREATE);
        advance(1);
    }

    const UserDeck& deck() { return *get<UserDecksModel>().all().back(); }
    /// What the server holds takes the place of what the client believes.
    void askServer() {
        get<UserDecksLoader>().reload();
        advance(2);
    }
};

TEST_F(DecksTest, ADeckIsMadeWithAFewTaps) {
    ASSERT_EQ(get<UserDecksModel>().all().size(), 2U);
    tap(FIRST_CARD);
    advance(0.3);
    EXPECT_EQ(deck().getCardList().size(), 1U);
    tap(CLOSE);
    advance(0.5);
    tap(FILL_IT);
    advance(10);
    tap(CLOSE);
    advance(1);
    askServer();
    EXPECT_EQ(deck().getCardList().size(), 40U);
    EXPECT_TRUE(get<NewMatchDeckList>().isUsable(deck(), nullptr));
}

TEST_F(DecksTest, WhoeverLeavesAnUnfinishedDeckIsAsked) {
    for (const auto& key : {MenuEvent::BACK, MenuEvent::DISABLE_FULL_SCREEN}) {
        get<FastEventBus>().send(key);
        advance(1);
        EXPECT_TRUE(get<WindowController>().isShown("ConfirmDialogView"));
        tap(LEAVE_IT);
        advance(1);
        EXPECT_EQ(state(), States::MY_CARDS);
        EXPECT_EQ(get<MyCardsViewStateModel>().state(), MyCardsViewStateModel::MAIN);
        get<FastEventBus>().send(CardsEvent::DECK_SELECT, {deck().id});
        advance(1);
    }
    tap(BACK);
    advance(1);
    tap(LEAVE_IT);
    advance(2);
    EXPECT_EQ(state(), States::START_SCREEN);
}

TEST_F(DecksTest, ADeckIsCalledWhatItsFieldShows) {
    const auto options = get<ViewController>().findView<MyCardsCombinedView>()->find<DeckOptions>();
    const struct {
        const char* typed;
        const char* shown;
        const char* name;
    } rows[] = {
        {"Geese,a #1-/", "Geese,a #1-/", "Geese,a #1-/"},
        {"$Honk* (2)", "Honk 2", "Honk 2"},
        {" Snails ", " Snails ", "Snails"},
        {"  ", "  ", "Snails"},
    };
    for (const auto& row : rows) {
        SCOPED_TRACE(row.typed);
        options->openOptions();
        advance(0.5);
        auto& input = options->find<Group>()->find<TextField>()->input();
        input.focus();
        advance(0.2);
        for (const char* letter = row.typed; *letter; ++letter) {
            stage.send(platform::StageEvent::TEXT_TYPED, {std::string(1, *letter)});
            stage.send(platform::StageEvent::KEY_UP, {.code = 'A'});
            advance(0.1);
        }
        EXPECT_EQ(input.text(), row.shown);
        options->close();
        advance(0.5);
        EXPECT_EQ(deck().label, row.name);
    }
}

TEST_F(DecksTest, WhoeverChoosesADeckForAFriendCanSeeItsCardsBefore) {
    auto& windows = get<WindowController>();
    go(States::START_SCREEN);
    std::string chosen;
    const auto options = std::make_shared<DataMap>();
    options->set("onDeckSelected", std::function<void(const std::string&)>(
                                       [&](const std::string& id) { chosen = id; }));
    windows.showWindow(Windows::DECK_SELECT, options);
    advance(1);
    tap(SEE_CARDS);
    advance(1);
    EXPECT_TRUE(windows.isShown("DeckLookPopup"));
    EXPECT_EQ(chosen, "");
    windows.hideWindow("DeckLookPopup");
    tap(DECK_NAME);
    advance(1);
    EXPECT_NE(chosen, "");
    EXPECT_FALSE(windows.isShown(Windows::DECK_SELECT));
}

TEST_F(DecksTest, ADeckIsSavedWhateverBecomesOfTheServer) {
    tap(FIRST_CARD);
    get<DeckEditorModel>().setCurrentName("Honk");
    server.stop();
    go(States::START_SCREEN);
    bool isSaved = false;
    get<DeckEditorSaveRequests>().completeBeforeScreenLoad([&] { isSaved = true; });
    advance(30);
    EXPECT_FALSE(isSaved);
    server.start();
    advance(60);
    EXPECT_TRUE(isSaved);
    askServer();
    EXPECT_EQ(deck().label, "Honk");
    EXPECT_EQ(deck().getCardList().size(), 1U);
}

}  // namespace
}  // namespace quill
