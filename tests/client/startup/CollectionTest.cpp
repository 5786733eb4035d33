/*
 * Plays a new player in the collection screen of a whole client, with taps, keys and the wheel at
 * fixed points of the stage. The fixture opens the screen, and cards() collects the visible card
 * sprites from the display tree, so the checks look at what is shown as well as at the models
 * behind it. Movements take simulated time, so a test advances the clock after an action unless
 * the effect is due at once. Some tests fill the models directly to bring a certain card into
 * view.
 */
#include <gtest/gtest.h>

#include "client/controller/Layers.h"
#include "client/controller/ViewController.h"
#include "client/core/cards/CardModel.h"
#include "client/core/collection/CardSearch.h"
#include "client/core/collection/CardsEvent.h"
#include "client/core/collection/FullCollectionScreenModel.h"
#include "client/core/collection/MyCardsViewStateModel.h"
#include "client/core/collection/UserCardsModel.h"
#include "client/core/decks/UserDecksModel.h"
#include "client/views/cards/CardSprite.h"
#include "client/views/cards/LargeCard.h"
#include "client/views/collection/MyCardsCombinedView.h"
#include "client/views/tooltips/HelperBox.h"
#include "rules/state/cards/Spell.h"
#include "rules/state/cards/SpellModel.h"
#include "tests/support/Player.h"

namespace quill {
namespace {

using test::shows;

// Points on the stage. The first one lies on the leftmost card while the row is closed, but beside
// the large card once that is open, so the same tap opens and closes it.
constexpr platform::Point FIRST_CARD{158, 270};
constexpr platform::Point ARROW{1040, 268};
constexpr platform::Point BESIDE{40, 600};
constexpr platform::Point BACK{60, 40};
constexpr platform::Point COSTS{760, 40};

// A hidden object is skipped with everything inside it, even if its children call themselves
// visible. A card may be a container too, so the search goes on below it.
void findCards(const platform::DisplayObject& object, std::vector<const CardSprite*>& cards) {
    if (!object.visible()) return;
    if (const auto* card = dynamic_cast<const CardSprite*>(&object)) cards.push_back(card);
    if (const auto* group = dynamic_cast<const platform::Container*>(&object)) {
        for (const auto& child : group->children()) findCards(*child, cards);
    }
}

/// A new player in the collection.
class CollectionTest : public testing::Test, protected test::Player {
protected:
    CollectionTest() { go(States::MY_CARDS); }

