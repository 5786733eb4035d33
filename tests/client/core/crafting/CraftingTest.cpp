/*
 * Checks how cards are crafted and disenchanted against a server that the test plays itself. A
 * request first passes the rules, which either name a reason for refusal or open a confirmation
 * window. Only the confirmed window sends a message and locks the screen, and the collection
 * changes when the answer arrives. The fixture writes messages, windows and notices to one log,
 * which after() and say() return and empty, so each expectation covers what has happened since the
 * last one.
 */
#include <gtest/gtest.h>

#include "client/core/crafting/Crafting.h"
#include "client/core/crafting/CraftingEvent.h"
#include "client/core/crafting/CraftingRules.h"
#include "client/core/currencies/UserCurrencyModel.h"
#include "client/core/decks/UserDecksLoader.h"
#include "client/core/decks/UserDecksModel.h"
#include "tests/client/core/collection/Collector.h"

namespace quill {
namespace {

// Each card stands for one case of the rules. The threshold of 2 makes a third lancer too many,
// the goose belongs to the set of the feast that halves the price of rare cards, the crown is the
// reward of rank 12, and a shiny lancer requires a plain one.
constexpr const char* TABLES = R"({
    "MetaGameConfig": [{"time": 1, "cardSellStackThreshold": 2}],
    "Ranks": [{"name": "12", "reward": ["cards,crown"]}],
    "SpecialEvent": [{"name": "feast", "starts": "1/1/2020", "ends": "1/1/2030", "cardSet": "feast",
                      "craftMulti_rare": 0.5}],
    "Spell": [{"name": "squire", "category": "starter", "team": "crusaders"},
              {"name": "lancer", "category": "common"}, {"name": "goose", "category": "rare"},
              {"name": "crown", "category": "rare"}, {"name": "cup", "category": "tournament"},
              {"name": "only", "category": "rare"}, {"name": "later", "category": "rare"}],
    "Card": [{"spell_name": "squire", "shard_buy_price_foil": 400},
             {"spell_name": "lancer", "shard_buy_price": 40, "shard_sell_price": 4,
              "shard_buy_price_foil": 400, "shard_sell_price_foil": 40, "foil_require_base_card": 1},
             {"spell_name": "goose", "set": "feast", "shard_buy_price": 45, "shard_sell_price": 5},
             {"spell_name": "crown"}, {"spell_name": "cup"},
             {"spell_name": "only", "exclusive": 1, "shard_buy_price": 40},
             {"spell_name": "later", "shard_buy_price": 40, "craftingReleaseDate": "1/1/2099"}],
    "Localization": [{"key": "spell.title.lancer", "text": "Lancer"}]})";

struct CraftingTest : testing::Test, Collector {
    CraftingTest() : Collector(test::readObject(TABLES)) {
        std::map<std::string, std::string> texts;
        // These texts are their own keys, so that the log shows which one was chosen. In those set
        // below, "#*" is the place for a value: "rank:#*" becomes "rank:12".
        for (const char* key :
             {"collection.haveTooMany", "craft.cannotCraft", "collection.requireBaseCard",
              "craft.tournamentOnly", "collection.noCraft.exclusive", "craft.cannotDestroy",
              "collection.dontHave", "craft.notEnough", "collection.refused",
              "disenchant.incorrectPrice", "common.connectionError.body"}) {
            texts[key] = key;
        }
        texts["craft.rankUpOnly"] = "rank:#*";
        texts["craft.notReleased.body"] = "on:#*";
        texts["collection.starter.unlockFaction"] = "with:#*";
        texts["team.singular.crusaders"] = "Guard";
        texts["foil.suffix"] = "(shiny)";
        setTexts(texts);
        // What the server says when the collection is loaded anew. It differs from what the tests
        // own, so a reload shows in the number of geese.
        api.answer("getStartupCardsOnly", {{"cards", {{{"name", "goose"}, {"quantity", 1}}}}});
        // Enough for every price in the tables, so that no craft fails on the client for lack of
        // points.
        get<UserCurrencyModel>().setAmount(1000);
        listen(CraftingEvent::DISENCHANTED_LAST_CARD, [this] { log += "last "; });
        listen(CraftingEvent::UPDATE_BUTTONS, [this] { log += "left "; });
    }
    // Plays the player who confirms. The answer carries the window's own data back, since that is
    // where the card and its price are kept. The window is then closed by hand.
    void agreeTo(const char* window) {
        const auto popup = get<WindowController>().showWindow(window);
        popup->events().send(WindowResult::CONFIRMED, popup->externalData());
        get<WindowController>().hideWindow(window);
    }

