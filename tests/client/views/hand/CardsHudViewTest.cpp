#include <gtest/gtest.h>

#include "client/core/controls/HudCardEvent.h"
#include "client/core/controls/SpellInterfaceModel.h"
#include "client/framework/config/Config.h"
#include "client/views/hand/CardsHudView.h"
#include "client/views/hand/HandMotion.h"
#include "client/views/hand/HudCardDragController.h"
#include "client/views/hand/HudMouseCardController.h"
#include "client/views/tutorial/NuxDialog.h"
#include "rules/play/show/CardFeedback.h"
#include "rules/play/turns/VictoryEvent.h"
#include "rules/state/actions/ActionPlaybackEvent.h"
#include "rules/state/actions/PlaybackStateModel.h"
#include "rules/state/match/SpellEvent.h"
#include "rules/state/match/TurnEvent.h"
#include "tests/support/Hand.h"

namespace quill {
namespace {

TEST(HandSlots, SpreadTheCardsOnAnArc) {
    const struct {
        int card, cards;
        double x, y, rotation;
    } rows[] = {
        {0, 1, 0, 35, 0},
        {0, 4, -240, 42.059, -0.0588},
        {1, 4, -80, 35.784, -0.0196},
        {3, 4, 240, 42.059, 0.0588},
        {7, 8, 280, 44.612, 0.0686},
    };
    for (const auto& row : rows) {
        SCOPED_TRACE(testing::Message() << row.card << " of " << row.cards);
        const CardPlace place = handSlot(row.card, row.cards);
        EXPECT_DOUBLE_EQ(place.x, row.x);
        EXPECT_NEAR(place.y, row.y, 0.001);
        EXPECT_NEAR(place.rotation, row.rotation, 0.0001);
    }
}

/// Ann holds an archer, a squire and another archer.
class CardsHudViewTest : public testing::Test {
protected:
    static constexpr platform::Point SQUIRE{550, 600};
    static constexpr platform::Point OWN_TILE{250, 300};

    std::size_t cardsHeld() { return match_.match().getSpells("ann").size(); }
    std::size_t units() { return match_.match().getUnits().size(); }
    CardPlace placeOf(const char* card) { return match_.hand->findCardByName(card)->place(); }

