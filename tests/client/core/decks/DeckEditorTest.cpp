/*
 * Checks the deck editor from the single tap to the saved deck: which cards it takes, when and how
 * it saves, how it deals with refusals and other devices, and how decks are created, named and
 * filled. A change marks the deck and a save follows after a delay or when the player leaves.
 * Saves then wait in a queue of which one at a time is with the server. The tests answer in the
 * server's place, and a save left unanswered holds back those after it as well as a reload of the
 * decks. Time passes only through after(), which also returns the log.
 */
#include <gmock/gmock.h>

#include "client/core/collection/MyCardsViewStateModel.h"
#include "client/core/currencies/UserStoreTrackingModel.h"
#include "client/core/decks/DeckAutoBuilder.h"
#include "client/core/decks/DeckEditorModel.h"
#include "client/core/decks/DeckEditorSaveRequests.h"
#include "client/core/decks/DeckEditorSaver.h"
#include "client/core/decks/NewDeckMaker.h"
#include "client/core/decks/UserDecksLoader.h"
#include "client/core/decks/UserDecksModel.h"
#include "client/framework/identity/UserEvent.h"
#include "rules/state/cards/Spell.h"
#include "rules/state/cards/SpellModel.h"
#include "tests/client/core/collection/Collector.h"

namespace quill {
namespace {

using testing::ElementsAre;

// A deck is full with 4 cards and takes 2 of a kind. The portrait is another picture of the squire
// and shares its limit. The relic's legacy set keeps it out of standard decks, and honk belongs to
// another team than the decks made here.
constexpr const char* TABLES = R"({
    "MetaGameConfig": [{"time": 1, "deckSizeMinimum": 4, "individualSpellLimit": 2,
                        "cardSellStackThreshold": 2, "maxDeckSlots": 3}],
    "Spell": [{"name": "squire", "cost": 1, "team": "crusaders"},
              {"name": "portrait", "cost": 1, "team": "crusaders", "alt_art_source": "squire"},
              {"name": "lancer", "cost": 3, "team": "crusaders"},
              {"name": "honk", "cost": 2, "team": "pirates"},
              {"name": "ink", "cost": 2},
              {"name": "relic", "cost": 2, "team": "crusaders"},
              {"name": "omen", "cost": 999}],
    "Card": [{"spell_name": "squire"}, {"spell_name": "portrait"}, {"spell_name": "lancer"},
             {"spell_name": "honk"}, {"spell_name": "ink"}, {"spell_name": "omen"},
             {"spell_name": "relic", "set": "legacy"}]})";

// The id is always d1, which edit() relies on when it selects the deck.
json::object deckOf(const std::vector<std::string>& cards) {
    json::array list;
    for (const std::string& card : cards) list.emplace_back(card);
    return {{"_id", "d1"},
            {"label", "Honk"},
            {"isStandardMode", true},
            {"teams", {"crusaders"}},
            {"cards", list}};
}

struct DeckEditorTest : testing::Test, Collector {
    // Takes the tables as a parameter so that a derived fixture can run the same setup on other
    // content.
    explicit DeckEditorTest(json::object tables = test::readObject(TABLES))
        : Collector(std::move(tables)) {
        setTexts({{"deckEditor.dialog.cardLimit", "most:#*"},
                  {"deckEditor.dialog.maxSize", "full:#*"},
                  {"deckEditor.unnamedDeck", "Nameless"},
                  {"deckEditor.invalidName", "Badly named"},
                  {"deckEditor.autoBuild.noCards", "noMore"},
                  {"decks.refused", "refused"},
                  {"decks.changed", "changed"},
                  {"dialog.maxDecksReached", "slots:#*"},
                  {"dialog.maxDecksTotal", "most:#*"},
                  {"common.connectionError.body", "noAnswer"},
                  {"team.crusaders", "Guard"},
                  {"team.short.crusaders", "Gu"},
                  {"team.short.ninjas", "No"}});
        editor.cmsVersion = VERSION;
        start<DeckEditorSaver>();
        go(States::MY_CARDS);
    }