    // Members are initialised after the Collector base and before the constructor's body, so both
    // objects exist before texts and answers are set.
    Crafting& crafting = get<Crafting>();
    UserCardsModel& cards = get<UserCardsModel>();
};

TEST_F(CraftingTest, SaysWhyACardCannotBeWrittenOrScrapedOff) {
    own({{"lancer", 2}, {"goose", 1}, {"only", 1}, {"squire", 1}});
    // Two lancers are too many for another, yet one may still go. The crown, the cup and later
    // have no selling price and are called exclusive although none is owned, whereas the shiny
    // lancer has a price and is therefore reported as not owned. An unknown card is passed over in
    // silence.
    const struct {
        const char* card;
        const char* craft;
        const char* disenchant;
    } rows[] = {
        {"lancer", "collection.haveTooMany ", "DisenchantConfirmPopup "},
        {"goose", "CraftConfirmPopup ", "DisenchantConfirmPopup "},
        {"only", "collection.noCraft.exclusive ", "collection.noCraft.exclusive "},
        {"squire", "with:Guard ", "craft.cannotDestroy "},
        {"crown", "rank:12 ", "collection.noCraft.exclusive "},
        {"cup", "craft.tournamentOnly ", "collection.noCraft.exclusive "},
        {"later", "on:1/1/2099 ", "collection.noCraft.exclusive "},
        {"__shiny_lancer", "CraftConfirmPopup ", "collection.dontHave "},
        {"nonsense", "", ""},
    };
    for (const auto& row : rows) {
        SCOPED_TRACE(row.card);
        crafting.craft(row.card, VERSION);
        EXPECT_EQ(after(0), row.craft);
        crafting.disenchant(row.card, VERSION);
        EXPECT_EQ(after(0), row.disenchant);
        get<WindowController>().hideAll();
        // The rules must agree with what the player saw: a deal is open exactly where the
        // confirmation appeared. For the unknown card there is no deal at all.
        const auto deal = get<CraftingRules>().toCraft(row.card, VERSION);
        EXPECT_EQ(deal && deal->isOpen(), std::string(row.craft) == "CraftConfirmPopup ");
    }
    // 45 * 0.5 = 22.5, of which the fraction is dropped.
    EXPECT_EQ(get<CraftingRules>().toCraft("goose", VERSION)->price, 22) << "half, cut down";
    // With no plain lancer left, the shiny one that could be crafted above is refused.
    own({});
    crafting.craft("__shiny_lancer", VERSION);
    EXPECT_EQ(after(0), "collection.requireBaseCard ");
}

TEST_F(CraftingTest, NamesTheDecksThatWouldLoseACopy) {
    // One of the two lancers would remain. That is still enough for Lone Rider with its single
    // copy, but not for Herd, which uses both.
    own({{"lancer", 2}});
    get<UserDecksLoader>().setDeckData(
        {{"decks",
          {{{"_id", "1"}, {"label", "Herd"}, {"cards", {"lancer", "lancer"}}},
           {{"_id", "2"}, {"label", "Lone Rider"}, {"cards", {"lancer"}}}}}});
    crafting.disenchant("lancer", VERSION);
    const auto question = get<WindowController>().showWindow(Windows::DISENCHANT_CONFIRM);
    EXPECT_EQ(question->externalData()->text("decks"), "Herd");
}