    test::HandOnBoard match_;
};

TEST_F(CardsHudViewTest, PlaysTheCardThatIsDrawnToTheBoard) {
    match_.drag(SQUIRE, OWN_TILE);
    EXPECT_EQ(match_.hand->findCardByName("squire"), nullptr) << "at once";
    match_.advance(4);
    EXPECT_EQ(cardsHeld(), 2U);
    EXPECT_EQ(units(), 1U);
}

// That is drawn anew as soon as the card is taken up.
TEST_F(CardsHudViewTest, PlaysACardThatIsDrawnByItsGreenEdge) {
    constexpr platform::Point EDGE{25, 100};
    match_.drag(match_.hand->findFirstCard()->localToStage(EDGE), OWN_TILE);
    match_.advance(4);
    EXPECT_EQ(units(), 1U);
}

// A match that was kept may hold one, since a disk turns a bit now and then.
TEST(CardsHudView, BearsACardThatNobodyKnows) {
    std::string state = platform::writeJson(test::matchState());
    state.replace(state.find("squire"), 6, "sqyire");
    test::HandOnBoard match(test::matchRecord(), *platform::parseJson(state)->if_object());
    match.draw("arkher");
    match.advance(3);
    for (const double x : {300, 400, 500, 600, 700, 800}) {
        match.drag({x, 600}, {250, 300});
        match.advance(3);
    }
    EXPECT_EQ(match.match().getSpells("ann").size(), 2U) << "the two that can't be played";
}

TEST_F(CardsHudViewTest, TakesBackWhatIsNotPlayed) {
    const CardPlace home = placeOf("squire");
    const struct {
        const char* name;
        platform::Point to;
    } rows[] = {
        {"only read", SQUIRE},
        {"moved a little", {SQUIRE.x, SQUIRE.y - 20}},
        {"dropped beside the board", {SQUIRE.x, 20}},
    };
    for (const auto& row : rows) {
        SCOPED_TRACE(row.name);
        match_.press(SQUIRE);
        match_.advance(0.05);
        EXPECT_GT(placeOf("squire").scale, 1) << "it answers at once";
        match_.release(SQUIRE);
        match_.advance(1);
        match_.drag(SQUIRE, row.to);
        match_.advance(1);
        EXPECT_EQ(placeOf("squire"), home);
        EXPECT_EQ(cardsHeld(), 3U);
    }
}

TEST_F(CardsHudViewTest, PutsACardBackWhenTheWindowIsLeft) {
    const CardPlace home = placeOf("squire");
    match_.press(SQUIRE);
    match_.frame();
    match_.moveTo(OWN_TILE);
    match_.advance(0.5);
    match_.application.stage().setActive(false);
    match_.application.stage().setActive(true);
    match_.release(OWN_TILE);
    match_.advance(1);
    EXPECT_EQ(placeOf("squire"), home);
    EXPECT_EQ(match_.get<SpellInterfaceModel>().playingSpell(), nullptr);
    EXPECT_EQ(cardsHeld(), 3U);
}

TEST_F(CardsHudViewTest, ShowsWhereAHeldCardMayGoAsSoonAsTheTurnHasBegun) {
    const auto& shown = match_.get<SpellInterfaceModel>().playingSpell();
    match_.match().setCurrentTurn("ben");
    match_.press(SQUIRE);
    match_.frame();
    match_.match().setCurrentTurn("ann");
    const auto play = [&](bool isPlaying) {
        match_.get<PlaybackStateModel>().setPlaying(isPlaying);
        match_.get<FastEventBus>().send(ActionPlaybackEvent::UPDATE);
    };
    play(true);
    EXPECT_EQ(shown, nullptr);
    play(false);
    EXPECT_EQ(shown, match_.hand->findCardByName("squire")->playerSpell);
}

TEST_F(CardsHudViewTest, LetsGoOfACardThatLeavesTheHand) {
    match_.press(SQUIRE);
    match_.advance(0.5);
    const auto& finger = match_.get<HudCardDragController>();
    EXPECT_TRUE(finger.hasCurrentTouch());
    match_.match().removeSpell("ann", match_.hand->findCardByName("squire")->playerSpell);
    EXPECT_FALSE(finger.hasCurrentTouch());
    match_.release(SQUIRE);
    match_.advance(1);
    EXPECT_EQ(placeOf("archer"), handSlot(0, 2));
}

TEST_F(CardsHudViewTest, LetsAMouseTakeACardUpAndPutItDown) {
    match_.get<Config>().os = OS_PC;
    auto& mouse = match_.get<HudMouseCardController>();
    const auto click = [&](platform::Point place) {
        match_.press(place);
        match_.release(place);
        match_.advance(0.5);
    };
    const auto hover = [&] {
        mouse.mouseOver(match_.hand->findCardByName("squire"));
        match_.advance(0.2);
    };
    const CardPlace home = placeOf("squire");
    hover();
    EXPECT_EQ(placeOf("squire").alpha, 0) << "a larger copy is seen";
    mouse.mouseOut();
    match_.advance(0.05);
    hover();
    EXPECT_EQ(placeOf("squire").alpha, 0) << "also when the mouse is soon back";
    mouse.mouseOut();
    match_.advance(0.2);
    EXPECT_EQ(placeOf("squire"), home);
    hover();
    click(SQUIRE);
    EXPECT_TRUE(mouse.hasDraggingCard());
    click(OWN_TILE);
    match_.advance(4);
    EXPECT_EQ(units(), 1U);
    EXPECT_FALSE(mouse.hasCurrentInspect());
}

TEST_F(CardsHudViewTest, PlaysACardThatAMouseDrawsToTheBoard) {
    match_.get<Config>().os = OS_PC;
    match_.get<HudMouseCardController>().mouseOver(match_.hand->findCardByName("squire"));
    match_.advance(0.2);
    match_.drag(SQUIRE, OWN_TILE);
    match_.advance(4);
    EXPECT_EQ(units(), 1U);
    EXPECT_FALSE(match_.get<HudMouseCardController>().hasCurrentInspect());
}

/// The same hand and three cards more, with a mouse.
class MouseOverHandTest : public testing::Test {
protected:
    MouseOverHandTest() {
        for (const char* card : {"ink_blot", "wet_ink", "captain_honk"}) match_.draw(card);
        match_.advance(4);
        match_.get<FastEventBus>().listen(
            HudCardEvent::INSPECTED, life_,
            [this](const std::string& card) { opened_.push_back(card); });
    }