    // Replaces all decks by this one and opens it, so a test may call it again to start afresh.
    void edit(const json::object& deck) {
        get<UserDecksLoader>().setDeckData({{"decks", json::array{deck}}});
        send(CardsEvent::DECK_SELECT, {"d1"});
    }
    const std::vector<std::string>& cards() { return editor.current()->getCardList(); }
    // An empty error means that the deck was saved.
    std::string answerSave(const char* error = "") {
        return say({{"route", "saveDeckResult"}, {"deckId", "d1"}, {"error", error}});
    }

    DeckEditorModel& editor = get<DeckEditorModel>();
};

TEST_F(DeckEditorTest, TakesCardsByTheRulesAndSaysWhyNot) {
    // A foil and its plain twin count together. With two squires in the deck a shiny one replaces
    // a plain one and the number stays 2, and the same holds the other way round. This is why even
    // a full deck accepts the foil of a card it contains. The newcomer goes to the end of the
    // list.
    const struct {
        const char* name;
        std::vector<std::string> deck;
        const char* tapped;
        std::vector<std::string> after;
        const char* told;
    } rows[] = {
        {"there is room", {"ink"}, "squire", {"ink", "squire"}, ""},
        {"enough copies", {"squire", "squire"}, "squire", {"squire", "squire"}, "most:2 "},
        {"another picture counts",
         {"squire", "portrait"},
         "squire",
         {"squire", "portrait"},
         "most:2 "},
        {"a foil takes a place",
         {"squire", "squire"},
         "__shiny_squire",
         {"squire", "__shiny_squire"},
         ""},
        {"the twin of a foil does so, too",
         {"squire", "__shiny_squire"},
         "squire",
         {"squire", "squire"},
         ""},
        {"full",
         {"ink", "ink", "squire", "squire"},
         "lancer",
         {"ink", "ink", "squire", "squire"},
         "full:4 "},
        {"full, but a foil",
         {"ink", "ink", "lancer", "squire"},
         "__shiny_lancer",
         {"ink", "ink", "squire", "__shiny_lancer"},
         ""},
        {"unknown", {"ink"}, "nonsense", {"ink"}, ""},
    };
    for (const auto& row : rows) {
        SCOPED_TRACE(row.name);
        edit(deckOf(row.deck));
        editor.swapCollectionCard(row.tapped);
        EXPECT_EQ(cards(), row.after);
        // The mark must be set exactly when the list has changed. It is cleared here, or the next
        // row would find it already set.
        EXPECT_EQ(std::exchange(editor.saveOnBack, false), row.after != row.deck);
        EXPECT_EQ(after(0), row.told);
    }
    editor.swapDeckCard("ink");
    EXPECT_TRUE(cards().empty());
}

TEST_F(DeckEditorTest, OffersTheOwnedCardsThatFit) {
    // Five kinds have a reason to be tested for absence or presence: honk is of another team, the
    // relic is legacy, the omen costs 999 and "?" is in no table, while ink is neutral and fits.
    own({{"squire", 3},
         {"lancer", 1},
         {"honk", 2},
         {"ink", 2},
         {"relic", 1},
         {"omen", 1},
         {"?", 1}});
    json::object deck = deckOf({"lancer", "squire", "lancer", "gone"});
    edit(deck);
    // Sorted by cost, squire before lancer. The unknown card "gone" is dropped from the deck
    // itself, not merely from the view.
    EXPECT_THAT(editor.getCurrentDeck(), ElementsAre(UserCard{"squire", 1}, UserCard{"lancer", 2}));
    EXPECT_THAT(cards(), ElementsAre("squire", "lancer", "lancer")) << "what nobody sees is gone";
    // Owned minus used: 3 - 1 = 2 squires and 1 - 2 = -1 lancers. A deck may hold more than the
    // player owns, and the negative count shows it.
    EXPECT_THAT(editor.getUnusedCards(),
                ElementsAre(UserCard{"squire", 2}, UserCard{"ink", 2}, UserCard{"lancer", -1}));
    deck["isStandardMode"] = false;
    edit(deck);
    EXPECT_EQ(editor.getUnusedCards().size(), 4u) << "the relic, too";
}