    /// From left to right.
    std::vector<const CardSprite*> cards() {
        std::vector<const CardSprite*> cards;
        findCards(get<MainView>(), cards);
        // The tree needn't hold the cards in their order on the screen, so they are sorted by the
        // x of their origin on the stage. The tests count on this when they take front() or the
        // second card.
        std::ranges::sort(cards, {}, [](const auto* card) { return card->localToStage({}).x; });
        return cards;
    }
    std::shared_ptr<LargeCard> large() {
        return get<ViewController>().findView<MyCardsCombinedView>()->find<LargeCard>();
    }
    const std::string& version() { return get<UserCardsModel>().version(); }
};

TEST_F(CollectionTest, ACardIsLiftedOutAndPutBack) {
    const auto* card = cards().front();
    // Measures the pivot, the point around which a sprite is scaled, so the growth of the card
    // doesn't disturb the comparison.
    const auto home = card->localToStage({card->pivotX(), card->pivotY()});
    tap(FIRST_CARD);
    advance(0.5);
    EXPECT_TRUE(large()->isOpen());
    EXPECT_GT(card->scaleX(), 1);
    tap(FIRST_CARD);  // beside the large card, so it goes back
    advance(0.5);
    EXPECT_FALSE(large()->isOpen());
    const auto place = card->localToStage({card->pivotX(), card->pivotY()});
    EXPECT_NEAR(place.x, home.x, 1);
    EXPECT_NEAR(place.y, home.y, 1);
    // The same sprite must be back in the row; a copy in its place would fail here.
    EXPECT_EQ(cards().front(), card);
}

TEST_F(CollectionTest, TheWheelMovesTheRowOnItsArrowsToo) {
    get<Config>().os = OS_PC;
    // Leaving and coming back builds the screen anew, now with the changed system in the
    // configuration.
    go(States::START_SCREEN);
    go(States::MY_CARDS);
    for (const auto place : {FIRST_CARD, ARROW}) {
        // The cards are fetched again for each place, because the first turn of the wheel has
        // already moved the row.
        const auto* card = cards()[1];
        const double x = card->localToStage({}).x;
        stage.send(platform::StageEvent::WHEEL, {place.x, place.y, -1});
        advance(1);
        EXPECT_LT(card->localToStage({}).x, x - 100);
    }
}

TEST_F(CollectionTest, TheWayBackFirstClosesWhatLiesOpen) {
    const auto press = [this](int key) {
        // A second is enough for what the key starts, be it a closing card or a change of screen,
        // to finish before the next check.
        stage.pressKey({.code = key});
        advance(1);
    };
    // One key press takes back one step: the large card, then the list of costs, then crafting,
    // and only the fourth press leaves the screen. Both keys have to behave alike.
    for (const auto key : {platform::KeyCode::ESCAPE, platform::KeyCode::BACK}) {
        tap(FIRST_CARD);
        advance(0.5);
        press(key);
        EXPECT_FALSE(large()->isOpen());
        tap(COSTS);
        advance(0.5);
        press(key);
        get<MyCardsViewStateModel>().setState(MyCardsViewStateModel::CRAFTING);
        press(key);
        EXPECT_EQ(get<MyCardsViewStateModel>().state(), MyCardsViewStateModel::MAIN);
        EXPECT_EQ(state(), States::MY_CARDS);
        press(key);
        EXPECT_EQ(state(), States::START_SCREEN);
        go(States::MY_CARDS);
    }
    get<MyCardsViewStateModel>().setState(MyCardsViewStateModel::CRAFTING);
    // Unlike the keys, the button doesn't stop at the main view first, even though crafting is
    // open.
    tap(BACK);
    advance(1);
    EXPECT_EQ(state(), States::START_SCREEN) << "the button leads out of the room";
}

TEST_F(CollectionTest, NothingStaysBehindWhoeverLeavesInTheMiddle) {
    for (const std::string_view state :
         {MyCardsViewStateModel::MAIN, MyCardsViewStateModel::CRAFTING}) {
        // The movement takes up to half a second, so these times leave just after its start, in
        // its middle and when it is over. With two views and two directions this gives twelve
        // cases.
        for (const double seconds : {0.02, 0.1, 0.5}) {
            for (const bool isGoingBack : {false, true}) {
                SCOPED_TRACE(testing::Message() << state << " " << seconds << " " << isGoingBack);
                get<MyCardsViewStateModel>().setState(state);
                tap(FIRST_CARD);
                if (isGoingBack) {
                    // The card has to be fully open before the tap beside it, so that the screen
                    // is left on the card's way back.
                    advance(0.5);
                    tap(BESIDE);
                }
                advance(seconds);
                go(States::START_SCREEN);
                // A lock taken for the movement must be released although its end was never
                // reached, or the next screen would not respond.
                EXPECT_FALSE(get<ViewController>().isLocked());
                EXPECT_TRUE(cards().empty());
                go(States::MY_CARDS);
                EXPECT_EQ(cards().front()->scaleX(), 1);
            }
        }
    }
}

TEST_F(CollectionTest, FiltersLeaveWhatThePlayerWantsToSee) {
    auto& filters = get<FullCollectionScreenModel>();
    filters.setFactionFilter("pirates");
    tap(COSTS);
    advance(0.2);
    tap({COSTS.x + 115, 130});  // the second cost
    advance(0.5);
    // The costs begin with 0, so the second entry sets the filter to 1.
    EXPECT_EQ(filters.getCostFilter(), 1);
    // Without this an empty row would pass, since the loop would have nothing to check.
    ASSERT_FALSE(cards().empty());
    for (const auto* card : cards()) {
        const Spell* spell = get<SpellModel>().getSpell(card->spellName, version());
        EXPECT_EQ(spell->team, "pirates");
        EXPECT_EQ(spell->cost, 1);
    }
    // While a cost is chosen, a tap on the same button clears it instead of opening the list.
    tap(COSTS);
    EXPECT_EQ(filters.getCostFilter(), FullCollectionScreenModel::EVERY_COST);
}

TEST_F(CollectionTest, CardsThatTheServerCountsAnewAreSeenAtOnce) {
    const std::string first = cards().front()->spellName;
    // The count of 77 is given for a card that is already on the screen, so its label has to
    // change without the screen being opened again.
    get<UserCardsModel>().loadCards({{{"name", first}, {"quantity", 77}}}, version());
    advance(0.1);
    EXPECT_TRUE(shows(get<MainView>(), "x77"));
}

TEST_F(CollectionTest, AFingerAtRestExplainsACardForADeck) {
    // The player needs copies of the card, and the cost filter has to bring it into the row before
    // a deck is selected.
    get<UserCardsModel>().setQuantity("shield_knight", 3, version());
    get<FullCollectionScreenModel>().setCostFilter(3);
    get<FastEventBus>().send(CardsEvent::DECK_SELECT, {get<UserDecksModel>().all()[0]->id});
    advance(0.5);
    const auto shown = cards();
    const auto card = std::ranges::find(shown, "shield_knight", &CardSprite::spellName);
    ASSERT_NE(card, shown.end());
    const auto place = (*card)->localToStage({(*card)->pivotX(), (*card)->pivotY()});
    const auto help = get<ViewController>().findView<MyCardsCombinedView>()->find<HelperBox>();
    // The pointer goes down and stays in place for 0.6 s, which is long enough for the help to
    // open. Lifting it closes the help at once, without an advance.
    stage.send(platform::StageEvent::POINTER_DOWN, {place.x, place.y, true});
    advance(0.6);
    EXPECT_TRUE(help->visible());
    EXPECT_GT(help->count(), 0);
    stage.send(platform::StageEvent::POINTER_UP, {place.x, place.y, false});
    EXPECT_FALSE(help->visible());
}

TEST_F(CollectionTest, WordsFindCards) {
    // Each row names a card that must be found and one that must not, so a search that lets
    // everything through fails as well. The first row also shows that capitals and a blank at the
    // end don't matter.
    const auto all = get<CardModel>().allBaseCardsByName(version());
    const struct {
        const char* text;
        const char* found;
        const char* left;
    } rows[] = {
        {"DECKHAND ", "deckhand", "archer"},        // in the title
        {"three tiles", "archer", "deckhand"},      // in the text
        {"printer's", "printers_devil", "archer"},  // as keyboards write it
        {"pegleg", "pirate", "archer"},             // as the field takes "peg-leg"
        {"epic", "bell_giant", "griffon"},          // a rarity
        {"knight", "squire", "broadside"},          // a kind of creature
        {"building", "guard_tower", "lancer"},      //
        {"any", "squire", "cold_bath"},             // every unit
        {"legendary", "captain_honk", "deckhand"},  //
    };
    for (const auto& row : rows) {
        SCOPED_TRACE(row.text);
        const auto found = get<CardSearch>().find(all, row.text, version());
        EXPECT_TRUE(std::ranges::count(found, row.found));
        EXPECT_FALSE(std::ranges::count(found, row.left));
    }
    // An empty text doesn't filter: the list comes back complete and in the same order.
    EXPECT_EQ(get<CardSearch>().find(all, "", version()), all);
}

}  // namespace
}  // namespace quill