    /// From beside the hand to its other side.
    void sweep(double pixelsPerFrame) {
        const auto places = match_.hand->getStartingHandDisplayData(6);
        const platform::Point middle{(places.front().x + places.back().x) / 2, places[0].y};
        const double way = middle.x - places.front().x + 200;
        const double side = pixelsPerFrame > 0 ? 1 : -1;
        for (double x = -way; x < way; x += std::abs(pixelsPerFrame)) {
            match_.hover({middle.x + side * x, middle.y});
            match_.frame();
        }
    }

    test::HandOnBoard match_{test::matchRecord(), test::matchState(), OS_PC};
    std::vector<std::string> opened_;
    platform::Lifetime life_;
};

TEST_F(MouseOverHandTest, OpensEachCardInItsOrder) {
    std::vector<std::string> hand;
    for (const HandCard& card : match_.match().getSpells("ann")) hand.push_back(card->name);
    for (const double speed : {2.0, 10.0, 40.0, 90.0}) {
        SCOPED_TRACE(speed);
        opened_.clear();
        sweep(speed);
        EXPECT_EQ(opened_, hand);
        opened_.clear();
        sweep(-speed);
        std::ranges::reverse(opened_);
        EXPECT_EQ(opened_, hand);
    }
}

TEST_F(MouseOverHandTest, LeavesACardInTheHandThatCostsTooMuch) {
    const CardPlace captain = match_.hand->getStartingHandDisplayData(6)[0];
    const platform::Point seen{captain.x - 80, captain.y};  // the next one covers its middle
    match_.press(seen);
    match_.release(seen);
    match_.advance(0.2);
    EXPECT_FALSE(match_.get<HudMouseCardController>().hasDraggingCard());
    EXPECT_EQ(match_.get<SpellInterfaceModel>().playingSpell(), nullptr);
}

TEST_F(MouseOverHandTest, GivesACardBack) {
    auto& mouse = match_.get<HudMouseCardController>();
    auto& stage = match_.application.stage();
    const platform::Point board{match_.application.stage().width() * 0.3, 300};
    const auto takeUp = [&] {
        const CardPlace place = match_.hand->getStartingHandDisplayData(6)[2];
        match_.press({place.x, place.y});
        match_.release({place.x, place.y});
        match_.advance(0.2);
        match_.hover(board);
        match_.advance(0.2);
        EXPECT_TRUE(mouse.hasDraggingCard());
    };
    const struct {
        const char* name;
        std::function<void()> act;
    } rows[] = {
        {"with the right button", [&] { match_.rightClick(board); }},
        {"with Escape", [&] { stage.pressKey({.code = platform::KeyCode::ESCAPE}); }},
    };
    for (const auto& row : rows) {
        SCOPED_TRACE(row.name);
        takeUp();
        row.act();
        match_.advance(0.5);
        EXPECT_FALSE(mouse.hasDraggingCard());
        EXPECT_EQ(match_.get<SpellInterfaceModel>().playingSpell(), nullptr);
        EXPECT_EQ(match_.match().getSpells("ann").size(), 6U);
    }
}

TEST_F(CardsHudViewTest, LetsDrawnCardsPassBeforeTheEyes) {
    match_.draw("ink_blot");
    match_.advance(0.6);
    EXPECT_TRUE(match_.hand->isAnimating());
    EXPECT_DOUBLE_EQ(placeOf("ink_blot").scale, 1.3);
    const auto card = match_.hand->findCardByName("ink_blot");
    EXPECT_FALSE(card->touchable()) << "one can act on the board below it";
    const auto picture = std::make_shared<platform::Image>(
        *match_.get<platform::Display>().makeTexture({100, 1, platform::Bytes(400, '\xFF')}));
    card->pendingImage("figure");
    card->setPic(picture, "figure");
    EXPECT_EQ(picture->texture()->width(), 100) << "nothing lies on it yet";
    match_.draw("wet_ink");  // it doesn't begin anew for a later one
    match_.advance(1.2);
    EXPECT_EQ(placeOf("ink_blot"), handSlot(1, 5));
    EXPECT_TRUE(card->touchable());
    EXPECT_LT(picture->texture()->width(), 100);
    match_.advance(1);
    EXPECT_EQ(placeOf("wet_ink"), handSlot(0, 5));
    EXPECT_FALSE(match_.hand->isAnimating());
}

// A hint draws them once more above the dark, and so above the cards that lie on them.
TEST_F(CardsHudViewTest, ShowsAllOfTheCardsThatAHintLightsUp) {
    const auto squire = match_.hand->findCardByName("squire");
    const auto picture = std::make_shared<platform::Image>(
        *match_.get<platform::Display>().makeTexture({100, 1, platform::Bytes(400, '\xFF')}));
    squire->pendingImage("figure");
    squire->setPic(picture, "figure");
    const auto isWhole = [&] { return picture->texture()->width() == 100; };
    auto& views = match_.get<ViewController>();
    for (const bool leavesLight : {false, true}) {
        const auto hint = match_.get<Injector>().instantiate<NuxDialog>();
        hint->say("Look!", "", {.lit = {.parts = {squire}}, .leavesLight = leavesLight});
        views.addBelowWindowView(hint);
        match_.advance(0.5);
        EXPECT_EQ(isWhole(), !leavesLight);
        hint->close();
        match_.advance(0.1);
        EXPECT_FALSE(isWhole());
    }
}

// Also when the hint ends below the mouse, or with the touch itself.
TEST(LitCard, IsWhatOneTouchesWhereItHidesItsNeighbour) {
    for (const char* os : {OS_PC, OS_ANDROID}) {
        SCOPED_TRACE(os);
        test::HandOnBoard match(test::matchRecord(), test::matchState(), os);
        const auto squire = match.hand->findCardByName("squire");
        const platform::Point covered = squire->localToStage({squire->width() * 0.8, 100});
        const auto hint = match.get<Injector>().instantiate<NuxDialog>();
        hint->say("Look!", "", {.lit = {.parts = {squire}}});
        match.get<ViewController>().addBelowWindowView(hint);
        match.advance(0.1);

        platform::Lifetime life;
        std::vector<std::string> opened;
        const auto end = [&] {
            if (hint->isOnStage()) hint->close();
        };
        match.application.stage().listen(platform::StageEvent::POINTER_DOWN, life, end);
        match.get<FastEventBus>().listen(HudCardEvent::INSPECTED, life,
                                         [&](const std::string& card) {
                                             opened.push_back(card);
                                             end();
                                         });
        const auto click = [&] {
            match.hover(covered);
            match.advance(0.5);
            match.press(covered);
            match.advance(0.1);
            match.release(covered);
            match.advance(0.5);
        };
        click();
        EXPECT_EQ(opened, (std::vector<std::string>{"squire"}));
        match.hand->takeBack();
        match.hover({568, 100});
        match.advance(0.5);
        click();
        EXPECT_EQ(opened, (std::vector<std::string>{"squire", "archer"}))
            << "it isn't lit any more";
    }
}

// It would lie above the enlarged card, and darken it.
TEST_F(CardsHudViewTest, HidesAHintAboutACardWhileTheMouseIsOnOne) {
    match_.get<Config>().os = OS_PC;
    const auto squire = match_.hand->findCardByName("squire");
    const auto hint = match_.get<Injector>().instantiate<NuxDialog>();
    hint->say("Look!", "", {.lit = {.parts = {squire}}});
    match_.get<ViewController>().addBelowWindowView(hint);
    const auto isSeen = [&] {
        match_.advance(0.2);
        return std::ranges::any_of(hint->children(),
                                   [](const auto& part) { return part->visible(); });
    };
    auto& mouse = match_.get<HudMouseCardController>();
    EXPECT_TRUE(isSeen());
    for (const auto& card : {match_.hand->findFirstCard(), squire}) {
        mouse.mouseOver(card);
        EXPECT_FALSE(isSeen());
    }
    mouse.mouseOut();
    EXPECT_TRUE(isSeen());
}

TEST_F(CardsHudViewTest, AsksForACardToDiscard) {
    const HandCard played = match_.match().getSpells("ann")[0];
    std::vector<std::string> chosen;
    const auto ask = [&] {
        match_.get<CardFeedback>().requestDiscard(
            played, [&](const HandCard& card) { chosen.push_back(card ? card->name : "none"); });
        match_.advance(1);
    };
    ask();
    EXPECT_EQ(placeOf("archer"), handSlot(1, 2)) << "without the played one";
    const auto squire = match_.hand->findCardByName("squire")->localToStage({100, 100});
    match_.drag(squire, squire);
    EXPECT_EQ(chosen, (std::vector<std::string>{"squire"}));
    match_.advance(1);
    ask();
    match_.drag({30, 300}, {30, 300});
    match_.advance(1);
    EXPECT_EQ(chosen, (std::vector<std::string>{"squire", "none"}));
    EXPECT_EQ(placeOf("squire"), handSlot(1, 3));
    for (const auto& over : {TurnEvent::NEW_TURN, VictoryEvent::FINALIZED}) {
        chosen.clear();
        ask();
        match_.get<FastEventBus>().send(over);
        EXPECT_EQ(chosen, (std::vector<std::string>{"none"})) << over.name;
    }
}

TEST_F(CardsHudViewTest, DiscardsNoCardForItself) {
    match_.draw("advance_payment");
    match_.advance(3);
    const auto placeOnStage = [&](const char* card) {
        return match_.hand->findCardByName(card)->localToStage({100, 100});
    };
    match_.drag(placeOnStage("advance_payment"), OWN_TILE);  // fast enough to count as a choice
    match_.advance(1);
    EXPECT_EQ(cardsHeld(), 4U) << "the player has yet to choose";
    const auto squire = placeOnStage("squire");
    match_.drag(squire, squire);
    match_.advance(4);
    EXPECT_EQ(cardsHeld(), 2U);
    EXPECT_EQ(match_.hand->findCardByName("squire"), nullptr);
}

TEST_F(CardsHudViewTest, OffersNoCardToBeDiscardedForItselfToAMouse) {
    match_.get<Config>().os = OS_PC;
    match_.draw("advance_payment");
    match_.advance(3);
    match_.get<HudMouseCardController>().mouseOver(match_.hand->findCardByName("advance_payment"));
    for (const platform::Point place : {SQUIRE, OWN_TILE}) {
        match_.drag(place, place);
        match_.advance(0.5);
    }
    EXPECT_EQ(match_.hand->findCardByName("advance_payment"), nullptr);
}

}  // namespace
}  // namespace quill