TEST_F(DeckEditorTest, SavesWhatHasChangedWhenThePlayerGoes) {
    edit(deckOf({"squire"}));
    go(States::START_SCREEN);
    EXPECT_EQ(after(0), "") << "nothing has changed";
    // Selecting a deck from elsewhere leads back to the collection and opens the editor there.
    send(CardsEvent::DECK_SELECT, {"d1"});
    EXPECT_EQ(get<StateController>().state(), States::MY_CARDS);
    EXPECT_EQ(get<MyCardsViewStateModel>().state(), "deckEdit");
    // A blank name and one with a character that is not allowed are replaced before the save, in
    // the message as well as in the open deck.
    const struct {
        const char* typed;
        const char* saved;
    } rows[] = {{"Honk, honk", "Honk, honk"}, {"  ", "Nameless"}, {"H$nk", "Badly named"}};
    for (const auto& row : rows) {
        editor.setCurrentName(row.typed);
        // Losing the stage is another way of leaving and saves at once, without the usual delay.
        stage.setActive(false);
        stage.setActive(true);
        EXPECT_EQ(after(0), "saveDeck ");
        EXPECT_EQ(meta.lastMessage["label"], row.saved);
        EXPECT_EQ(editor.current()->label, row.saved);
        // Must be answered, since the save of the next row would otherwise wait behind this one.
        EXPECT_EQ(answerSave(), "");
    }
    // The name belongs to d1, and the change must go out although the editor is already asked for
    // d2.
    editor.setCurrentName("Late");
    send(CardsEvent::DECK_SELECT, {"d2"});
    EXPECT_EQ(after(0), "saveDeck ") << "another deck has opened by itself";
    EXPECT_EQ(meta.lastMessage["label"], "Late");
}

TEST_F(DeckEditorTest, SavesTwoSecondsAfterTheFirstChangeHoweverLongThePlayerGoesOn) {
    edit(deckOf({"squire"}));
    editor.swapCollectionCard("ink");
    // The first change starts the clock and the second one, 1.5 seconds later, does not restart
    // it: the save comes by 2.1 seconds and holds both cards. Once it is answered, the next change
    // starts a new delay.
    EXPECT_EQ(after(1.5), "");
    editor.swapCollectionCard("ink");
    EXPECT_EQ(after(0.6), "saveDeck ") << "one save for all that was tapped";
    EXPECT_EQ(answerSave(), "");
    EXPECT_EQ(after(5), "");
    editor.swapDeckCard("ink");
    EXPECT_EQ(after(2.1), "saveDeck ");
}

TEST_F(DeckEditorTest, SavesOneDeckAfterTheOtherUntilTheServerHasThem) {
    edit(deckOf({"squire"}));
    bool isSaved = false;
    // Asks to be called as soon as nothing is left to save. With an empty queue that happens
    // within the call.
    const auto wait = [&] {
        isSaved = false;
        get<DeckEditorSaveRequests>().completeBeforeScreenLoad([&] { isSaved = true; });
    };
    wait();
    EXPECT_TRUE(isSaved);
    // Two saves are requested but only the first goes out. The second follows when the first has
    // been accepted, and the waiting callback runs after both.
    send(CardsEvent::SAVE);
    send(CardsEvent::SILENT_SAVE);
    wait();
    EXPECT_EQ(after(0), "saveDeck ");
    // A busy server is asked again at once three times. The fourth refusal is shown to the player,
    // and the next attempt comes 1.5 seconds later, so the deck is not given up.
    for (int i = 0; i < 3; ++i) EXPECT_EQ(answerSave("busy"), "saveDeck ");
    EXPECT_EQ(answerSave("busy"), "noAnswer ");
    EXPECT_EQ(after(1.4), "");
    EXPECT_EQ(after(0.1), "saveDeck ");
    EXPECT_EQ(answerSave(), "saveDeck ");
    EXPECT_FALSE(isSaved);
    EXPECT_EQ(answerSave(), "");
    EXPECT_TRUE(isSaved);

    send(CardsEvent::SAVE);
    after(0);
    // Unlike a busy server, an invalid deck is final: the player is told and the save leaves the
    // queue.
    EXPECT_EQ(answerSave("invalid_deck"), "reboot refused ");
    wait();
    EXPECT_TRUE(isSaved) << "a refused deck blocks nobody";
}

