#include <gtest/gtest.h>

#include "client/core/match/StartingPicksEvent.h"
#include "client/framework/sockets/SocketService.h"
#include "client/ui/button/BitmapTextButton.h"
#include "client/views/hand/HandMotion.h"
#include "client/views/hand/StartingHandView.h"
#include "client/views/tooltips/HelperBox.h"
#include "rules/state/match/MatchState.h"
#include "tests/support/Hand.h"

namespace quill {
namespace {

json::object picking() {
    json::object record = test::matchRecord();
    record["gameState"] = MatchState::MULLIGAN;
    return record;
}

json::object withPicks() {
    json::object state = test::matchState();
    state["startingPicks"] =
        test::readObject(R"({"ann": ["archer", "squire", "lancer", "priest"], "ben": ["magpie"]})");
    state["spellHand"].as_array()[0] =
        test::readObject(R"({"owner": "ann", "idCounter": 0, "cardHandWithData": []})");
    return state;
}

class StartingHandViewTest : public testing::Test {
protected:
    StartingHandViewTest() {
        match_.get<ViewController>().findView<GameView>()->showStartingHand();
        match_.advance(2);
    }

    std::shared_ptr<StartingHandView> view() {
        return findHud<StartingHandView>(match_.get<ViewController>());
    }
    /// What lies there, from left to right.
    std::vector<std::string> row() {
        std::vector<std::pair<double, std::string>> cards;
        gather(*view(), cards);
        std::ranges::sort(cards);
        std::vector<std::string> names;
        for (const auto& [x, name] : cards) names.push_back(name);
        return names;
    }
    void tap(double x, double y) {
        match_.press({x, y});
        match_.frame();
        match_.release({x, y});
        match_.advance(0.3);
    }
    /// The server takes the choice: the second card of the offer was replaced.
    void answer(const char* gameState) {
        const json::object message = test::readObject(R"({"forUser": "ann", "spellHand":
            {"owner": "ann", "idCounter": 4, "cardHandWithData": [
                {"id": 4, "name": "priest"}, {"id": 3, "name": "lancer"},
                {"id": 2, "name": "ink_blot", "isReplaced": true}, {"id": 1, "name": "archer"}]}})");
        match_.match().playerPickedStart(message, nullptr);
        match_.match().current()->gameState = gameState;
        match_.get<FastEventBus>().send(StartingPicksEvent::OWN_RECEIVED, message);
    }

    test::HandOnBoard match_{picking(), withPicks()};

private:
    static void gather(const platform::Container& group,
                       std::vector<std::pair<double, std::string>>& cards) {
        for (const auto& child : group.children()) {
            const auto* card = dynamic_cast<const CardSprite*>(child.get());
            if (card && card->x() > 0) cards.emplace_back(card->x(), card->spellName);
            const auto* inner = dynamic_cast<const platform::Container*>(child.get());
            if (inner && !card) gather(*inner, cards);
        }
    }
};

TEST_F(StartingHandViewTest, ReplacesTheMarkedCardsAndBringsThemToTheHand) {
    using Names = std::vector<std::string>;
    EXPECT_EQ(row(), (Names{"priest", "lancer", "squire", "archer"}));
    tap(430, 300);  // the lancer, and back
    match_.advance(0.3);
    tap(430, 300);
    tap(710, 300);  // the squire, by a double click
    tap(710, 300);
    tap(568, 570);  // done
    answer(MatchState::MULLIGAN);
    match_.advance(1.2);
    EXPECT_EQ(row(), (Names{"priest", "lancer", "archer"}));
    match_.advance(3);
    EXPECT_EQ(row(), (Names{"priest", "lancer", "ink_blot", "archer"}));
    EXPECT_TRUE(view()->isShowing()) << "the opponent still chooses";

    match_.match().current()->gameState = MatchState::STARTING;
    match_.get<FastEventBus>().send(StartingPicksEvent::OPPONENT_RECEIVED);
    match_.advance(1.5);
    EXPECT_FALSE(view()->isShowing());
    EXPECT_EQ(match_.match().current()->gameState, MatchState::MAIN);
    EXPECT_EQ(match_.hand->findCardByName("ink_blot")->place(), handSlot(2, 4));
}

TEST_F(StartingHandViewTest, TakesEachChoiceOnce) {
    answer(MatchState::MULLIGAN);
    match_.advance(4);
    answer(MatchState::MULLIGAN);
    match_.advance(1.2);
    EXPECT_EQ(row().size(), 4U) << "no card leaves again";

    Match& match = *match_.match().current();
    match.gameState = MatchState::STARTING;
    match_.get<FastEventBus>().send(StartingPicksEvent::OPPONENT_RECEIVED);
    match_.advance(1.5);
    const json::object late{
        {"matchId", match.id}, {"forUser", "ann"}, {"gameState", MatchState::STARTING}};
    match_.get<SocketService>().deliver("game", "startPicksComplete",
                                        std::make_shared<json::object>(late));
    EXPECT_EQ(match.gameState, MatchState::MAIN);
}

TEST_F(StartingHandViewTest, EndsWhateverGoesOnWhenTheMatchHasBegun) {
    answer(MatchState::STARTING);
    match_.advance(0.5);
    match_.get<FastEventBus>().send(StartingPicksEvent::HIDE);
    match_.advance(1);
    EXPECT_FALSE(view()->isShowing());
    match_.advance(5);
    EXPECT_NE(match_.hand->findCardByName("ink_blot"), nullptr);
    EXPECT_FALSE(match_.get<ViewController>().isLocked());
}

TEST(StartingHandHelp, LeavesTheButtonFree) {
    json::object state = withPicks();
    state["startingPicks"].as_object()["ann"] = {"archer", "shield_knight", "lancer", "priest"};
    test::HandOnBoard match(picking(), state, OS_PC);
    match.get<ViewController>().findView<GameView>()->showStartingHand();
    match.advance(2);
    const auto content = findHud<StartingHandView>(match.get<ViewController>())->find<Group>();
    const auto help = content->find<HelperBox>();
    const auto done = content->find<BitmapTextButton>()->boundsIn(nullptr);
    for (const double x : {430.0, 710.0}) {  // the lancer and the knight
        SCOPED_TRACE(x);
        match.hover({x, 300});
        match.advance(1);
        ASSERT_TRUE(help->visible());
        const auto box = help->boundsIn(nullptr);
        EXPECT_TRUE(box.x + box.width < done.x || box.x > done.x + done.width);
    }
}

}  // namespace
}  // namespace quill