TEST_F(CraftingTest, ChangesWhatTheServerHasChanged) {
    own({{"lancer", 2}});
    get<UserDecksLoader>().setDeckData(
        {{"decks", {{{"_id", "d"}, {"cards", {"lancer", "lancer"}}}}}});
    crafting.craft("goose", VERSION);
    agreeTo(Windows::CRAFT_CONFIRM);
    EXPECT_TRUE(isLocked());
    // The log names messages before windows, whatever their order in time: the window was open
    // before the message could be sent.
    EXPECT_EQ(after(0), "craftCardCP CraftConfirmPopup ");
    EXPECT_EQ(meta.lastMessage["forPrice"], 22);
    // Nothing is added in advance. The goose counts once the server has confirmed it, and until
    // then the screen stays locked.
    EXPECT_EQ(cards.getQuantity("goose"), 0);
    EXPECT_EQ(say({{"route", "craftResultCP"}, {"cardName", "goose"}, {"quantity", 1}}),
              "CraftResultsPopup ");
    EXPECT_EQ(cards.getQuantity("goose"), 1);
    EXPECT_FALSE(isLocked());

    // The map runs by key, so the case with no copy left comes first. The remaining quantity is
    // taken from the answer, and the player gets a different notice when the last copy is gone.
    for (const auto& [left, told] : std::map<int, std::string>{{0, "last "}, {1, "left "}}) {
        get<WindowController>().hideAll();
        cards.setQuantity("lancer", 2, VERSION);
        crafting.disenchant("lancer", VERSION);
        agreeTo(Windows::DISENCHANT_CONFIRM);
        after(0);
        EXPECT_EQ(say({{"route", "disenchantResultCP"},
                       {"quantity", left},
                       {"total", 4},
                       {"isCP", true}}),
                  told + "DisenchantResultsPopup ");
        EXPECT_EQ(cards.getQuantity("lancer"), left);
    }
    // The deck lost both lancers when the quantity fell to 0. Setting it back to 2 for the second
    // round has not returned them.
    EXPECT_TRUE(get<UserDecksModel>().getDeck("d")->getCardList().empty());
}

TEST_F(CraftingTest, TellsOfEachFailureAndAsksWhatIsTrue) {
    // A null error means that the server never answers. The first message is already taken from
    // the log by after(0), so the three listed here are repeats, and the fourth silence ends in
    // the connection error.
    const struct {
        const char* error;
        const char* told;
    } rows[] = {{"incorrectPrice", "disenchant.incorrectPrice "},
                {"notEnough", "craft.notEnough "},
                {"whatever", "collection.refused "},
                {nullptr, "craftCardCP craftCardCP craftCardCP common.connectionError.body "}};
    for (const auto& row : rows) {
        // Takes the goose away again that the reload of the previous row has brought.
        own({});
        crafting.craft("goose", VERSION);
        agreeTo(Windows::CRAFT_CONFIRM);
        after(0);
        EXPECT_EQ(row.error ? say({{"route", "craftResultCP"}, {"error", row.error}}) : after(20),
                  row.told);
        EXPECT_FALSE(isLocked());
        get<WindowController>().hideAll();
        // Leaves time for the reload that follows a failure. The one goose comes from the answer
        // prepared in the constructor, not from crafting.
        after(2);
        EXPECT_EQ(cards.getQuantity("goose"), 1) << "the server knows better";
    }
}

TEST_F(CraftingTest, SweepsUpWhatNobodyNeeds) {
    own({{"lancer", 5}});
    get<CleanupCards>().execute();
    agreeTo(Windows::CLEANUP_CONFIRM);
    EXPECT_EQ(after(0), "cleanupCardsCP CleanupConfirmPopup ");
    // The answer names no card, only a count. The client itself lowers the lancers from 5 to the
    // threshold of 2, which matches the 3 cards and their price of 4 each, 12 in all.
    say({{"route", "cleanupResultCP"}, {"earned", 12}, {"cardCount", 3}, {"isCP", true}});
    EXPECT_EQ(cards.getQuantity("lancer"), 2);
    const auto result =
        get<WindowController>().showWindow(Windows::CLEANUP_RESULTS)->externalData();
    EXPECT_EQ(result->text("earned"), "12");
}

}  // namespace
}  // namespace quill