TEST_F(DeckEditorTest, SavesADeckWithoutTheCardsThatWereScrapedMeanwhile) {
    edit(deckOf({"squire", "ink", "squire"}));
    send(CardsEvent::SAVE);
    after(0);
    // Gives the same answer twice. The first time the earlier of the two squires is taken out and
    // the rest is sent again. The second time the one squire left may stay, so nothing changes and
    // the save is refused for good instead of being repeated forever.
    const auto refuse = [this] {
        return say({{"route", "saveDeckResult"},
                    {"deckId", "d1"},
                    {"error", "invalid_deck"},
                    {"missing", {{"squire", 1}}}});
    };
    EXPECT_EQ(refuse(), "saveDeck ");
    EXPECT_EQ(meta.lastMessage["cardList"], json::value({"ink", "squire"}));
    EXPECT_THAT(cards(), ElementsAre("ink", "squire"));
    EXPECT_EQ(refuse(), "reboot refused ") << "nothing more to take out";
}

TEST_F(DeckEditorTest, GivesWayToWhatWasChangedOnAnotherDevice) {
    // Sets the deck that the server hands out at the next reload, with the number of saves it has
    // seen.
    const auto offer = [this](std::vector<std::string> cards, int saves) {
        json::object deck = deckOf(cards);
        deck["saves"] = saves;
        api.answer("getStartupDecksOnly", {{"decksAndLevels", {{"decks", json::array{deck}}}}});
    };
    edit(deckOf({"squire"}));
    send(CardsEvent::SAVE);
    editor.setCurrentName("Later");
    // Waits behind the first save. The number of saves it carries is filled in from the answer to
    // that one, otherwise it would look like a change to an outdated deck.
    send(CardsEvent::SAVE);
    after(0);
    say({{"route", "saveDeckResult"}, {"deckId", "d1"}, {"saves", 1}});
    EXPECT_EQ(meta.lastMessage["saves"], 1) << "the second one follows from the first";
    offer({"lancer"}, 5);
    // The deck on the server is newer, so the player is told and the next reload replaces the
    // local one.
    EXPECT_EQ(answerSave("changed"), "changed ");
    after(2);
    EXPECT_THAT(cards(), ElementsAre("lancer"));

    // This change is not saved yet, but the server's deck has moved on from 5 saves to 6. The
    // newer deck wins and the ink is lost.
    editor.swapCollectionCard("ink");
    offer({"squire", "lancer"}, 6);
    get<UserDecksLoader>().reload();
    after(1);
    EXPECT_THAT(cards(), ElementsAre("squire", "lancer"));

    send(CardsEvent::SAVE);
    after(0);
    // A deck that was deleted elsewhere closes without a message, and the view returns to the
    // list.
    const json::object gone = {
        {"route", "saveDeckResult"}, {"deckId", "d1"}, {"error", "invalid_deck"}, {"isGone", true}};
    EXPECT_EQ(say(gone), "");
    EXPECT_FALSE(editor.current());
    EXPECT_EQ(get<MyCardsViewStateModel>().state(), "main");
}

TEST_F(DeckEditorTest, KeepsUnsavedDecksForTheirOwner) {
    edit(deckOf({"squire"}));
    send(CardsEvent::SAVE);
    after(0);
    // The id is changed before the event is sent, so that whoever hears it already finds the new
    // player.
    get<Auth>().saveId("ben");
    send(UserEvent::CHANGED);
    bool isSaved = false;
    get<DeckEditorSaveRequests>().completeBeforeScreenLoad([&] { isSaved = true; });
    EXPECT_TRUE(isSaved) << "Ben waits for nothing";
    // Ann's save is neither sent under Ben's name nor dropped. It goes out when she is back.
    EXPECT_EQ(after(100), "");
    get<Auth>().saveId("ann");
    send(UserEvent::CHANGED);
    EXPECT_EQ(after(0), "saveDeck ");
}

TEST_F(DeckEditorTest, ADeckUnderWayKeepsItsChangesWhenAllComeAnew) {
    edit(deckOf({"squire"}));
    // The server's d1 is no newer than the local one, so the unsaved ink survives the reload,
    // while d2 is added to the list.
    api.answer(
        "getStartupDecksOnly",
        {{"decksAndLevels",
          {{"decks", json::array{deckOf({"squire"}), {{"_id", "d2"}, {"label", "__auto"}}}}}}});
    editor.swapCollectionCard("ink");
    get<UserDecksLoader>().reload();
    after(1);
    EXPECT_THAT(cards(), ElementsAre("squire", "ink"));
    EXPECT_EQ(get<UserDecksModel>().all().size(), 2u);

    // The answer may have been written before the save.
    send(CardsEvent::SAVE);
    // Empties the record of requests, so that the check below sees only what the reload asks for.
    api.heard();
    get<UserDecksLoader>().reload();
    after(1);
    // The reload is held back while the save is unanswered. Its answer could otherwise bring back
    // the deck as it was before the save.
    EXPECT_EQ(api.heard(), "");
    answerSave();
    after(1);
    EXPECT_EQ(api.heard(), "getStartupDecksOnly ");
}

TEST_F(DeckEditorTest, NamesDecksThatHaveNoName) {
    // The label "__auto" asks the client to make up a name from the teams.
    const auto deck = [](const char* id, json::array teams, const char* label = "__auto") {
        return json::object{{"_id", id}, {"label", label}, {"teams", std::move(teams)}};
    };
    auto& loader = get<UserDecksLoader>();
    // Each name takes the lowest free number. "Guard #2" exists, so b becomes #1 and e, which is
    // added later, #3. The order of the teams does not matter: c and d get the same name and
    // differ in their number.
    loader.setDeckData(
        {{"decks",
          {deck("a", {"crusaders"}, "Guard #2"), deck("b", {"crusaders"}),
           deck("c", {"crusaders", "ninjas"}), deck("d", {"ninjas", "crusaders"})}}});
    loader.addDeck(deck("e", {"crusaders"}));
    std::vector<std::string> names;
    for (const auto& each : get<UserDecksModel>().all()) names.push_back(each->label);
    EXPECT_THAT(names, ElementsAre("Guard #2", "Guard #1", "No / Gu #1", "No / Gu #2", "Guard #3"));
}

TEST_F(DeckEditorTest, MakesANewDeckAndOpensIt) {
    auto& maker = get<NewDeckMaker>();
    edit(deckOf({}));
    // One deck exists already. A single slot is therefore used up, two leave room for another, and
    // 0 does not block the player.
    const struct {
        std::int32_t slots;
        const char* shown;
    } rows[] = {{1, "slots:1 "}, {2, "NewDeckScreen "}, {0, "NewDeckScreen "}};
    for (const auto& row : rows) {
        get<UserStoreTrackingModel>().setData(Received({{"deckSlots", row.slots}}));
        get<WindowController>().hideAll();
        maker.makeNew();
        EXPECT_EQ(after(0), row.shown);
    }
    maker.teamsSelected({"crusaders"}, true);
    // A second tap while the first request is under way is ignored. Otherwise the log would hold
    // more than one request with its three repeats.
    maker.teamsSelected({"crusaders"}, true);
    EXPECT_TRUE(isLocked());
    EXPECT_EQ(after(20), "createDeck createDeck createDeck createDeck noAnswer ");
    EXPECT_FALSE(isLocked());
    EXPECT_TRUE(get<WindowController>().isShown(Windows::NEW_DECK)) << "the player may try again";

    maker.teamsSelected({"crusaders"}, true);
    after(0);
    json::object deck = deckOf({});
    deck["_id"] = "d2";
    say({{"route", "createDeckResult"}, {"deckId", "d2"}, {"deckObj", deck}});
    EXPECT_EQ(editor.currentId(), "d2");
    // The answer opens the new deck, releases the lock and closes the window, which had stayed
    // open after the failed attempt.
    EXPECT_FALSE(isLocked());
    EXPECT_FALSE(get<WindowController>().isShown(Windows::NEW_DECK));

    get<DeckEditorSaver>().deleteDeckConfirmed("d2");
    after(0);
    say({{"route", "deleteDeckResult"}, {"deckId", "d2"}});
    EXPECT_FALSE(editor.current());
    EXPECT_EQ(get<MyCardsViewStateModel>().state(), "main");
}

TEST_F(DeckEditorTest, EndsToFillADeckThatTakesNoMore) {
    // The deck has 4 places, but only the squire and the portrait can join the ink. Filling has to
    // stop at 3 cards and say so, not go on looking for a fourth.
    own({{"squire", 1}, {"portrait", 1}});
    edit(deckOf({"ink"}));
    get<DeckAutoBuilder>().fill();
    EXPECT_FALSE(isLocked());
    EXPECT_EQ(after(1), "noMore ");
    EXPECT_EQ(cards().size(), 3u) << "no card is left";

    // Squire and portrait already make up the limit of 2, so the last place must go to ink or
    // lancer. The log would show "most:2" if a squire had been tried.
    own({{"squire", 2}, {"ink", 2}, {"lancer", 2}});
    get<DeckAutoBuilder>().fill();
    EXPECT_EQ(after(1), "saveDeck ") << "nothing that the deck would refuse";
    EXPECT_EQ(cards().size(), 4u);
}

TEST_F(DeckEditorTest, IsFullForWhoLeavesWhileItIsFilled) {
    own({{"squire", 2}, {"ink", 2}, {"lancer", 2}});
    edit(deckOf({}));
    auto& builder = get<DeckAutoBuilder>();
    builder.fill();
    std::size_t taken = 0;
    // Filling is spread over time. This finishes it at once before the callback runs, so whoever
    // leaves early sees all 4 cards, and nothing is added afterwards.
    builder.offerBefore([&] { taken = cards().size(); });
    EXPECT_EQ(taken, 4u);
    after(1);
    EXPECT_EQ(cards().size(), 4u);
}

// Runs on the game's real content, where a deck has 40 cards, instead of the small tables.
struct AutoBuilderTest : DeckEditorTest {
    AutoBuilderTest() : DeckEditorTest(test::gameContent()) {}
};

TEST_F(AutoBuilderTest, FillsADeckWithCardsOfAllCosts) {
    std::vector<UserCard> all;
    get<SpellModel>().verifySpells(VERSION);
    for (const auto& [name, card] : *get<SpellModel>().fastUncheckedGetIndex(VERSION)) {
        all.push_back({name, 3});
    }
    own(all);
    edit(deckOf({}));
    get<DeckAutoBuilder>().fill();
    after(10);
    EXPECT_EQ(cards().size(), 40u);
    // Everything from 6 upwards is counted as 6.
    std::map<std::int32_t, int> costs;
    for (const std::string& name : cards()) {
        const Spell& card = *get<SpellModel>().getSpell(name, VERSION);
        EXPECT_TRUE(card.team.empty() || card.team == "crusaders") << name;
        ++costs[std::min(card.cost, 6)];
    }
    // The least number for each cost adds up to 22 of the 40 cards, so the builder keeps some
    // freedom. Cost 5 is left unchecked. A cost that does not occur counts as 0 and fails the
    // comparison.
    for (const auto& [cost, least] : std::map<int, int>{{1, 2}, {2, 6}, {3, 6}, {4, 6}, {6, 2}}) {
        EXPECT_GE(costs[cost], least) << cost;
    }
}

}  // namespace
}  // namespace quill
